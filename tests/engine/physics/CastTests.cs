namespace Tests.Engine.Bodies;

public sealed class CastTests : PhysicsTest
{
    /// <summary>Where a shape stands, what is sent at it, and what must come back, worked out by hand. No normal means a miss.</summary>
    sealed record Case(string Name, Collider Shape, Vector3 From, Vector3 Way, float Distance, Vector3? Normal)
    {
        public Vector3 Euler { get; init; }
        public Vector3 Scale { get; init; } = Vector3.One;
        public float Ball { get; init; }
        public Vector3? Box { get; init; }
    }

    static readonly Vector3 x = Vector3.UnitX, y = Vector3.UnitY, z = Vector3.UnitZ;
    const float diagonal = 0.70710678f;

    static IEnumerable<Case> Cases()
    {
        yield return new("box", new BoxCollider(), -5 * z, z, 4.5f, -z);
        yield return new("box passed by", new BoxCollider(), new(0.6f, 0, -5), z, 0, null);
        yield return new("box behind", new BoxCollider(), -5 * z, -z, 0, null);
        yield return new("box from inside", new BoxCollider(), new(0.1f, 0.1f, 0), z, 0, null);
        yield return new("box with sizes and scales of either sign",
            new BoxCollider { Size = new(1, -2, 3) }, -5 * x, x, 4, -x)
        { Scale = new(-2, 1, 1) };
        yield return new("box with its middle beside a mirrored object",
            new BoxCollider { Centre = x }, new(-1, 0, -5), z, 4.5f, -z)
        { Scale = new(-1, 1, 1) };
        yield return new("turned box", new BoxCollider(), new(0.1f, 0, -5), z,
            5 - diagonal + 0.1f, new(diagonal, 0, -diagonal))
        { Euler = 45 * y };
        yield return new("flat box", new BoxCollider { Size = new(1, 0, 1) }, new(0.2f, 2, 0.3f), -y, 2, y);

        yield return new("sphere, its largest scale", new SphereCollider(),
            new(0.9f, 0, -5), z, 3.8f, new(0.6f, 0, -0.8f))
        { Scale = new(1, -3, 2) };
        yield return new("sphere from inside", new SphereCollider(), new(0, 0.4f, 0), z, 0, null);

        yield return new("capsule, its side", new CapsuleCollider(), new(0.3f, 0.4f, -5), z, 4.6f, new(0.6f, 0, -0.8f));
        yield return new("capsule, its round end", new CapsuleCollider(),
            new(0, 2.6f, -5), z, 4.2f, new(0, 0.6f, -0.8f))
        { Scale = new(2, 3, 1) };
        yield return new("capsule from above", new CapsuleCollider(), 10 * y, -y, 7, y) { Scale = new(2, 3, 1) };
        yield return new("lying capsule", new CapsuleCollider { Lying = true, Height = 4 }, -5 * z, z, 3, -z);
        yield return new("short capsule", new CapsuleCollider { Height = 0 }, 5 * y, -y, 4.5f, y);

        yield return new("mesh", new MeshCollider { Mesh = Floor() }, new(1.5f, 3, 0.2f), -y, 3, y) { Scale = new(2, 1, 2) };
        yield return new("mesh from its back", new MeshCollider { Mesh = Floor() }, new(0.5f, -3, 0.2f), y, 0, null);
        yield return new("mirrored mesh", new MeshCollider { Mesh = Floor() }, new(0.5f, -3, 0.2f), y, 3, -y) { Scale = new(1, -1, 1) };
        yield return new("turned mesh", new MeshCollider { Mesh = Floor() }, new(-3, 0.5f, 0.2f), x, 3, -x) { Euler = 90 * z };
        yield return new("mesh passed by", new MeshCollider { Mesh = Floor() }, new(1.1f, 3, 0), -y, 0, null);

        yield return new("ball at the face of a box", new BoxCollider(), -5 * z, z, 4, -z) { Ball = 0.5f };
        yield return new("ball at its edge", new BoxCollider(), new(0.8f, 0, -5), z, 4.1f, new(0.6f, 0, -0.8f)) { Ball = 0.5f };
        yield return new("ball past its edge", new BoxCollider(), new(1.01f, 0, -5), z, 0, null) { Ball = 0.5f };
        yield return new("ball that starts in it", new BoxCollider(), new(0, 0, -0.9f), z, 0, null) { Ball = 0.5f };
        yield return new("ball that lies on it and rolls", new BoxCollider(), new(0, 1, 0), x, 0, null) { Ball = 0.5f };
        yield return new("ball that lies on it and sinks", new BoxCollider(), new(0, 1, 0), -y, 0, y) { Ball = 0.5f };
        yield return new("ball at a ball", new SphereCollider { Radius = 1 },
            new(0.9f, 0, -5), z, 3.8f, new(0.6f, 0, -0.8f))
        { Ball = 0.5f };
        yield return new("ball at a capsule far away", new CapsuleCollider(), new(0, 0, -100), z, 99, -z) { Ball = 0.5f };
        yield return new("ball at a mesh", new MeshCollider { Mesh = Floor() }, 3 * y, -y, 2.75f, y) { Ball = 0.25f };
        yield return new("ball at the rim of a mesh", new MeshCollider { Mesh = Floor() },
            new(2.15f, 3, 0), -y, 2.8f, new(0.6f, 0.8f, 0))
        { Ball = 0.25f, Scale = new(2, 1, 1) };

        yield return new("box at a box", new BoxCollider(), new(0.65f, 3, 0), -y, 2.5f, y) { Box = new(0.2f, 0, 0.2f) };
        yield return new("box past a box", new BoxCollider(), new(0.75f, 3, 0), -y, 0, null) { Box = new(0.2f, 0, 0.2f) };
        yield return new("box that starts in a box", new BoxCollider(), new(0, 0.6f, 0), -y, 0, null) { Box = new(0.2f) };
        yield return new("box at a ball", new SphereCollider { Radius = 1 }, new(0, 3, 0), -y, 1.8f, y) { Box = new(0.2f) };
        yield return new("box at a mesh", new MeshCollider { Mesh = Floor() }, new(1.1f, 3, 0), -y, 2.8f, y) { Box = new(0.2f) };
    }

    [Fact]
    public void Shapes_are_met_where_they_are_in_the_world()
    {
        foreach (var test in Cases())
        {
            var thing = Put(default, test.Shape);
            thing.Transform.LocalEuler = test.Euler;
            thing.Transform.LocalScale = test.Scale;
            var met = test.Box is { } half
                ? Physics.BoxCast(test.From, half, Quaternion.Identity, test.Way * 3, out var hit)
                : Physics.SphereCast(test.From, test.Ball, test.Way * 3, out hit);
            Assert.True(met == test.Normal is not null, $"{test.Name}: {(met ? $"hit after {hit.Distance}" : "missed")}");
            if (test.Normal is { } normal)
            {
                Assert.True(Math.Abs(hit.Distance - test.Distance) < 1e-3f, $"{test.Name}: expected {test.Distance}, got {hit.Distance}");
                Assert.True(Vector3.Distance(hit.Normal, normal) < 1e-3f, $"{test.Name}: expected {normal}, got {hit.Normal}");
                Assert.Same(test.Shape, hit.Collider);
            }
            thing.Destroy();
        }
    }
}
