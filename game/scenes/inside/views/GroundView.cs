using Varnhold.Skerrywar.TriFlow;

namespace Varnhold.Skerrywar.NavDebuggers;

/// <summary>Shows the ground on which people can walk as one surface, which follows them onto stairs and beaches.</summary>
public sealed class GroundView : Component
{
    static readonly Material material = new Material(Shader.Named("plain"), "Walkable ground").Switch("_BLENDED").Switch("_OVERLAY");

    SceneObject? shown;

    static GroundView() => material.Set("_Color", Colour.Hex("8fe3ff").WithAlpha(0.35f));

    protected override void OnEnable()
    {
        if (NavigationMesh.Current is not { isBuilt: true, island: { } island } mesh) return;
        var ground = new TriFlowVisualizer();
        mesh.Object.Add(shown = new("Walkable ground") { new MeshRenderer { Material = material }, ground });
        for (var steps = ground.OnIslandProcess(island, null!); steps.MoveNext();) { }
    }

    protected override void OnDisable()
    {
        shown?.Destroy();
        shown = null;
    }
}
