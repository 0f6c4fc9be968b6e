namespace Varnhold.Skerrywar;

/// <summary>A level as it was authored.</summary>
public sealed class LevelSetting : DataAsset
{
    /// <summary>Also the number of its row in the table of levels.</summary>
    public int index;

    /// <summary>Of the island, in cells.</summary>
    public byte width, height;

    public byte coinTarget;
    public int seed1, seed2;
    public SceneSetting? sceneSetting;
}
