namespace Tests.Engine.Bodies;

public sealed class QueryTests : PhysicsTest
{
    static readonly Vector3 down = -Vector3.UnitY;

    /// <summary>How deep a ray from height 10 gets; −1 for nothing.</summary>
    static float Depth(float x = 0, int layers = Layer.AllLayers) =>
        Physics.Raycast(new(x, 10, 0), down, out var hit, layers: layers) ? hit.Distance : -1;

    [Fact]
    public void What_changed_a_line_earlier_is_seen()
    {
        var box = new BoxCollider();
        Assert.Equal(-1, Depth());
        var parent = scene.Add(new SceneObject("parent"));
        var thing = parent.Add(new SceneObject("thing") { box });
        Assert.Equal(9.5f, Depth(), 1e-4f);
        thing.Transform.LocalPosition = new(0, 1, 0);
        Assert.Equal(8.5f, Depth(), 1e-4f);
        parent.Transform.LocalPosition = new(0, 1, 0);
        parent.Transform.LocalPosition = new(3, 1, 0);
        Assert.Equal(-1, Depth());
        Assert.Equal(7.5f, Depth(3), 1e-4f);
        parent.Transform.LocalScale = new(1, 2, 1);
        Assert.Equal(6, Depth(3), 1e-4f);
        box.Size = new(1, 0.5f, 1);
        Assert.Equal(6.5f, Depth(3), 1e-4f);
        box.Enabled = false;
        Assert.Equal(-1, Depth(3));
        box.Enabled = true;
        parent.Active = false;
        Assert.Equal(-1, Depth(3));
        parent.Active = true;
        thing.Add(new SphereCollider { Centre = new(0, 1, 0) });
        Assert.Equal(4, Depth(3), 1e-4f);
        thing.Destroy();
        Assert.Equal(-1, Depth(3));
    }

    [Fact]
    public void Layers_and_lengths_choose_and_several_hits_come_in_order()
    {
        for (var i = 0; i < 6; i++) Put(new(0, i, 0), layer: i, new SphereCollider { Radius = 0.25f });
        Assert.Equal(4.75f, Depth(), 1e-4f);
        Assert.Equal(7.75f, Depth(layers: 1 << 2 | 1 << 1), 1e-4f);
        Assert.False(Physics.Raycast(new(0, 10, 0), down, out var none, length: 4.7f));
        Assert.Null(none.Collider);

        var hits = new RayHit[4];
        Assert.Equal(4, Physics.Raycast(new(0, 10, 0), down, hits, layers: ~(1 << 4)));
        Assert.Equal([5, 3, 2, 1], hits.Select(h => h.Object.Layer));
        Assert.Equal(2, Physics.SphereCast(new(0, 10, 0), 0.1f, down, hits, length: 6));
        Assert.Equal(2, Physics.BoxCast(new(0, 10, 0), new(0.1f), Quaternion.Identity, down, hits, length: 6));
    }

    [Fact]
    public void No_ray_slips_through_a_seam()
    {
        Put(new(0.5f, 0, 0), new BoxCollider());
        Put(new(-0.5f, 0, 0), new BoxCollider());
        Put(new(0, -5, 0), new MeshCollider { Mesh = Floor() });
        Assert.Equal(9.5f, Depth());
        for (var i = -9; i < 10; i++)
            Assert.True(Physics.Raycast(new(i * 0.1f, -2, i * 0.1f), down, out _), $"on the diagonal at {i}");
    }

    [Fact]
    public void A_collider_that_takes_over_the_fields_of_another_has_its_mesh()
    {
        var collider = new MeshCollider { Mesh = new() };
        Put(default, collider);
        Assert.False(Physics.Raycast(new(0.5f, 3, 0.2f), down, out _));
        new MeshCollider { Mesh = Floor() }.CopyTo(collider);
        Assert.True(Physics.Raycast(new(0.5f, 3, 0.2f), down, out _));
    }

    [Fact]
    public void One_collider_can_be_asked_alone_even_in_the_way_of_others()
    {
        Put(new(0, 0, -3), new BoxCollider());
        var fog = new CapsuleCollider { Radius = 20, Height = 60, Trigger = true };
        Put(default, fog);
        Assert.True(fog.Raycast(new(0, 0, -50), new(0, 0, 2), out var hit, length: 50));
        Near(new(0, 0, -20), hit.Point);
        Assert.Same(fog, hit.Collider);
        Assert.False(fog.Raycast(new(0, 0, -50), new(0, 0, 2), out _, length: 29));
        Assert.False(fog.Raycast(new(0, 0, -19), new(0, 0, 2), out _));
    }

