namespace Varnhold.Skerrywar.UI;

/// <summary>A drawing of an island for the chart. All places are told from the island's middle, in units of the chart.</summary>
/// <param name="scale">Units for a cell of the island.</param>
/// <param name="area">What the picture covers.</param>
/// <param name="coast">The height of the nearest shore, below which there is room for words.</param>
/// <param name="roofs">The ridges of the houses, over which there is smoke, or fire.</param>
/// <param name="summit">A high place for a flag.</param>
public sealed record IslandPicture(Texture texture, float scale, Rect area, float coast, Vector2[] roofs, Vector2 summit);

/// <summary>Draws islands as their levels build them, beside what else goes on. Each drawing is made once and kept.</summary>
static class IslandPictures
{
    static readonly Dictionary<LevelSetting, IslandPlan> plans = [];
    static readonly Dictionary<(LevelSetting level, float scale, float density), Task<IslandPicture>> pictures = [];
    static Task<IslandPicture>? latest;

    /// <summary>
    /// A picture that is sharp on the present screen. Null while another one is being drawn: one at a time leaves the frames enough
    /// processors.
    /// </summary>
    /// <param name="scale">Units of the chart for a cell of the island.</param>
    public static Task<IslandPicture>? Of(LevelSetting level, float scale)
    {
        // In steps, or a window that changes its size would need new pictures in each frame.
        const float steps = 6;
        var density = MathF.Ceiling(Math.Min(Screen.Width / 2160f, Screen.Height / 1080f) * steps) / steps;
        if (pictures.TryGetValue((level, scale, density), out var known)) return known;
        if (latest is { IsCompleted: false }) return null;
        var library = PlacementManager.Instance;    // workers may not ask for it
        return pictures[(level, scale, density)] = latest = Workers.Run(() => Draw(level, library, scale, density));
    }

    static IslandPicture Draw(LevelSetting level, PlacementManager library, float scale, float density)
    {
        if (!plans.TryGetValue(level, out var plan)) plans[level] = plan = LayOut(level, library);
        var painter = new IslandPainter(plan, scale, level.sceneSetting!.year);
        var texture = PaintedPicture.Draw(painter.area, density, painter.Paint);
        return new(texture, scale, painter.area, painter.coast, painter.roofs, painter.summit);
    }

    static IslandPlan LayOut(LevelSetting level, PlacementManager library)
    {
        var layout = new DominoSolver(level.Name, new(level.width, level.height, level.width),
            level.seed1, level.seed2, level.minimumBeach, level.coinTarget, [], library);
        for (var steps = IslandGenerator.GenerateLayout(layout); steps.MoveNext();) { }
        return new(layout.result ?? throw new InvalidOperationException(layout.message));
    }
}
