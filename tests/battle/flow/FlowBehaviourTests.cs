using Tests.Islands;
using Varnhold;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.TriFlow;

namespace Tests.Battle;

public sealed class FlowBehaviourTests : NavMeshTest
{
    readonly NavigationMesh mesh;
    readonly Island island;
    readonly TriFlowBehaviour flow = new();
    readonly Faction vikings = new();
    Data somebody;

    public FlowBehaviourTests()
    {
        mesh = Ground(["####", "####"]);
        somebody = new(null, On(mesh, 0.5f, 0.5f), dangerous: false, hittable: true, 0, 1);
        island = new() { navigationManager = new() { navigationMesh = mesh } };
        var level = new LevelNode { levelState = new() { width = 6, height = 1 } };
        scene.Add(new SceneObject("Campaign") { new Campaign { levels = [level] }, new SceneObject("Level") { level } });
        scene.Add(new SceneObject("Island") { island, new SceneObject("English") { new Faction { enemy = vikings, flow = flow }, flow } });
        Go(island.Process(level, new DominoSolver("No land", new(6, 1, 6), 0, 0, 0, 0, [], new())));
        island.Object.Active = true;
        Go(island.Enter());
        Go(island.Play());
        vikings.agents.Add(new());
    }

    static void Go(IEnumerator<GenInfo> steps)
    {
        while (steps.MoveNext()) { }
    }

    void Report(int frames, params Data[] reports)
    {
        for (var i = 0; i < frames; i++)
        {
            foreach (var report in reports) flow.AddPending(report);
            Frames();
        }
    }

    bool IsFollowing => flow.field!.GetDistance(On(mesh, 3.5f, 0.5f)) < 4;

    static bool IslandsWait => IslandGenerator.IsBuildingBlocked;

    [Fact]
    public void It_follows_as_long_as_both_sides_are_there()
    {
        Report(20, somebody);
        Assert.True(flow.active && IsFollowing && IslandsWait);
        Report(1);
        Assert.False(flow.active || IsFollowing || IslandsWait);
        Report(20, somebody);
        Assert.True(IsFollowing);
        vikings.agents.Clear();
        Report(1, somebody);
        Assert.False(flow.active || IsFollowing || IslandsWait);
    }

    [Fact]
    public void Who_stands_nowhere_or_elsewhere_is_passed_over()
    {
        Report(20, somebody with { navPos = NavPos.empty }, somebody with { navPos = On(Ground(["######", "######", "######"]), 5, 2) });
        Assert.False(flow.active);
    }

    [Fact]
    public void A_battle_can_end_at_any_moment_and_start_again()
    {
        for (var i = 0; i < 50; i++)
        {
            Report(1 + i % 3, somebody);
            Go(island.Wipe());
            Assert.False(flow.active || IsFollowing || IslandsWait);
            Report(1, somebody);
            Assert.False(flow.active);
            Go(island.Play());
        }
        Report(20, somebody);
        Assert.True(IsFollowing);
        mesh.Object.Destroy();
        island.Object.Destroy();
        Frames();
        Assert.False(IslandsWait);
    }

    [Fact]
    public void A_pass_that_fails_is_reported_once_and_the_next_one_goes_on()
    {
        // A triangle that has lost its corners
        var broken = somebody with { navPos = new(new NavTriangle(mesh)) };
        Report(20, somebody);
        var before = flow.field!.GetDistance(On(mesh, 3.5f, 0.5f));
        var errors = new List<string>();
        for (var i = 0; i < 1000 && errors.Count == 0; i++)   // a first exception takes its time
        {
            Report(1, somebody, broken);
            errors.AddRange(TakeExceptions());
        }
        Report(10, somebody, broken);
        errors.AddRange(TakeExceptions());
        Assert.Single(errors);
        Assert.Equal(before, flow.field.GetDistance(On(mesh, 3.5f, 0.5f)));
        Report(20, somebody);
        Assert.True(IsFollowing);
    }
}
