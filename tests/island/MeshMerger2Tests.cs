using Varnhold;
using Varnhold.Skerrywar;

namespace Tests.Islands;

public sealed class MeshMerger2Tests : WorldTest
{
    Mesh? Merge(MeshMerger2 merger)
    {
        var ground = new NavigationManager { navigationMesh = new() };
        var built = new BuiltIsland(scene, new(7, 2, 7), 4, new IslandMeshColliders(), ground.navigationMesh, ground, merger);
        built.island.navigationManager = ground;
        built.Enter();
        return merger.mesh;
    }

    [Fact]
    public void Picks_out_the_grass_where_nobody_walks_or_all_but_that()
    {
        var picture = new Texture(1, 1);
        picture.Pixels[0] = new(80, 160, 60);
        IslandMaterials.land.Set("_MainTex", picture);
        try
        {
            var (all, grass, rest) =
                (Count(MeshMerger2.CullTriangles.All), Count(MeshMerger2.CullTriangles.Grass), Count(MeshMerger2.CullTriangles.Cliffs));
            Assert.InRange(grass, 1, all - 1);
            Assert.Equal(all, grass + rest);
        }
        finally { IslandMaterials.land.Set("_MainTex", (Texture?)null); }

        int Count(MeshMerger2.CullTriangles cull)
        {
            var merger = new MeshMerger2 { srcMaterial = IslandMaterials.land, cullTriangles = cull };
            var count = Merge(merger)!.IndexCount;
            merger.Object.Destroy();
            return count;
        }
    }

    [Fact]
    public void Is_made_when_it_is_due_and_knows_how_full_the_island_is_there()
    {
        var merger = new MeshMerger2
        {
            srcMaterial = IslandMaterials.land, processOn = MeshMerger2.ProcessOn.OnIslandProcess,
            tangentMode = MeshMerger2.TangentMode.VoxelsNormals,
        };
        var mesh = Merge(merger)!;
        foreach (var vertex in mesh.Vertices)
        {
            var value = merger.island!.voxelSpace.GetNormalLinear(vertex.Position);
            Assert.Equal(value.W, vertex.Tangent.W, 3);
            Assert.True(vertex.Tangent.AsVector3().Length() <= 1.001f && Vector3.Dot(vertex.Tangent.AsVector3(), value.AsVector3()) >= 0);
        }
        Assert.False(merger.OnIslandFirstEnter(merger.island!).MoveNext());
    }

    [Fact]
    public void Has_a_look_of_its_own_and_gives_its_mesh_back()
    {
        var merger = new MeshMerger2
        {
            srcMaterial = IslandMaterials.land, keywords = ["_GHOST"], stencil = 3, invertTriangles = true, invertBounds = true,
            tangentMode = MeshMerger2.TangentMode.SoftNormals,
        };
        var mesh = Merge(merger)!;
        var material = merger.Get<MeshRenderer>()!.Material!;
        Assert.Equal((true, true, 3f), (material.IsOn("_GHOST"), material.IsOn("_STATIC_ON"), material.GetFloat("_Stencil")));
        Assert.False(IslandMaterials.land.IsOn("_GHOST"));
        Assert.InRange(mesh.Bounds.Min.Y, -3, -1);
        Assert.Equal(1, mesh.Vertices[0].Tangent.Length(), 3);
        merger.OnIslandDestroy(merger.island!);
        Assert.Null(merger.mesh);
        Assert.Equal(0, mesh.VertexCount);
    }
}
