namespace Varnhold.Skerrywar;

/// <summary>A level as it was authored.</summary>
public sealed class LevelSetting : DataAsset
{
    /// <summary>The level's number, by which also the table of levels knows it.</summary>
    public int index;

    /// <summary>Size of the island, in cells.</summary>
    public byte width, height;

    public byte coinTarget;

    /// <summary>Length of shore that the level's raids need.</summary>
    public float minimumBeach;

    public byte wavesCount;

    /// <summary>What the raiders of a wave cost together: a man with a sword 1, others more.</summary>
    public short bountyPerWave;

    /// <summary>Seconds between two waves.</summary>
    public byte minWaveSpacing, maxWaveSpacing;

    /// <summary>How many men each of the ships holds that may come.</summary>
    public int[] ships = [];

    /// <summary>The kinds of raiders who come, with their strength.</summary>
    [NotCloned] public Dictionary<VikingType, int> enemies = [];

    public int seed1, seed2;
    public SceneSetting? sceneSetting;

    /// <summary>What grows on the island, everywhere and where nobody can walk; both are empty for the plants of its chapter.</summary>
    [NotCloned] public List<ForestDef> grasses = [], forestes = [];
}
