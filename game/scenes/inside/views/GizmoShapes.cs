using System.Runtime.CompilerServices;

namespace Varnhold.Skerrywar;

/// <summary>Shapes made of <see cref="DebugLines"/>, and their colours.</summary>
static class GizmoShapes
{
    static readonly Colour ours = Colour.Hex("8fe3ff"), theirs = Colour.Hex("ff7a5c");

    public static Colour ColourOf(Faction faction) => faction.side == Faction.Side.English ? ours : theirs;

    /// <summary>A bright colour by which somebody can be told from those around him.</summary>
    public static Colour ColourOf(Agent agent) => Colour.FromHsv(RuntimeHelpers.GetHashCode(agent) % 360 / 360f, 0.6f, 1);

    /// <summary>An ellipse around a centre, through the ends of two axes.</summary>
    public static void DrawEllipse(Vector3 centre, Vector3 a, Vector3 b, int segments, Colour colour)
    {
        var before = centre + a;
        for (var i = 1; i <= segments; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / segments);
            var next = centre + a * cos + b * sin;
            DebugLines.Draw(before, next, colour);
            before = next;
        }
    }

    /// <summary>A level circle.</summary>
    public static void DrawCircle(Vector3 centre, float radius, int segments, Colour colour) =>
        DrawCircleXZ(centre, radius, segments, colour);

    public static void DrawCircleXZ(Vector3 centre, float radius, int segments, Colour colour) =>
        DrawEllipse(centre, Vector3.UnitX * radius, Vector3.UnitZ * radius, segments, colour);

    public static void DrawCircleXY(Vector3 centre, float radius, int segments, Colour colour) =>
        DrawEllipse(centre, Vector3.UnitX * radius, Vector3.UnitY * radius, segments, colour);

    public static void DrawCircleYZ(Vector3 centre, float radius, int segments, Colour colour) =>
        DrawEllipse(centre, Vector3.UnitY * radius, Vector3.UnitZ * radius, segments, colour);

    /// <summary>A ball, as three circles.</summary>
    public static void DrawBall(Vector3 centre, float radius, Colour colour)
    {
        const int segments = 12;
        DrawCircleXZ(centre, radius, segments, colour);
        DrawCircleXY(centre, radius, segments, colour);
        DrawCircleYZ(centre, radius, segments, colour);
    }

    /// <summary>A circle around an axis.</summary>
    public static void DrawCircleAround(Vector3 centre, float radius, Vector3 normal, int segments, Colour colour)
    {
        var side = Vector3.Cross(Vector3.UnitY, normal);
        if (side.LengthSquared() < 1e-6f) side = Vector3.UnitX;    // around an upright axis any direction will do
        side = side.Normalised();
        DrawEllipse(centre, side * radius, Vector3.Cross(normal.Normalised(), side) * radius, segments, colour);
    }

    /// <summary>Pulls what is drawn a little towards a camera, so that the surface that it marks doesn't hide it.</summary>
    public static Matrix4x4 CameraPullMatrix(Camera camera)
    {
        const float nearer = 0.2f, share = 0.85f;
        var (place, ahead) = (camera.Transform.Position, camera.Transform.Forward);
        return camera.Orthographic ? Matrix4x4.CreateTranslation(-nearer * ahead)
            : Matrix4x4.CreateTranslation(-place) * Matrix4x4.CreateScale(share) * Matrix4x4.CreateTranslation(place);
    }
}
