namespace Varnhold.Skerrywar;

/// <summary>What the map of one chapter shows beside its islands.</summary>
public sealed class MapDecorSetting : DataAsset
{
    public int ChapterId;

    /// <summary>Where the way to the next chapter ends.</summary>
    public Vector3 nextChapterPosition;

    /// <summary>What is drawn on open water: pictures, or birds.</summary>
    public ImageSetting[] ImageSettings = [];

    /// <summary>The tone of the sea.</summary>
    public Colour maskColor;
}
