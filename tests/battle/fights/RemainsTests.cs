using Varnhold.Skerrywar;

namespace Tests.Battle;

/// <summary>What stays behind where somebody was thrown or killed.</summary>
public sealed class RemainsTests : BattlefieldTest
{
    readonly CorpseManager corpses = new() { corpsesPerObject = 2 };

    public RemainsTests()
    {
        scene.Add(new SceneObject("Pools") { new PoolManager() });
        Remains.Provide();
        ground.Object.Add(corpses);
        updater.BeginThread();
    }

    public override void Dispose()
    {
        var shared = PrefabManager.Instance;
        (shared.corpseMeshes, shared.ragdoll, shared.bloodDecal) = ([], null, null);
        base.Dispose();
    }

    Mesh Corpses => corpses.AllBelow<CorpseObject>().Single().corpseMesh!.mesh;

    [Fact]
    public void The_third_corpse_takes_the_place_of_the_first_when_there_is_room_for_two()
    {
        var half = 0;
        var places = new List<Vector3>();
        foreach (var x in (float[])[-2, 0, 2])
        {
            Raid(SpotAt(x, 0), 1).agents[0].Get<Death>()!.Die();
            half = Corpses.VertexCount / 2;
            places.Add(Middle(places.Count % 2));
        }
        Assert.Equal([-2f, 0, 2], places.Select(static place => MathF.Round(place.X)));
        Assert.Equal(0, Middle(1).X, 0.4f);
        Go(corpses.OnIslandWipe(island));
        Assert.All(Corpses.Vertices.ToArray(), static vertex => Assert.Equal(default, vertex.Position));

        Vector3 Middle(int slot)
        {
            var sum = Vector3.Zero;
            foreach (var vertex in Corpses.Vertices.Slice(slot * half, half)) sum += vertex.Position / half;
            return sum;
        }
    }

    [Fact]
    public void Who_was_thrown_gets_up_although_he_is_never_quite_still()
    {
        var victim = Raid(SpotAt(0, 0), 1).agents[0];
        var place = victim.GetCentre();
        Assert.True(victim.ragdoller!.Launch(default));
        var ball = Scenes.First<Ragdoll>()!;
        victim.ragdoller.OnContactStay(new(ball.ball, place, Vector3.UnitY, default));
        Assert.True(victim.alive.isActive);    // a hop kills nobody

        ball.body.Velocity = 9 * Vector3.UnitY;
        Frames(15);
        ball.Transform.Position = place;
        ball.body.Velocity = new(0, 2e-5f, 0);
        victim.ragdoller.OnContactStay(new(ball.ball, place, Vector3.UnitY, default));
        Assert.True(victim.grounded.isActive);
    }

    [Fact]
    public void Who_is_thrown_moves_in_each_frame_while_time_runs_slowly()
    {
        var victim = Raid(SpotAt(0, 0), 1).agents[0];
        Assert.True(victim.ragdoller!.Launch(new(0, 9, 0)));
        Frames(3);
        for (var i = 0; i < 20; i++)
        {
            var before = victim.Transform.Position.Y;
            Frames(seconds: 0.1 / 60);
            Assert.True(victim.Transform.Position.Y > before);
        }
    }

    [Fact]
    public void Who_is_thrown_over_the_rim_drowns()
    {
        var band = Raid(SpotAt(3, 0), 2);
        var (victim, deaths) = (band.agents[0], 0);
        victim.dead.onEnter += () => deaths++;    // coins, the numbers of a battle and a hero's last moment hang on it
        Assert.True(victim.ragdoller!.Launch(new(8, 2, 0)));
        Assert.False(victim.grounded.isActive || victim.ragdoller.TryFall(5));
        for (var i = 0; i < 300 && victim.IsAlive(); i++) Frames();
        Assert.True(victim.IsDestroyed && band.activeAgents.Count == 1);
        Assert.Equal((1, null), (deaths, corpses.GetBelow<CorpseObject>()?.corpseMesh));
    }

    [Fact]
    public void Who_is_thrown_again_in_the_air_needs_no_other_ball_and_without_one_nobody_flies()
    {
        (PrefabManager.Instance.ragdoll!.initialPoolSize, PrefabManager.Instance.ragdoll.canGrow) = (1, false);
        var band = Raid(SpotAt(0, 0), 2);
        Ragdoller first = band.agents[0].ragdoller!, second = band.agents[1].ragdoller!;
        Assert.True(first.Launch(Vector3.UnitY) && first.Launch(Vector3.UnitY));
        Assert.False(second.Launch(Vector3.UnitY));
        Assert.True(band.agents[1].grounded.isActive);
    }

