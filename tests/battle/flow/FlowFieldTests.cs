using Tests.Islands;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.TriFlow;

namespace Tests.Battle;

public sealed class FlowFieldTests : NavMeshTest
{
    readonly NavigationMesh mesh;
    readonly TriFlowBuilder builder;
    readonly SceneObject people = new("People");

    public FlowFieldTests()
    {
        mesh = Ground(["########", "########", "###  ###", "########"]);
        builder = new(mesh);
        scene.Add(people);
    }

    sealed class Fighter : Brain;

    Data Somebody(float x, float z, bool dangerous = false, float amount = 1, float distance = 0)
    {
        var brain = new Fighter();
        people.Add(new SceneObject("Somebody") { new Agent(), brain });
        return new(brain, On(mesh, x, z), dangerous, hittable: true, distance, amount);
    }

    void Passes(int count, params Data[] sources)
    {
        builder.SetSources([.. sources.Select(source => new TriFlowSource(source))]);
        for (var i = 0; i < count; i++) builder.Build();
    }

    [Fact]
    public void It_spreads_by_one_edge_a_pass_and_then_follows()
    {
        var source = Somebody(0.5f, 0.4f);
        Passes(1, source);
        var near = mesh.NearestVertex(Vector3.Zero)!;
        var far = mesh.NearestVertex(new(8, 0, 0))!;
        Assert.Equal(Vector3.Distance(source.navPos.position, near.position), builder.field.GetDistance(near), 1e-5);
        Assert.Equal(TriFlowField.MaxDistance, builder.field.GetDistance(far));
        Passes(5, source);
        Assert.Equal(TriFlowField.MaxDistance, builder.field.GetDistance(far));
        Passes(20, source);
        Assert.Equal(7 + MathF.Sqrt(0.5f * 0.5f + 0.4f * 0.4f), builder.field.GetDistance(far), 1e-4);
        Assert.Equal(source.entity, builder.field.GetData(far).entity);
        Assert.All(mesh.vertices, vertex => Assert.InRange(builder.field.GetDirection(vertex).Length(), 0, 1.0001f));

        var other = Somebody(7.6f, 0.4f);
        Passes(20, source, other);
        Assert.Equal(other.entity, builder.field.GetData(far).entity);
        Assert.Equal(source.entity, builder.field.GetData(near).entity);
        Passes(1);
        Assert.All(mesh.vertices, vertex => Assert.Equal((TriFlowField.MaxDistance, null),
            (builder.field.GetDistance(vertex), builder.field.GetData(vertex).entity)));
    }

    [Fact]
    public void Who_asks_learns_how_far_which_way_and_whom()
    {
        var source = Somebody(7.5f, 0.4f);
        Passes(30, source);
        float distance = 0;
        Vector3 dir = default;
        builder.field.Sample(On(mesh, 5.5f, 0.5f), ref distance, ref dir, out var agent);
        Assert.Equal(((Fighter)source.entity!).GetAgent(), agent);
        Assert.InRange(distance, 1.9f, 2.8f);
        Assert.True(dir.X > 0.3f);

        // Beside each other, the way is straight.
        var data = source;
        var beside = On(mesh, 7.3f, 0.2f);
        builder.field.Sample(beside, ref distance, ref dir, ref data);
        Assert.Equal(Vector3.Distance(beside.position, source.navPos.position), distance, 1e-5);
        Assert.True(Vector3.Dot(dir.Normalised(), (source.navPos.position - beside.position).Normalised()) > 0.9f);
        Assert.Equal(distance, builder.field.GetDistance(beside), 1e-5);
    }

    [Fact]
    public void Somebody_on_a_corner_of_the_ground_can_be_reached()
    {
        Passes(30, Somebody(6, 1));
        foreach (var (x, z) in new[] { (5.8f, 1.1f), (6.1f, 1.2f), (6.2f, 0.9f), (5.9f, 0.7f) })
        {
            var place = On(mesh, x, z);
            Assert.True(Vector3.Dot(builder.field.GetDirection(place), (new Vector3(6, 0, 1) - place.position).Normalised()) > 0.1f,
                $"{x}, {z}");
        }
    }

    [Fact]
    public void Ground_is_held_by_those_who_stand_there()
    {
        var source = Somebody(2, 2);
        var place = On(mesh, 2, 2);
        Passes(1, source);
        Assert.Equal(1, builder.field.GetAmount(place), 1e-5);
        Passes(2, source with { amount = 0 });
        Assert.Equal(0.96f * 0.96f, builder.field.GetAmount(place), 1e-4);
    }

    [Fact]
    public void Other_ground_is_out_of_reach()
    {
        Passes(30, Somebody(2, 2));
        foreach (var place in new[] { On(Ground(["##"]), 0.5f, 0.5f), NavPos.empty })
        {
            float distance = 3;
            var dir = Vector3.One;
            var data = Somebody(1, 1);
            builder.field.Sample(place, ref distance, ref dir, ref data);
            Assert.Equal((TriFlowField.MaxDistance, Vector3.Zero, null), (distance, dir, data.entity));
            Assert.Equal((TriFlowField.MaxDistance, Vector3.Zero, 0),
                (builder.field.GetDistance(place), builder.field.GetDirection(place), builder.field.GetAmount(place)));
        }
        Assert.Equal(Vector3.Zero, new TriFlowField(mesh).GetDirection(On(mesh, 1.5f, 1.5f)));
    }

    [Fact]
    public void A_record_knows_whether_its_person_is_still_there()
    {
        var data = Somebody(1, 1);
        Assert.Equal((true, false, true), (data.valid, data.entityDestroyed, data.agent is not null));
        data.brain!.Object.Destroy();
        Assert.Equal((false, true, null), (data.valid, data.entityDestroyed, data.agent));
        Assert.Equal((false, false), (Data.empty.valid, Data.empty.entityDestroyed));
    }

    [Fact]
    public void Asking_and_building_allocate_nothing()
    {
        var source = Somebody(7.5f, 0.4f);
        List<TriFlowSource> sources = [new(source), new(Somebody(1, 1))];
        var distances = new DistanceField(mesh, 3, "");
        var place = On(mesh, 3.5f, 0.5f);
        float distance = 0;
        Vector3 dir = default;
        Data data = default;
        Assert.Equal(0, Allocations.Of(() =>
        {
            for (var i = 0; i < 100; i++) Round();
        }));

        void Round()
        {
            builder.SetSources(sources);
            builder.Build();
            builder.field.Sample(place, ref distance, ref dir, ref data);
            distances.Sample(place, out var way, out _);
            place.Move(dir * 0.02f + way * 0.01f);
            _ = place.edgeVector + place.worldPosition;
        }
    }
}
