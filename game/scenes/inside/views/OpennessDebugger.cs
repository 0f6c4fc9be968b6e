namespace Varnhold.Skerrywar;

/// <summary>
/// Shows the land in greys, from closed to open: right of the pointer as it is baked for its light, left of it as rays find it that meet
/// nothing but the land. Or it shows in colours what the island's voxels know of that: right of the pointer from which side light comes,
/// left of it which way the land faces.
/// </summary>
public sealed class OpennessDebugger : Component
{
    static readonly ShaderId splitId = "_Split";

    /// <summary>Made when it is first shown, since the game gets ready for all materials that there are.</summary>
    Material material => field ??= new(Shader.Named("openness"), "Openness");

    /// <summary>Whether it shows what the voxels know.</summary>
    public bool ofVoxels;

    Island? shown;
    SceneObject? model;

    internal bool isReady => model is not null;

    protected override void OnUpdate()
    {
        material.Set(splitId, Controllers.Mouse.Position.X);
        var island = NavigationMesh.Current?.island;
        if (island == shown) return;
        Clear();
        shown = island;
        if (island is not null) StartRoutine(Build(island));
    }

    protected override void OnDisable() => Clear();

    void Clear()
    {
        StopRoutines();
        model.Alive()?.Destroy();
        (shown, model) = (null, null);
    }

    IEnumerator Build(Island island)
    {
        var mesh = new Mesh { Name = "Openness" };
        foreach (var part in island.Object.AllBelow<MeshRenderer>())
            if (part is { Enabled: true, Mesh: { } land, Material.Shader.Name: "land" }) mesh.Append(land, part.Transform.WorldMatrix);
        material.Switch("_VOXELS", ofVoxels);
        if (!ofVoxels)
        {
            var surface = new MeshCollider { Mesh = mesh };
            _ = new SceneObject("Land") { surface };    // in no scene, so that nothing but these rays meets it
            var baking = Workers.Run(() => VertexOcclusionBaker.Bake(mesh, surface, new(1)));
            while (!baking.IsCompleted) yield return null;
        }
        model = new("Openness") { new MeshRenderer(mesh, material) };
        island.Object.Scene!.Add(model);
    }
}
