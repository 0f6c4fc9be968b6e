namespace Varnhold.Skerrywar.UI;

/// <summary>A drawing of an island for the chart. All places are told from the island's middle, in units of the interface.</summary>
/// <param name="scale">Units for a cell of the island.</param>
/// <param name="area">What the picture covers.</param>
/// <param name="coast">The height of the nearest shore, below which there is room for words.</param>
/// <param name="roofs">The ridges of the houses, over which there is smoke, or fire.</param>
/// <param name="summit">A high place for a flag.</param>
public sealed record IslandPicture(Texture texture, float scale, Rect area, float coast, Vector2[] roofs, Vector2 summit)
{
    /// <summary>The highest of all places that matter.</summary>
    public Vector2 top { get; } = roofs.Append(summit).MaxBy(static place => place.Y);
}
