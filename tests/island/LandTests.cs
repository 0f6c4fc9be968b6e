using Varnhold;
using Varnhold.Skerrywar;

namespace Tests.Islands;

public sealed class LandTests : WorldTest
{
    [Fact]
    public void Modules_become_one_mesh_that_looks_outwards()
    {
        var built = new BuiltIsland(scene, new(8, 3, 8), 4, new MeshMerger());
        var merger = built.island.GetBelow<MeshMerger>()!;
        var land = Assert.Single(merger.renderers).Mesh!;
        Assert.Equal(IndicesOf(IslandMaterials.land), land.IndexCount);
        var vertices = land.Vertices;
        var indices = land.Indices;
        var reversed = 0;
        for (var i = 0; i < indices.Length; i += 3)
        {
            Vertex a = vertices[indices[i]], b = vertices[indices[i + 1]], c = vertices[indices[i + 2]];
            var across = Vector3.Cross(b.Position - a.Position, c.Position - a.Position);
            if (Vector3.Dot(across, a.Normal + b.Normal + c.Normal) < 0) reversed++;
        }
        // Mirrored modules, too, look outwards. A few slivers bend over when the land is softened.
        Assert.InRange(reversed, 0, indices.Length / 3 / 200);

        built.Destroy();
        Assert.Equal(0, land.VertexCount);
        Assert.Equal(land, MeshMerger.GetPooledMesh());

        int IndicesOf(Material material) => (from domino in built.wave.dominos
                                             from source in domino.orientedModule.module.meshes
                                             where source.Material == material
                                             select source.Mesh!.IndexCount).Sum();
    }

    [Fact]
    public void An_outline_is_the_land_seen_from_behind()
    {
        var merger = new MeshMerger { outlineMaterial = IslandMaterials.land };
        var built = new BuiltIsland(scene, new(6, 2, 6), 4, merger);
        var outline = merger.container.AllBelow<MeshRenderer>().Single(renderer => renderer.Material!.IsOn("_OUTLINE_ON")).Mesh!;
        var land = merger.renderers[0].Mesh!;
        Assert.Equal(land.VertexCount, outline.VertexCount);
        Assert.Equal(land.Indices[1], outline.Indices[2]);
        Assert.Equal(1, outline.Vertices[0].Tangent.Length(), 3);   // the way it is blown up

        built.Enter();
        built.island.voxelSpace.GetNormal(land.Vertices[0].Position, out var normal, out var openness);
        Assert.True(land.Vertices[0].Tangent.Near(new(normal.Normalised(), openness)));
    }

    [Fact]
    public void Materials_have_one_variant_for_each_keyword()
    {
        Material rock = new(Shader.Named("land"), "Rock"), sand = new(Shader.Named("land"), "Sand");
        var shown = MeshMerger.GetMaterialVariant(rock, "_STATIC_ON", "_Static");
        Assert.Equal(("Rock _STATIC_ON", true, 1f), (shown.Name, shown.IsOn("_STATIC_ON"), shown.GetFloat("_Static")));
        Assert.Equal(shown, MeshMerger.GetMaterialVariant(rock, "_STATIC_ON", "_Static"));
        Assert.NotEqual(shown, MeshMerger.GetMaterialVariant(rock, "_MIRROR_ON", "_Mirror"));
        Assert.NotEqual(shown, MeshMerger.GetMaterialVariant(sand, "_STATIC_ON", "_Static"));
        Assert.False(rock.IsOn("_STATIC_ON"));
    }

    [Fact]
    public void The_ground_is_met_where_it_is_seen()
    {
        var built = new BuiltIsland(scene, new(8, 3, 8), 5, new IslandMeshColliders());
        var colliders = built.island.GetBelow<IslandMeshColliders>()!.Object.Components.OfType<MeshCollider>().ToArray();
        foreach (var domino in built.wave.dominos.Where(domino => domino.placement.name.StartsWith("Meadow ")))
        {
            var at = built.wave.module2World.TransformPoint(domino.offset);
            Assert.True(Physics.Raycast(at + new Vector3(0.1f, 5, 0.1f), -Vector3.UnitY, out var hit));
            Assert.Equal(at.Y, hit.Point.Y, 0.1f);
        }
        var meshes = colliders.Select(collider => collider.Mesh!).ToArray();
        Assert.NotEmpty(meshes);
        built.Destroy();
        Assert.All(Enumerable.Range(0, meshes.Length), _ => Assert.Contains(built.campaign.meshPool.Get(), meshes));
    }

