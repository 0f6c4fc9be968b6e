namespace Varnhold.Skerrywar;

/// <summary>The place of a level in its chapter.</summary>
public sealed class LevelTopology : DataAsset
{
    /// <summary>The chapter, and the level's number there, from 1 on.</summary>
    public int chapterId, index;

    public LevelSetting levelSetting = null!;

    /// <summary>Where the level is on the chapter's map.</summary>
    public float x, y;

    /// <summary>The level from which one comes here, and those to which one can go on.</summary>
    public LevelTopology? parent, leftChild, rightChild;
}
