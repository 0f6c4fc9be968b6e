namespace Varnhold.Skerrywar;

/// <summary>Bakes what the shaders of the land and the sea have to know of an island: its light and shadows, its shore and its paths.</summary>
public sealed class LandBaker : IslandComponent, IIslandFirstEnter, IIslandEnter, IIslandDestroyEntered
{
    const int indicesPerStep = 900;

    LightVolume? light;
    GroundMap? ground;

    public IEnumerator<GenInfo> OnIslandFirstEnter(Island island)
    {
        var step = new GenInfo("Baking land");
        var size = new Vector2(island.size.X, island.size.Z);
        var relief = new HeightMap(Rect.Between(-size / 2, size / 2).Grown(1));
        ground = new(size, island.texturePool);
        yield return step;
        foreach (var renderer in island.Object.AllBelow<MeshRenderer>())
        {
            if (renderer is not { Enabled: true, Mesh: { } mesh, Material.Shader.Name: "land" or "house" }) continue;
            for (var i = 0; i < mesh.IndexCount; i += indicesPerStep)
            {
                var triangles = i..Math.Min(i + indicesPerStep, mesh.IndexCount);
                relief.Add(mesh, renderer.Transform.WorldMatrix, triangles);
                ground.AddShore(mesh, renderer.Transform.WorldMatrix, triangles);
                yield return step;
            }
        }
        foreach (var path in FootPaths.On(island))
        {
            ground.AddPath(path);
            yield return new("Baking paths");
        }
        for (var steps = ground.Finish(); steps.MoveNext();) yield return step;
        light = new(relief, size, island.texturePool, island.Object.GetBelow<ForestPlanter>()?.canopies ?? []);
        yield return new("Baking surroundings");
        for (var steps = light.Bake(Shader.Globals.GetVector("_SunDirection").AsVector3()); steps.MoveNext();) yield return steps.Current;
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