    [Fact]
    public void The_land_is_baked_for_its_shaders()
    {
        Daylight.Shine(SceneSettings.springMorning);
        var built = new BuiltIsland(scene, new(8, 3, 8), 6, new MeshMerger(), new LandBaker());
        built.Enter();
        Texture light = Shader.Globals.GetTexture("_LightTex")!, ground = Shader.Globals.GetTexture("_GroundTex")!;
        Assert.True(light.Pixels.Count(pixel => pixel is { G: 0, A: 255 }) > 1000);   // shadows
        Assert.True(light.Pixels.Count(pixel => pixel is { R: > 200, G: 255 }) > 1000);

        Assert.Contains(ground.Pixels, pixel => pixel.R < 8);                         // a shore
        Assert.Equal(255, ground[0, 0].R);                                            // the open sea
        Assert.InRange(ground[0, 0].G, 180, 255);
        Assert.Contains(ground.Pixels, pixel => pixel.B > 200);                       // a path
        Assert.Contains(ground.Pixels, pixel => pixel.A > 200);                       // a beach

        built.Destroy();
        Assert.Equal(light, built.campaign.texturePool.Get(light.Width, light.Height, TextureFilter.Point));
    }

    /// <summary>Grass keeps off the paths that people know of. These have to be the ones that are seen.</summary>
    [Fact]
    public void Paths_are_drawn_where_people_walk()
    {
        var built = new BuiltIsland(scene, new(8, 3, 8), 6, new MeshMerger(), new LandBaker());
        var paths = FootPaths.On(built.island).ToList();
        built.Enter();
        var (ground, area) = (Shader.Globals.GetTexture("_GroundTex")!, Shader.Globals.GetVector("_GroundArea"));
        Assert.NotEmpty(paths);
        Assert.All(paths.SelectMany(path => path), place =>
            Assert.InRange(ground[(int)((place.X - area.X) * area.Z * ground.Width), (int)((place.Y - area.Y) * area.W * ground.Height)].B,
                128, 255));
    }

    [Theory]
    [InlineData(4, 10, 0, 0.7f, false)]
    [InlineData(5, 10, 0.5f, 0.5f, true)]
    [InlineData(6, 10, 1, 0.3f, false)]
    public void Rock_darkens_on_the_way_through_a_campaign(int level, int levels, float probability, float shade, bool isMixed)
    {
        var built = new BuiltIsland(scene, new(8, 3, 8), 7);
        built.island.levelNode.levelState.index = level;
        while (built.campaign.levels.Count < levels) built.campaign.levels.Add(new());
        var cliffs = new CliffColorizer();
        cliffs.OnIslandAwake(built.island);
        Assert.Equal(probability, cliffs.darkProbability, 3);
        Assert.True(cliffs.OnIslandFirstEnter(built.island).MoveNext());
        Assert.True(cliffs.OnIslandEnter(built.island).MoveNext());
        Assert.Equal((shade, isMixed), (MathF.Round(Shader.Globals.GetVector("_CliffParams").W, 3), Shader.Globals.IsOn("_CLIFF_MIX")));

        var bands = Shader.Globals.GetTexture("_CliffTex")!.Pixels;
        if (probability != 0.5f) Assert.All(bands, band => Assert.Equal(probability * 255, band.R));
        for (var i = 1; i < bands.Length; i++)
            if (Math.Abs(i * 10 / 128f - MathF.Round(i * 10 / 128f)) <= 0.2f) Assert.Equal(bands[i - 1], bands[i]);
        cliffs.OnIslandDestroyEntered(built.island);
    }
}
