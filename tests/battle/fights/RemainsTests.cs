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
    public void Who_is_thrown_over_the_rim_drowns()
    {
        var band = Raid(SpotAt(3, 0), 2);
        var victim = band.agents[0];
        Assert.True(victim.ragdoller!.Launch(new(8, 2, 0)));
        Assert.False(victim.grounded.isActive || victim.ragdoller.TryFall(5));
        for (var i = 0; i < 300 && victim.IsAlive(); i++) Frames();
        Assert.True(victim.IsDestroyed && band.activeAgents.Count == 1);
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
