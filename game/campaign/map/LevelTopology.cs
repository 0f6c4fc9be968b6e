namespace Varnhold.Skerrywar;

/// <summary>The place of a level in its chapter.</summary>
public sealed class LevelTopology : DataAsset
{
    /// <summary>From 1 on.</summary>
    public int chapterId, index;

    public LevelSetting levelSetting = null!;

    /// <summary>On the chapter's map.</summary>
    public float x, y;

    /// <summary>The level from which one comes here, and those to which one can go on.</summary>
    public LevelTopology? parent, leftChild, rightChild;
}
