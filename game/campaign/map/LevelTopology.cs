namespace Varnhold.Skerrywar;

/// <summary>The place of a level in its chapter.</summary>
public sealed class LevelTopology : DataAsset
{
    /// <summary>From 1 on.</summary>
    public int index;

    public LevelSetting levelSetting = null!;
}
