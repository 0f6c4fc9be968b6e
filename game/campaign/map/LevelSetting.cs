namespace Varnhold.Skerrywar;

/// <summary>A level as it was authored.</summary>
public sealed class LevelSetting : DataAsset
{
    /// <summary>Also the number of its row in the table of levels.</summary>
    public int index;

    /// <summary>Of the island, in cells.</summary>
    public byte width, height;

    public byte coinTarget;

    /// <summary>Length of shore that its raids need.</summary>
    public float minimumBeach;

    public byte wavesCount;

    /// <summary>What raiders cost: a man with a sword 1, others more.</summary>
    public short bountyPerWave;

    /// <summary>Seconds between two waves.</summary>
    public byte minWaveSpacing, maxWaveSpacing;

    /// <summary>The kinds of raiders who come, with their strength.</summary>
    [NotCloned] public Dictionary<VikingType, int> enemies = [];

    public int seed1, seed2;
    public SceneSetting? sceneSetting;
}
