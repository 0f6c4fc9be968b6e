using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar.NavDebuggers;

/// <summary>Draws the ground that can be walked on: thin lines where it goes on, strong ones where it ends.</summary>
public sealed class NavMeshDebugger : Component
{
    protected override void OnUpdate()
    {
        if (NavigationMesh.Current is not { isBuilt: true } mesh) return;
        foreach (var edge in mesh.edges)
            DebugLines.Draw(mesh.Transform.TransformPoint(edge.VertexA.position), mesh.Transform.TransformPoint(edge.VertexB.position),
                Palette.ink.WithAlpha(edge.isBorder ? 1 : 0.3f));
    }
}
