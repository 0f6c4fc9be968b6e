using Varnhold.Skerrywar;

namespace Tests.Islands;

public sealed class BeachTests : NavMeshTest
{
    const float underWater = -0.05f;

    List<Beach> BeachesOf(string[] map, Func<float, float, float> height)
    {
        var island = NewIsland();
        island.village = new();
        island.navigationManager = new() { navigationMesh = Ground(map, height, island) };
        island.beaches = island.Object.Add<Beaches>();
        WholeIsland.Run(island.beaches.OnIslandProcess(island, null!));
        return island.beaches.beaches;
    }

    /// <summary>Only its southern side lies under water.</summary>
    static float Slope(float x, float z) => z == 0 ? underWater : 0.2f;

    [Theory]
    [InlineData(0.5f, 6)]
    [InlineData(0.7f, 5)]   // stretched, so that none is wasted at the end
    public void Offers_places_at_even_distances_along_the_shore(float spacing, int count)
    {
        var beach = Assert.Single(BeachesOf(["###", "###"], Slope));
        Assert.Equal((3, false, false), (beach.length, beach.loop, beach.puddle));
        var spots = beach.SampleSpots(spacing).ToList();
        Assert.Equal(count, spots.Count);
        for (var i = 1; i < count; i++)
            Assert.Equal(spots[1].position.xz.X - spots[0].position.xz.X, spots[i].position.xz.X - spots[i - 1].position.xz.X, 3);
        Assert.All(spots, spot =>
        {
            Assert.True(spot.seaDirection.Z < -0.4f);
            Assert.Equal(Math.Min(spot.position.xz.X, 3 - spot.position.xz.X), spot.endDistance, 3);
        });
        Assert.Equal(2.25f, beach.PositionAt(beach.verts[0].position.X == 0 ? 2.25f : 0.75f).xz.X, 3);
    }

    [Fact]
    public void Nobody_lands_in_a_pond()
    {
        var beaches = BeachesOf(["####", "#  #", "####"], (_, _) => underWater);
        Assert.All(beaches, beach => Assert.True(beach.loop));
        Assert.Single(beaches,
            beach => beach.puddle && beach.edges.TrueForAll(edge => edge.midpoint is { X: >= 1 and <= 3, Z: >= 1 and <= 2 }));
    }

    [Fact]
    public void Places_behind_a_rock_do_not_count()
    {
        var beach = Assert.Single(BeachesOf(["###", "###"], Slope));
        var spot = beach.SampleSpots(0.5f).ElementAt(3);
        Assert.True(Beaches.HasClearApproach(spot.position, spot.seaDirection, 0.1f));
        var rock = new SceneObject("Rock", GameLayers.modules.number) { new BoxCollider { Size = new(4) } };
        rock.Transform.Position = new(1, 0, -50);
        scene.Add(rock);
        Assert.False(Beaches.HasClearApproach(spot.position, spot.seaDirection, 0.1f));
    }
}
