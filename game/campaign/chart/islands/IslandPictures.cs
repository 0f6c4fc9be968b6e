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

/// <summary>Draws the islands of a chart beside what else goes on. Each drawing is kept for as long as the chart is.</summary>
public sealed class IslandPictures
{
    /// <summary>More than one drawing at a time, and there would not be enough processors for the frames.</summary>
    const int mostAtOnce = 2;

    readonly Dictionary<(LevelNode level, float scale), Task<IslandPicture>> pictures = [];
    float density;

    /// <summary>Whether all drawings that were asked for are there.</summary>
    public bool isComplete => pictures.Values.All(static picture => picture.IsCompleted);

    /// <summary>A picture that is sharp on the present screen. Null while too many others are being drawn.</summary>
    /// <param name="scale">Units of the interface for a cell of the island.</param>
    internal Task<IslandPicture>? Of(LevelNode level, float scale)
    {
        // In steps, or a window that changes its size would need new pictures in each frame.
        const float steps = 6;
        var needed = Math.Max(MathF.Ceiling(Screen.Height / 1080f * steps) / steps, 1 / steps);
        if (needed != density) pictures.Clear();
        density = needed;
        if (pictures.TryGetValue((level, scale), out var known)) return known;
        if (pictures.Values.Count(static picture => !picture.IsCompleted) >= mostAtOnce) return null;
        var draft = new IslandDraft(level);
        return pictures[(level, scale)] = Workers.Run(() => Draw(draft, scale, needed));
    }

    static IslandPicture Draw(IslandDraft draft, float scale, float density)
    {
        var painter = new IslandPainter(draft.Plan(), scale, draft.year);
        var texture = PaintedPicture.Draw(painter.area, density, painter.Paint);
        return new(texture, scale, painter.area, painter.coast, painter.roofs, painter.summit);
    }
}