    [Fact]
    public void Points_are_inside_of_solids_only()
    {
        Put(default, 1, new BoxCollider { Size = new(2, 1, 1) }).Transform.LocalEuler = new(0, 90, 0);
        Put(new(5, 0, 0), 1, new CapsuleCollider());
        Put(new(9, 0, 0), 1, new MeshCollider { Mesh = Floor() });
        Assert.True(Physics.IsInside(new(0, 0, 0.9f)));
        Assert.False(Physics.IsInside(new(0.9f, 0, 0)));
        Assert.False(Physics.IsInside(new(0, 0, 0.9f), layers: ~(1 << 1)));
        Assert.True(Physics.IsInside(new(5, 0.9f, 0)));
        Assert.False(Physics.IsInside(new(5.3f, 0.9f, 0)));
        Assert.False(Physics.IsInside(new(9, 0, 0)));
    }

    [Theory]
    [InlineData(1, 0, true)]        // they touch
    [InlineData(1.01f, 0, false)]
    [InlineData(1.2f, 45, true)]    // the corner reaches 0.707 from the middle
    [InlineData(1.25f, 45, false)]
    public void Turned_boxes_overlap(float x, float turn, bool expected)
    {
        var other = Maths.Pose(new(x, 0.4f, 0), Maths.Euler(0, turn, 0), Vector3.One);
        Assert.Equal(expected, Physics.BoxesOverlap(Matrix4x4.Identity, other));
        Assert.Equal(expected, Physics.BoxesOverlap(other, Matrix4x4.Identity));
    }

    [Fact]
    public void Boxes_overlap_edge_on_edge_too()
    {
        // Each corner is outside of the other box and no face parts them: only an axis across two edges does.
        var a = Maths.Pose(default, Maths.Euler(45, 0, 0), new(4, 1, 1));
        for (var gap = 0; gap < 2; gap++)
        {
            var b = Maths.Pose(new(0, 1.40f + gap * 0.03f, 0), Maths.Euler(0, 90, 0) * Maths.Euler(45, 0, 0), new(4, 1, 1));
            Assert.Equal(gap == 0, Physics.BoxesOverlap(a, b));
        }
    }

    [Fact]
    public void Bounds_are_those_in_the_world_also_while_off()
    {
        var box = new BoxCollider { Size = new(-1, 2, 3), Centre = new(1, 0, 0) };
        var thing = Put(new(10, 0, 0), box);
        thing.Transform.LocalEuler = new(0, 90, 0);
        thing.Transform.LocalScale = new(2, 1, 1);
        Near(new(10, 0, -2), box.Bounds.Centre);
        Near(new(3, 2, 2), box.Bounds.Size);
        thing.Active = false;
        thing.Transform.LocalPosition = default;
        Near(new(0, 0, -2), box.Bounds.Centre);
        Assert.Equal(new Vector3(0.4f),
            new SceneObject("template") { new SphereCollider { Radius = 0.2f } }.Get<SphereCollider>()!.Bounds.Size);
    }

    [Fact]
    public void Thousands_that_come_move_and_go_are_found_as_by_hand()
    {
        var chance = new Chance(5);
        var spheres = new List<SphereCollider>();
        for (var round = 0; round < 40; round++)
        {
            for (var i = 0; i < 50; i++)
            {
                var sphere = new SphereCollider { Radius = chance.Float(0.05f, 0.5f) };
                Put(Place(), sphere);
                spheres.Add(sphere);
            }
            for (var i = 0; i < 200; i++) spheres[chance.Int(spheres.Count)].Transform.Position = Place();
            for (var i = 0; i < 20; i++)
            {
                var at = chance.Int(spheres.Count);
                spheres[at].Object.Destroy();
                spheres.RemoveAt(at);
            }
            var (from, way) = (Place(), chance.OnUnitSphere());
            var nearest = spheres.Select(s => Distance(s, from, way)).Min();
            Assert.Equal(nearest, Physics.Raycast(from, way, out var hit) ? hit.Distance : float.PositiveInfinity, 1e-3f);
        }

        Vector3 Place() => new(chance.Float(0, 10), chance.Float(0, 10), chance.Float(0, 10));

        static float Distance(SphereCollider sphere, Vector3 from, Vector3 way)
        {
            var to = sphere.Transform.Position - from;
            var along = Vector3.Dot(to, way);
            var half = sphere.Radius * sphere.Radius - (to.LengthSquared() - along * along);
            return half < 0 || along < MathF.Sqrt(half) ? float.PositiveInfinity : along - MathF.Sqrt(half);
        }
    }
}
