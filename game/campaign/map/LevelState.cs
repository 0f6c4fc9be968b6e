namespace Varnhold.Skerrywar;

/// <summary>What is saved about a level.</summary>
public sealed class LevelState
{
    /// <summary>From 1 on.</summary>
    public int chapter, index;

    /// <summary>The key of the island's name.</summary>
    public string nameTerm = "";

    public int seed1;

    /// <summary>The attempt that gave the island.</summary>
    public int seed2;

    /// <summary>The seeds have given an island before.</summary>
    public bool goodSeed;

    /// <summary>Of the island, in cells.</summary>
    public byte width, height;

    public byte playCount;

    /// <summary>How much the houses should be worth together, and how much they are.</summary>
    public byte coinTarget, coinCount;

    /// <summary>In the order in which they are built; none before the island was built for the first time.</summary>
    public HouseState[] houses = [];

    public byte wavesCount;

    /// <summary>What the raiders of a wave cost together: a man with a sword 1, others more.</summary>
    public short bountyPerWave;

    /// <summary>Seconds between two waves; 0 leaves it to the raid.</summary>
    public byte minWaveSpacing, maxWaveSpacing;

    public byte stepsFromStart, stepsFromEnd;

    /// <summary>How far the raiders have to come to take it.</summary>
    public byte frontierDepth;

    /// <summary>Its picture for the map has been made.</summary>
    public bool hasSprite;

    public bool unlocked;

    /// <summary>Where one can sail from here: places in the campaign's list of levels.</summary>
    public List<int> connections = [];

    public CheckpointState checkpointState;

    /// <summary>Can be found there, at the first visit.</summary>
    public SerializableHeroUpgrade? item;

    /// <summary>What the heroes know when they leave it, new heroes may begin with.</summary>
    public bool metaReward;

    public List<LevelObjectReference> objectReferences = [];

    /// <summary>What grows on the island: everywhere, and where nobody can walk. Not saved.</summary>
    public List<ForestDef> Grasses = [], Forestes = [];

    /// <summary>The kinds of raiders who come, with their strength. Not saved.</summary>
    public Dictionary<VikingType, int> enemyTypes = [];

    /// <summary>Who lives there and can be won; 0 for nobody. Not saved.</summary>
    public int heroId;

    /// <summary>Its place in the campaign's atlases, in cells.</summary>
    public int rectMinX, rectMinY, rectWidth, rectHeight;

    /// <summary>What it was made from. Not saved.</summary>
    public LevelTopology? levelTopology;

    public int rectMaxX => rectMinX + rectWidth;

    public int rectMaxY => rectMinY + rectHeight;

    public Rect spriteRect
    {
        get => new(rectMinX, rectMinY, rectWidth, rectHeight);
        set => (rectMinX, rectMinY, rectWidth, rectHeight) = ((int)value.X, (int)value.Y, (int)value.Width, (int)value.Height);
    }

    /// <summary>The number by which the server knows it.</summary>
    public int StoryID => levelTopology?.levelSetting.index ?? 0;

    /// <summary>In cells.</summary>
    public Vector3 size => new(width, height, width);
}
