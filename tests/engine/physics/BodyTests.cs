namespace Tests.Engine.Bodies;

public sealed class BodyTests : PhysicsTest
{
    const float dt = Time.PhysicsStep;

    RigidBody Ball(Vector3 position, float radius = 0.1f, int layer = 0)
    {
        var body = new RigidBody();
        Put(position, layer, new SphereCollider { Radius = radius }, body);
        return body;
    }

    [Theory]
    [InlineData(0, 9.81f)]
    [InlineData(0, 0)]
    [InlineData(0.5f, 20)]
    public void A_throw_follows_the_formula(float drag, float gravity)
    {
        Physics.Gravity = new(0, -gravity, 0);
        var body = Ball(new(1, 2, 3));
        body.Drag = drag;
        body.Velocity = new(3, 8, 0);
        const int steps = 50;
        Steps(steps);

        Vector3 velocity = new(3, 8, 0), position = new(1, 2, 3);
        for (var i = 0; i < steps; i++)
        {
            velocity -= velocity * dt * drag;
            velocity.Y -= gravity * dt;
            position += velocity * dt;
        }
        Near(position, body.Transform.Position);
        Near(velocity, body.Velocity);
        if (drag == 0) Near(new(4, 10 - gravity / 2, 3), position, by: gravity * dt / 2 + 1e-3f);
    }

    [Fact]
    public void Pushes_change_the_speed_by_the_mass_and_gravity_can_be_off()
    {
        var body = Ball(default);
        body.UseGravity = false;
        body.Mass = 4;
        body.AddForce(new(2, 0, 0));
        Near(new(2f / 4 * dt, 0, 0), body.Velocity, 1e-6f);
        body.AddImpulse(new(0, 2, 0));
        Steps(50);
        Near(new(0.01f, 0.5f, 0), body.Transform.Position);

        body.AngularVelocity = new(-10_000, 0, 0);
        Steps(1);
        Assert.Equal(body.AngularSpeedLimit, body.AngularVelocity.Length(), 0.01f);
    }

    [Theory]
    [InlineData("ball on a box")]
    [InlineData("box on a box")]
    [InlineData("thin rod on a box")]
    [InlineData("box on a mesh")]
    [InlineData("thin rod on a mesh")]
    [InlineData("capsule on a mesh")]
    public void What_falls_comes_to_rest_on_what_is_below(string what)
    {
        if (what.EndsWith("mesh")) Put(default, new MeshCollider { Mesh = Floor() }).Transform.LocalScale = new(9, 1, 9);
        else Ground();
        Collider shape = what.Split(' ')[0] switch
        {
            "ball" => new SphereCollider { Radius = 0.12f },
            "capsule" => new CapsuleCollider { Radius = 0.05f, Height = 0.3f },
            "thin" => new BoxCollider { Size = new(0.03f, 0.03f, 0.3f) },
            _ => new BoxCollider { Size = new(0.1f, 0.2f, 0.2f) },
        };
        var round = shape is not BoxCollider;
        var body = new RigidBody { AngularVelocity = new(3, -4, 5) };
        var thing = Put(new(0.3f, 4, 0.4f), shape, body);
        thing.Transform.LocalEuler = new(20, 30, 40);
        for (var i = 0; i < 500 && !body.IsAsleep; i++)
        {
            Steps(1);
            Assert.True(shape.Bounds.Min.Y > -0.02f, $"sank to {shape.Bounds.Min.Y} after {i} steps");
            if (round && body.Velocity.Length() > 0.04f) body.AngularVelocity *= 0.9f;   // or it would roll for long
        }
        Assert.True(body.IsAsleep);
        Assert.Equal(Vector3.Zero, body.Velocity);
        Assert.Equal(0, shape.Bounds.Min.Y, 0.01f);
    }

    [Fact]
    public void A_sleeper_falls_when_its_floor_goes_and_wakes_when_pushed()
    {
        var floor = Ground();
        var body = Ball(new(0, 0.1f, 0));
        var other = Ball(new(5, 0.1f, 0));
        Steps(60);
        Assert.True(body.IsAsleep && other.IsAsleep);
        other.AddImpulse(new(1, 0, 0));
        Assert.False(other.IsAsleep);
        Steps(10);
        Assert.True(other.Transform.Position.X > 5.1f, $"{other.Transform.Position} {other.Velocity}");

        floor.Transform.Position = new(0, -3.5f, 0);
        Steps(10);
        Assert.True(body.Transform.Position.Y < 0);
        Steps(100);
        Assert.Equal(-2.9f, body.Transform.Position.Y, 0.01f);
        floor.Destroy();
        Steps(30);
        Assert.True(body.Transform.Position.Y < -3.5f);
    }

