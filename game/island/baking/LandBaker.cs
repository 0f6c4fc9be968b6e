using Varnhold.Skerrywar.WorldEnvironment;

namespace Varnhold.Skerrywar;

/// <summary>
/// Bakes what the shaders of the land and the sea have to know of an island: its light and shadows, its shore and its paths.
/// </summary>
/// <remarks>This runs when the meshes are finished, so that workers can read them while the frames go on.</remarks>
public sealed class LandBaker : IslandComponent, IIslandFirstEnter, IIslandEnter, IIslandDestroyEntered
{
    LightVolume? light;
    GroundMap? ground;

    public IEnumerator<GenInfo> OnIslandFirstEnter(Island island)
    {
        var surfaces = new List<(Mesh mesh, Matrix4x4 matrix)>();
        foreach (var renderer in island.Object.AllBelow<MeshRenderer>())
            if (renderer is { Enabled: true, Mesh: { } mesh, Material.Shader.Name: "land" or "house" })
                surfaces.Add((mesh, renderer.Transform.WorldMatrix));
        List<List<Vector2>> paths = [.. FootPaths.On(island)];
        yield return new("Baking paths");

        var (size, pool) = (new Vector2(island.size.X, island.size.Z), island.texturePool);
        var canopies = island.Object.GetBelow<ForestPlanter>()?.canopies ?? [];
        var towardsSun = TimeOfDay.TowardsLight(Shader.Globals.GetVector("_SunDir").AsVector3());
        var work = Workers.Run(Bake);
        try
        {
            while (!work.IsCompleted) yield return new("Baking land", GenInfo.InterruptMode.forceInterrupt);
        }
        finally { work.Wait(); }
        foreach (var renderer in island.Object.AllBelow<MeshRenderer>())
            if (renderer is { Enabled: true, Mesh.IndexCount: > 0, Material.Shader.Name: "land" }) LandOrder.Sort(renderer);
        yield return new("Baking land");

        void Bake()
        {
            using var relief = new HeightMap(Rect.Between(-size / 2, size / 2).Grown(1));
            ground = new(size, pool);
            Parallel.Invoke(BakeGround, () =>
            {
                foreach (var (mesh, matrix) in surfaces) relief.Add(mesh, matrix);
                light = new(relief, size, pool, canopies);
                light.Bake(towardsSun);
            });
        }

        void BakeGround()
        {
            using var map = ground!;
            foreach (var (mesh, matrix) in surfaces) map.AddShore(mesh, matrix);
            foreach (var path in paths) map.AddPath(path);
            map.Finish();
        }
    }

    public IEnumerator<GenInfo> OnIslandEnter(Island island)
    {
        light?.Publish();
        ground?.Publish();
        yield return new("Baking land");
    }

    public void OnIslandDestroyEntered(Island island)
    {
        light?.Release();
        ground?.Release();
    }
}
