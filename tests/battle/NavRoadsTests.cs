using Varnhold.Skerrywar;

namespace Tests.Battle;

public sealed class NavRoadsTests : BattlefieldTest
{
    /// <summary>The middles of the stones that were laid on some ground, and how large they are.</summary>
    List<(Vector3 place, float size)> Lay(params string[] map)
    {
        var mesh = Ground(map, island: island);
        island.navigationManager.navigationMesh = mesh;
        var stone = new MeshRenderer { Mesh = SharedMeshes.quad };
        var roads = new NavRoads { segmentLength = 0.25f };
        var place = new SceneObject("Roads") { roads, new SceneObject("Stone") { stone } };
        island.Object.Add(place);
        stone.Transform.LocalPosition = new(0, 0.5f, 0);
        roads.SetIsland(island);
        Go(roads.OnIslandFirstEnter(island));
        var stones = new List<(Vector3, float)>();
        for (var i = 0; i < stone.Mesh!.VertexCount; i += 4)
        {
            var corners = stone.Mesh.Vertices.Slice(i, 4);
            stones.Add((stone.Transform.TransformPoint((corners[0].Position + corners[3].Position) / 2),
                corners[3].Position.X - corners[0].Position.X));
        }
        return stones;
    }

    [Fact]
    public void Stones_lie_along_a_narrow_passage()
    {
        Clear();
        var stones = Lay("###   ###", "#########", "###   ###");
        Assert.InRange(stones.Count, 10, 40);
        Assert.All(stones, stone => Assert.InRange(stone.place.X, 1.9f, 7.1f));
        Assert.All(stones, stone => Assert.Equal(1.5f, stone.place.Z, 0.51f));
        Assert.All(stones, stone => Assert.Equal(0.5f, stone.place.Y, 0.01f));
        Assert.Equal(2, stones.Count(static stone => stone.size > 1.9f));    // the stones at both ends
        Assert.Equal(stones.Count - 2, stones.Count(static stone => stone.size is > 0.9f and < 1.1f));
    }

    [Fact]
    public void None_lies_on_the_ground_of_a_spot()
    {
        var spots = island.navSpotter.spots.ToArray();
        Assert.All(Lay("#########"),
            stone =>
                Assert.DoesNotContain(spots, spot => spot.footprintBounds.Grown(-0.05f).Contains(stone.place - new Vector3(0, 0.5f, 0))));
    }

    [Fact]
    public void Open_ground_has_none()
    {
        Clear();
        Assert.Empty(Lay("###", "###", "###"));
    }

    void Clear() => island.navSpotter.spots.Clear();
}