    [Fact]
    public void Bodies_push_each_other_and_stack()
    {
        Ground();
        var still = Ball(new(1, 0.1f, 0));
        var coming = Ball(new(0, 0.1f, 0));
        coming.Velocity = new(3, 0, 0);
        Steps(30);
        Assert.True(still.Velocity.X > 0.1f);
        Assert.True(still.Transform.Position.X > coming.Transform.Position.X + 0.15f);

        var boxes = new List<RigidBody>();
        for (var i = 0; i < 2; i++)
        {
            boxes.Add(new RigidBody());
            Put(new(0, 0.11f + i * 0.21f, 5), new BoxCollider { Size = new(0.2f) }, boxes[i]);
        }
        Steps(200);
        for (var i = 0; i < 2; i++) Near(new(0, 0.1f + i * 0.2f, 5), boxes[i].Transform.Position, 0.01f);
        Assert.All(boxes, b => Assert.True(b.IsAsleep));
    }

    [Fact]
    public void Made_kinematic_it_stops_and_a_velocity_given_then_counts_once_it_is_free()
    {
        var body = Ball(default);
        body.Velocity = new(5, 0, 0);
        Steps(5);
        var place = body.Transform.Position;
        body.Kinematic = true;
        Assert.Equal(Vector3.Zero, body.Velocity);
        body.Velocity = new(0, 0, 2);
        Steps(5);
        Assert.Equal(place, body.Transform.Position);
        body.Kinematic = false;
        Steps(5);
        Near(2 * 5 * dt, body.Transform.Position.Z - place.Z);

        static void Near(float expected, float actual) => Assert.Equal(expected, actual, 1e-3f);
    }

    /// <summary>Notes where the transform is in each phase of a frame.</summary>
    sealed class Watcher : Component
    {
        public readonly List<float> steps = [], frames = [];
        public Action? step;

        protected override void OnPhysicsStep()
        {
            steps.Add(Transform.Position.X);
            step?.Invoke();
        }

        protected override void OnUpdate() => frames.Add(Transform.Position.X);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Drawn_between_its_steps_it_moves_evenly_though_steps_see_where_it_is(bool kinematic)
    {
        var watcher = new Watcher();
        var body = new RigidBody { UseGravity = false, Interpolate = true, Kinematic = kinematic };
        Put(default, new SphereCollider(), body, watcher);
        var steps = 0;
        if (kinematic) watcher.step = () => body.MoveTo(new(++steps * dt, 0, 0), Quaternion.Identity);
        else body.Velocity = new(1, 0, 0);
        Time.Scale = 0.1f;
        Frames(200);

        Assert.Equal(16, watcher.steps.Count);
        for (var i = 0; i < watcher.steps.Count; i++) Assert.Equal(i * dt, watcher.steps[i], 1e-4f);
        var first = watcher.frames.FindIndex(x => x > 0);
        for (var i = first + 1; i < watcher.frames.Count; i++) Assert.Equal(0.1f / 60, watcher.frames[i] - watcher.frames[i - 1], 1e-4f);
    }

    [Fact]
    public void Turned_in_each_frame_it_goes_its_way()
    {
        var body = Ball(default);
        (body.Interpolate, body.UseGravity, body.Velocity) = (true, false, new(1, 0, 0));
        Time.Scale = 0.1f;
        for (var i = 0; i < 200; i++)
        {
            body.Transform.Euler = new(0, i, 0);
            Frames();
        }
        Assert.Equal(200 * 0.1f / 60, body.Transform.Position.X, 0.03f);
    }

    [Fact]
    public void Put_somewhere_by_its_transform_it_is_there_at_once()
    {
        var body = Ball(default);
        body.Interpolate = true;
        body.UseGravity = false;
        body.Velocity = new(1, 0, 0);
        Frames(10);
        body.Transform.Position = new(50, 0, 0);
        Frames(1, seconds: 0.001);
        Assert.Equal(50, body.Transform.Position.X, 1e-4f);
        Frames(60);
        Assert.Equal(51, body.Transform.Position.X, 0.05f);
    }

    [Fact]
    public void Layers_triggers_and_their_own_kind_let_bodies_through()
    {
        Ground(layer: 3);
        Physics.IgnoreLayers(3, 4);
        var through = Ball(new(0, 0.5f, 0), layer: 4);
        var held = Ball(new(5, 0.5f, 0), layer: 5);
        Put(new(5, 0.3f, 0), new BoxCollider { Trigger = true });
        Steps(50);
        Assert.True(through.Transform.Position.Y < -2);
        Assert.Equal(0.1f, held.Transform.Position.Y, 0.01f);
        Assert.Equal(~(1 << 3), Physics.CollisionMask(4));
    }

