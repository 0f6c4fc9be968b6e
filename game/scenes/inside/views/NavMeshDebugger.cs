using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar.NavDebuggers;

/// <summary>Draws the ground that can be walked on: thin lines where it goes on, strong ones where it ends.</summary>
public sealed class NavMeshDebugger : Component
{
    public enum GizmoMode { None = 0, Weight = 1 }

    const float arrowLength = 0.5f;

    /// <summary>With weights, white lines show how much of the ground around a corner lies towards each neighbour.</summary>
    public GizmoMode gizmoMode;

    protected override void OnUpdate()
    {
        if (NavigationMesh.Current is not { isBuilt: true } mesh) return;
        foreach (var edge in mesh.edges)
            Line(edge.VertexA.position, edge.VertexB.position, Palette.ink.WithAlpha(!edge.isBorder ? 0.3f : edge.isCliff ? 1 : 0.5f));
        if (gizmoMode != GizmoMode.Weight) return;
        foreach (var link in mesh.halfEdges)
            Line(link.Origin.position, link.Origin.position + link.Direction * link.weight * arrowLength, Colour.White);

        void Line(Vector3 from, Vector3 to, Colour colour) =>
            DebugLines.Draw(mesh.Transform.TransformPoint(from), mesh.Transform.TransformPoint(to), colour);
    }
}
