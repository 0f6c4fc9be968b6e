namespace Varnhold.Skerrywar.UI;

/// <summary>Draws the islands of a chart beside what else goes on. Each drawing is kept for as long as the chart is.</summary>
public sealed class LevelSpriteBaker
{
    /// <summary>More than one drawing at a time, and there would not be enough processors for the frames.</summary>
    const int mostAtOnce = 2;

    /// <summary>An island of a voyage lies otherwise as soon as its seed or its wishes change.</summary>
    readonly Dictionary<(LevelNode level, int seed, int coins, string ruins, float scale), Task<IslandPicture>> sprites = [];
    float density;

    /// <summary>A picture that is sharp on the present screen. Null while too many others are being drawn.</summary>
    /// <param name="ruins">The houses that have burnt, as <see cref="Ruins"/> writes them down.</param>
    /// <param name="scale">Units of the interface for a cell of the island.</param>
    internal Task<IslandPicture>? LevelSprite(LevelNode level, string ruins, float scale)
    {
        // In steps, or a window that changes its size would need new pictures in each frame.
        const float steps = 6;
        var needed = Math.Max(MathF.Ceiling(Screen.Height / 1080f * steps) / steps, 1 / steps);
        if (needed != density) sprites.Clear();
        density = needed;
        var key = (level, level.levelState.seed2, level.levelState.coinTarget, ruins, scale);
        if (sprites.TryGetValue(key, out var known)) return known;
        if (sprites.Values.Count(static sprite => !sprite.IsCompleted) >= mostAtOnce) return null;
        var draft = new IslandDraft(level, ruins);
        return sprites[key] = Workers.Run(() => Bake(draft, scale, needed));
    }

    static IslandPicture Bake(IslandDraft draft, float scale, float density)
    {
        var plan = draft.Plan();
        var painter = new IslandPainter(plan, scale, draft.year, Ruins.Read(draft.ruins));
        var area = painter.area;
        var texture = new Texture(0, 0);
        var origin = FormattableString.Invariant($"{string.Join('|', plan.Cells)}|{draft.ruins}|{draft.year}|{scale}|{density}");
        KeptDrawings.Load(origin, texture.Decode, () => (texture = PaintedPicture.Draw(area, density, painter.Paint)).EncodePng());
        return new(texture, scale, area, painter.coast, painter.roofs, painter.summit);
    }
}
