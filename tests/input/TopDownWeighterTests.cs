using Varnhold.Skerrywar;

namespace Tests.Input;

public sealed class TopDownWeighterTests : WorldTest
{
    [Fact]
    public void The_nearest_thing_along_the_direction_is_meant()
    {
        var weighter = new TopDownWeighter(50, 9);
        Assert.Equal(0.5f, weighter.Weigh(new(1, 1), new(1, 3), Vector2.UnitY));
        Assert.Null(Found(("behind", 0, -1), ("beside", 1.74f, 1), ("far", 0, 9.1f), ("here", 0, 0)));
        Assert.Equal("near", Found(("far", 0, 4), ("near", 0, 2), ("also near", 0, 2)));
        Assert.Equal("straight", Found(("beside", 2, 2), ("straight", 0, 3.5f)));
        weighter.maxDistance = 4;
        Assert.Null(Found(("square", 3, 4)));
        weighter.distanceType = TopDownWeighter.DistanceType.Chebyshev;
        Assert.Equal("square", Found(("square", 3, 4)));

        weighter = new() { maxAngle = 50 };
        Assert.Equal("near", Found(("as good as here", 0, 0.04f), ("near", 0, 0.06f)));

        string? Found(params (string Name, float X, float Z)[] things)
        {
            var candidates =
                things.Select(t => scene.Add(new SceneObject(t.Name) { Transform = { LocalPosition = new(t.X, t.X, t.Z) } }).Transform);
            return weighter.FindBest(Vector3.Zero, candidates.ToList(), Vector3.UnitZ)?.Name;
        }
    }
}