    /// <param name="height">Height above the ground of what he falls on.</param>
    [Theory]
    [InlineData(0, true)]
    [InlineData(0.5f, false)]
    public void The_dead_lie_where_they_come_down_and_not_far_below(float height, bool leavesCorpse)
    {
        Box(new(0, height, 0), GameLayers.modules);
        var victim = Raid(SpotAt(0, 0), 1).agents[0];
        victim.ragdoller!.Launch(new(0, 12, 0));
        Frames(8);
        victim.dead.Activate();
        for (var i = 0; i < 300 && victim.IsAlive(); i++) Frames();
        Assert.True(victim.IsDestroyed);
        Assert.Equal(leavesCorpse, corpses.GetBelow<CorpseObject>()!.corpseMesh is not null);
    }

    /// <param name="top">Middle of the box's upper side.</param>
    void Box(Vector3 top, GameLayers.Layer layer)
    {
        var box = new SceneObject("Box", layer.number) { new BoxCollider { Size = new(4, 1, 4) } };
        box.Transform.Position = top - Vector3.UnitY / 2;
        scene.Add(box);
    }

    [Fact]
    public void Who_is_thrown_aboard_a_ship_does_not_get_up_there_but_lies_on_its_deck()
    {
        var (deck, own) = (Ground(["####", "####", "####", "####"]), new CorpseManager());
        deck.Object.Add(own);
        deck.Transform.SetPose(new(5, 0.3f, 2), Maths.Euler(0, 90, 0));    // its middle is at 7, 0
        Box(new(7, 0.3f, 0), GameLayers.longshipModules);
        var agent = Raid(SpotAt(3, 0), 1).agents[0];
        var jump = agent.GetOrAddComponent<JumpComponent>();
        ((IAgentSetup)jump).Setup(agent);
        jump.Jump(On(deck, 2, 2), new HeightBasedProjectileSolver());
        Until(() => agent.grounded.isActive);
        Assert.Equal(new(7, 0.3f, 0), agent.Transform.Position, new Near(1e-3f));

        Assert.True(agent.ragdoller!.Launch(new(0, 6, 0)));
        Until(() => agent.IsDestroyed);
        var slot = own.GetBelow<CorpseObject>()!.corpseMesh!.mesh.Vertices[..25].ToArray();
        Assert.All(slot, static vertex => Assert.Equal(new(2, 0, 2), vertex.Position, new Near(0.6f)));

        static void Until(Func<bool> condition)
        {
            for (var i = 0; !condition(); i++)
            {
                Assert.True(i < 300);
                Frames();
            }
        }
    }

    [Fact]
    public void A_stain_colours_what_faces_it_and_leaves_the_template_alone()
    {
        var shape = new Mesh();
        foreach (var x in (float[])[0, 0.25f, 0.5f, 2]) shape.Add(new(new(x, 0, 0), Vector3.UnitY, default) { Colour = Colour.Black });
        var deck = new MeshRenderer(shape, new Material(Shader.Named("plain")));
        var painter = new MeshPainter { meshFilter = deck };
        scene.Add(new SceneObject("Deck") { deck, painter });
        painter.Paint(Vector3.Zero);
        Assert.Equal([1f, 0.5f, 0, 0], deck.Mesh!.Vertices.ToArray().Select(static v => MathF.Round(((Colour)v.Colour).R, 1)));
        Assert.Equal(0, ((Colour)shape.Vertices[0].Colour).R);
    }

    [Fact]
    public void The_ground_keeps_the_latest_marks_until_it_is_cleaned()
    {
        var pool = new SpriteStamperPool();
        scene.Add(new SceneObject("Pool") { pool });
        pool.OnAwake(null!);
        var root = new SpriteStamperRoot { capacity = 2 };
        ground.Object.Add(root);
        var burst = FightEffects.fireBursts[0];
        var scorch = burst.GetBelow<SpriteStamp>(inactive: true)!;
        foreach (var x in (float[])[-2, 1, 2]) scorch.Stamp(At(x, 0), 1);
        Assert.Equal([1, 2], Marks());
        root.Release();
        root.Release();
        Assert.Null(root.GetBelow<SpriteStamper>());

        var played = burst.PlayAt(At(3, 0), Quaternion.Identity, Vector3.One);
        Assert.Equal([0, 3], Marks());    // what lay there before is gone
        Assert.Same(played, burst.PlayAt(new Vector3(-3, 0, 0)));
        Assert.Equal(-3, played.Transform.Position.X);
        Assert.Equal([0, 3], Marks());    // a burst in the air leaves none

        IEnumerable<int> Marks() => root.GetBelow<SpriteStamper>()!.Get<MeshRenderer>()!.Mesh!.Vertices.ToArray().Chunk(4)
            .Select(static corners => (int)MathF.Round(corners.Average(static corner => corner.Position.X))).Order();
    }
}
