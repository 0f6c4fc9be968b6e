using Varnhold.Skerrywar.TriFlow;

namespace Varnhold.Skerrywar.NavDebuggers;

/// <summary>Shows the ground on which people can walk as one surface, which follows them onto stairs and beaches.</summary>
public sealed class GroundView : Component
{
    static readonly Material material = new Material(Shader.Named("plain"), "Walkable ground").Switch("_BLENDED").Switch("_OVERLAY");

    NavigationMesh? ground;
    SceneObject? shown;

    static GroundView() => material.Set("_Color", Colour.Hex("8fe3ff").WithAlpha(0.35f));

    protected override void OnUpdate()
    {
        var mesh = NavigationMesh.Current is { isBuilt: true } current ? current : null;
        if (mesh == ground) return;
        Clear();
        ground = mesh;
        if (ground?.island is not { } island) return;
        var surface = new TriFlowVisualizer();
        ground.Object.Add(shown = new("Walkable ground") { new MeshRenderer { Material = material }, surface });
        for (var steps = surface.OnIslandProcess(island, null!); steps.MoveNext();) { }
    }

    protected override void OnDisable() => Clear();

    void Clear()
    {
        shown?.Destroy();
        (ground, shown) = (null, null);
    }
}