    [Fact]
    public void A_ball_that_moves_itself_sweeps_from_where_it_is_now()
    {
        Ground(layer: 1);
        Put(new(3, 0, 0), new BoxCollider());
        Put(new(2, 0.5f, 0), new BoxCollider { Trigger = true });
        Put(new(1.5f, 0.5f, 0), layer: 7, new BoxCollider());
        Physics.IgnoreLayers(0, 7);
        var body = Ball(new(0, 0.4f, 0), radius: 0.3f);
        body.Kinematic = true;

        Assert.True(body.Sweep(-Vector3.UnitY, 101, out var ground));
        Assert.Equal(0.1f, ground.Distance, 1e-4f);
        Assert.False(body.Sweep(Vector3.UnitX, 2, out _));
        Assert.True(body.Sweep(Vector3.UnitX, 3, out var wall));
        Assert.Equal(2.2f, wall.Distance, 1e-4f);
        body.Transform.Position += new Vector3(wall.Distance - 0.001f, 0, 0);
        Assert.True(body.Sweep(Vector3.UnitX, 3, out wall));
        Assert.Equal(0.001f, wall.Distance, 1e-4f);
        body.Transform.Position += new Vector3(0, 1, 0);
        Assert.False(body.Sweep(Vector3.UnitX, 3, out _));
    }

    [Fact]
    public void A_copy_of_a_template_has_its_shape_and_mass_but_not_its_motion()
    {
        var template = new SceneObject("template")
        {
            new CapsuleCollider { Radius = 0.2f, Height = 3, Lying = true, Centre = Vector3.UnitX },
            new RigidBody { Mass = 5, UseGravity = false, Velocity = Vector3.UnitX },
        };
        var copy = template.Clone();
        scene.Add(copy);
        var (hull, body) = (copy.Get<CapsuleCollider>()!, copy.Get<RigidBody>()!);
        Near(new(0.4f, 0.4f, 3), hull.Bounds.Size);
        Near(Vector3.UnitX, hull.Bounds.Centre);
        Assert.Equal((5, false, Vector3.Zero), (body.Mass, body.UseGravity, body.Velocity));
        Assert.Same(body, hull.Body);
    }

    [Fact]
    public void A_wrong_calculation_in_one_place_stops_nothing_else()
    {
        Ground();
        Put(new(float.NaN, 0, 0), new SphereCollider());
        var lost = Ball(new(0, 0.2f, 0));
        var other = Ball(new(0.1f, 0.5f, 0));
        Steps(2);
        lost.Velocity = new(0, float.NaN, 0);
        Steps(50);
        Assert.True(lost.Kinematic);
        Assert.Equal(0.1f, other.Transform.Position.Y, 0.25f);
        Assert.True(Physics.Raycast(new(5, 5, 5), -Vector3.UnitY, out var hit));
        Assert.Equal(5, hit.Distance, 1e-3f);
    }

    [Fact]
    public void Nothing_is_allocated_by_steps_and_questions()
    {
        Ground();
        for (var i = 0; i < 50; i++) Ball(new(i % 7 * 0.3f, 0.2f + i * 0.05f, i / 7 * 0.3f));
        var hits = new RayHit[4];
        Steps(100);
        Assert.Equal(0, Allocations.Of(() =>
        {
            for (var i = 0; i < 20; i++)
            {
                PhysicsWorld.BeginStep();
                PhysicsWorld.Step();
                PhysicsWorld.BeginFrame();
                Ask();
            }
        }));

        void Ask()
        {
            Physics.Raycast(new(0, 5, 0), -Vector3.UnitY, hits);
            Physics.SphereCast(new(0, 5, 0), 0.2f, -Vector3.UnitY, out _);
            Physics.BoxCast(new(0, 5, 0), new(0.2f), Quaternion.Identity, -Vector3.UnitY, out _);
            Physics.IsInside(default);
        }
    }

    [Fact]
    public void A_new_world_has_nothing_of_the_old_one()
    {
        Ground();
        Ball(new(0, 1, 0));
        Steps(10);
        Physics.Gravity = default;
        Physics.IgnoreLayers(0, 0);
        GameLoop.Reset();
        Assert.False(Physics.SphereCast(new(0, 10, 0), 5, -Vector3.UnitY, out _));
        Assert.Equal(-9.81f, Physics.Gravity.Y);
        Assert.Equal(-1, Physics.CollisionMask(0));
        Assert.False(Solver.Exists);
    }
}
