namespace Varnhold.Skerrywar;

/// <summary>Shapes made of <see cref="DebugLines"/>, and their colours.</summary>
static class GizmoShapes
{
    static readonly Colour ours = Colour.Hex("8fe3ff"), theirs = Colour.Hex("ff7a5c");

    public static Colour ColourOf(Faction faction) => faction.side == Faction.Side.English ? ours : theirs;

    /// <summary>A level circle.</summary>
    public static void DrawCircle(Vector3 centre, float radius, int segments, Colour colour)
    {
        var before = centre + Vector3.UnitX * radius;
        for (var i = 1; i <= segments; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / segments);
            var next = centre + new Vector3(cos, 0, sin) * radius;
            DebugLines.Draw(before, next, colour);
            before = next;
        }
    }
}
