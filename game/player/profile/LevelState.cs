using System.Text.Json.Serialization;

namespace Varnhold.Skerrywar;

/// <summary>What is saved about a level.</summary>
[DumpAsText]
public sealed class LevelState
{
    /// <summary>The level's chapter, and its number there, from 1 on.</summary>
    public int chapter, index;

    /// <summary>The key of the island's name.</summary>
    public string nameTerm = "";

    public int seed1;

    /// <summary>Number of the attempt that gave the island.</summary>
    public int seed2;

    /// <summary>Whether the seeds have given an island before.</summary>
    public bool goodSeed;

    /// <summary>Size of the island, in cells.</summary>
    public byte width, height;

    public byte playCount;

    /// <summary>Whether the player has ever held the island.</summary>
    public bool isWon;

    /// <summary>How many coins the houses should be worth together, and how many they are worth.</summary>
    public byte coinTarget, coinCount;

    /// <summary>The island's houses, in the order in which they are built; empty until the island was first built.</summary>
    public HouseState[] houses = [];

    public byte wavesCount;

    /// <summary>What the raiders of a wave cost together: a man with a sword 1, others more.</summary>
    public short bountyPerWave;

    /// <summary>What all raiders cost together.</summary>
    public int totalBounty => wavesCount * bountyPerWave;

    /// <summary>Seconds between two waves; 0 leaves it to the raid.</summary>
    public byte minWaveSpacing, maxWaveSpacing;

    public byte stepsFromStart, stepsFromEnd;

    /// <summary>How far the raiders have to advance on the map to take this level.</summary>
    public byte frontierDepth;

    /// <summary>How hard the level is among those around it, from 0 to 255.</summary>
    public byte relativeDifficulty;

    /// <summary>Where the level lies on its map.</summary>
    public float posX, posY;

    /// <summary>Whether the level's picture for the map has been made.</summary>
    public bool hasSprite;

    /// <summary>Heard when the player may come here from now on.</summary>
    [field: DumpHidden]
    public event Action<LevelState>? onUnlocked;

    public bool unlocked
    {
        get;
        set
        {
            if (value == field) return;
            field = value;
            if (value) onUnlocked?.Invoke(this);
        }
    }

    /// <summary>The levels to which one can sail from here, by their places in the campaign's list of levels.</summary>
    public List<int> connections = [];

    public CheckpointState checkpointState;

    /// <summary>The hero whose flag flies over an island of a voyage; 0 for none.</summary>
    public int flagHero;

    /// <summary>What can be found on the island, at the first visit.</summary>
    public SerializableHeroUpgrade? item;

    /// <summary>Whether new heroes may begin with what the heroes know when they leave this level.</summary>
    public bool metaReward;

    public List<LevelObjectReference> objectReferences = [];

    /// <summary>The kinds of raiders who come, with their strength. Not saved.</summary>
    [JsonIgnore] public Dictionary<VikingType, int> enemyTypes = [];

    /// <summary>Number of the hero who lives on the island and can be won; 0 for nobody.</summary>
    public int heroId;

    /// <summary>The level's place in the campaign's atlases, in cells.</summary>
    public int rectMinX, rectMinY, rectWidth, rectHeight;

    /// <summary>What was authored for the level; see <c>AuthoredLevel</c>. Not saved.</summary>
    [JsonIgnore] public Addition? authored;

    /// <summary>The island's name, or its number if it has none.</summary>
    [JsonIgnore]
    public Words title =>
        nameTerm != "" ? nameTerm : new Words("VOYAGE/ISLAND").With("NUMBER", Qel.Utilities.IntStringCache.GetNumber(index + 1));

    public int rectMaxX => rectMinX + rectWidth;

    public int rectMaxY => rectMinY + rectHeight;

    [JsonIgnore]
    public Rect spriteRect
    {
        get => new(rectMinX, rectMinY, rectWidth, rectHeight);
        set => (rectMinX, rectMinY, rectWidth, rectHeight) = ((int)value.X, (int)value.Y, (int)value.Width, (int)value.Height);
    }

    [JsonIgnore]
    public Vector2 pos
    {
        get => new(posX, posY);
        set => (posX, posY) = (value.X, value.Y);
    }

    /// <summary>Half the width of the island on the map, and of the island with the water around it that belongs to it.</summary>
    public float innerRadius => InnerRadius(width);

    public float outerRadius => OuterRadius(width);

    public static float InnerRadius(int width) => width * 0.8f;

    public static float OuterRadius(int width) => InnerRadius(width) + 3;

    /// <summary>Size of the island in cells, up to the height that it may have.</summary>
    public Vector3 size => new(width, height, width);

    public override string ToString()
    {
        var (hero, thing) = (heroId > 0 ? $", hero[{heroId}]" : "", item is null ? "" : $", {item}");
        var checkpoint = checkpointState == CheckpointState.None ? "" : $", Checkpoint {checkpointState}";
        return $"{LocalizationHelpers.Translate(nameTerm)}:  {coinCount}/{coinTarget} coins{hero}{thing}{checkpoint}";
    }
}
