using Varnhold.Skerrywar.TriFlow;

namespace Varnhold.Skerrywar.NavDebuggers;

/// <summary>Draws the flow field that leads the enemies of a side to it.</summary>
public sealed class TriFlowDebugger : Component
{
    public enum GizmoMode
    {
        Distance = 0,
        Direction = 1,

        /// <summary>From each corner of the ground the step to the next point on the way.</summary>
        Tree = 2,

        /// <summary>How strongly the side holds the ground, as poles.</summary>
        Amount = 3,
    }

    /// <summary>Whether each way has the colour of the one to whom it leads, or that of his side.</summary>
    public enum ColorMode { AgentColors = 0, FactionColors = 1 }

    const float arrowLength = 0.3f, poleHeight = 0.5f;

    /// <summary>Between two corners that are farther apart than this on the way, nobody walks.</summary>
    const float steepest = 4;

    /// <summary>The line at which the last bit of colour is gone.</summary>
    const float lastLine = 50;

    public Faction.Side side;
    public GizmoMode gizmoMode;
    public ColorMode colorMode;

    protected override void OnUpdate()
    {
        if (NavigationMesh.Current is not { isBuilt: true, island: { } island } mesh) return;
        if (island.Object.AllBelow<Faction>().Find(faction => faction.side == side) is not { FlowField: { } field } faction) return;
        foreach (var vertex in mesh.vertices)
        {
            var (place, colour) = (vertex.position, ColourOf(field.GetData(vertex)));
            if (gizmoMode == GizmoMode.Direction) Arrow(place, field.GetDirection(vertex), colour);
            else if (gizmoMode != GizmoMode.Distance) Line(mesh, place, place + (gizmoMode == GizmoMode.Tree
                ? field.nodes[vertex.index].toParent : Vector3.UnitY * poleHeight * field.GetAmount(vertex.AsNavPos)), colour);
        }
        foreach (var triangle in mesh.triangles)
        {
            if (gizmoMode == GizmoMode.Distance) DrawDistances(mesh, field, triangle, ColourOf);
            if (gizmoMode != GizmoMode.Direction) continue;
            var corners = triangle.vertices;    // in the middle one sees how the ways of the corners blend
            Arrow((corners.first.position + corners.second.position + corners.third.position) / 3, field.GetDirection(triangle.CentrePos),
                ColourOf(field.GetData(triangle.CentrePos)));
        }

        Colour ColourOf(Data data) =>
            colorMode == ColorMode.AgentColors && data.agent is { } agent ? GizmoShapes.ColourOf(agent) : GizmoShapes.ColourOf(faction);

        void Arrow(Vector3 from, Vector3 direction, Colour colour)
        {
            var way = direction * arrowLength / 2;
            Line(mesh, from, from + way, UI.Palette.ink);
            Line(mesh, from + way, from + 2 * way, colour);    // ahead
        }
    }

    static void Line(NavigationMesh mesh, Vector3 from, Vector3 to, Colour colour) =>
        DebugLines.Draw(mesh.Transform.TransformPoint(from), mesh.Transform.TransformPoint(to), colour);

    /// <summary>Lines of the same distance, closer together near the side than far away.</summary>
    static void DrawDistances(NavigationMesh mesh, TriFlowField field, NavTriangle triangle, Func<Data, Colour> colourOf)
    {
        Span<(float level, Vector3 place)> corners = stackalloc (float, Vector3)[3];
        for (var i = 0; i < 3; i++) corners[i] = (field.GetDistance(triangle.vertices[i]), triangle.vertices[i].position);
        corners.Sort(static (one, other) => one.level.CompareTo(other.level));
        if (corners[2].level - corners[0].level is 0 or > steepest) return;
        foreach (ref var corner in corners) corner.level = MathF.Min(3 * corner.level, MathF.Sqrt(20 * corner.level));
        var (low, middle, high) = (corners[0], corners[1], corners[2]);
        for (var level = MathF.Ceiling(low.level); level <= MathF.Floor(high.level); level++)
        {
            var (from, to) = (On(low, high, level), level < middle.level ? On(low, middle, level) : On(middle, high, level));
            var colour = colourOf(field.GetData(new NavPos(triangle, (from + to) / 2)));
            Line(mesh, from, to, colour.WithAlpha(Math.Clamp(1 - level / lastLine, 0, 1)));
        }

        static Vector3 On((float level, Vector3 place) from, (float level, Vector3 place) to, float level) =>
            from.level == to.level ? from.place : Maths.Lerp(from.place, to.place, (level - from.level) / (to.level - from.level));
    }
}
