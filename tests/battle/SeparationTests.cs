using Varnhold.Skerrywar;

namespace Tests.Battle;

/// <summary>How soldiers push each other apart, worked out on another thread.</summary>
public sealed class SeparationTests : BattlefieldTest
{
    readonly PhysicsFrame frame = new();

    public SeparationTests() => updater.EndThread();

    /// <summary>Works out the pushes of all squads in play, as they stand now.</summary>
    void Solve()
    {
        Frames();    // the squads measure their bounds
        frame.Prepare();
        frame.SolveSeparation();
    }

    Vector3 PushOn(Agent agent) => frame.agents.Single(seen => seen.agent == agent).push;

    static void Put(Agent agent, NavPos at) => (agent.navPos, agent.worldPosition) = (at, at.worldPosition);

    [Fact]
    public void The_lighter_one_gives_way()
    {
        var agents = Raid(SpotAt(0, 0), 2).agents;
        Put(agents[0], At(0, 0));
        Put(agents[1], At(0.12f, 0));   // half of the distance that they need
        Solve();
        Assert.Equal((-3, 3), (PushOn(agents[0]).X, PushOn(agents[1]).X), new NearPair());
        agents[0].friendlyYield = 0.5f;
        Solve();
        Assert.Equal((-2, 4), (PushOn(agents[0]).X, PushOn(agents[1]).X), new NearPair());
        Put(agents[1], agents[0].navPos);
        Solve();
        Assert.Equal((-0.08f, 0.16f), (PushOn(agents[0]).X, PushOn(agents[1]).X), new NearPair());
        Put(agents[1], On(Ground(["#"]), 0.1f, 0.1f));
        Solve();
        Assert.Equal(Vector3.Zero, PushOn(agents[0]));
    }

    sealed class NearPair : IEqualityComparer<(float, float)>
    {
        public bool Equals((float, float) a, (float, float) b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 1e-3f;

        public int GetHashCode((float, float) pair) => 0;
    }

    [Fact]
    public void How_soft_one_is_depends_on_whose_side_pushes()
    {
        var (raider, soldier) = (Raid(SpotAt(0, 0), 1).agents[0], Recruit(SpotAt(0, 0), 1).agents[0]);
        soldier.SetScale(1);
        Put(raider, At(0, 0));
        Put(soldier, At(0.06f, 0));
        (raider.friendlyYield, raider.enemyYield) = (0.1f, 1);
        Solve();
        Assert.Equal((-5.0625f, 5.0625f), (PushOn(raider).X, PushOn(soldier).X), new NearPair());
    }

    [Fact]
    public void The_dead_and_those_in_the_air_are_not_in_the_way()
    {
        var agents = Raid(SpotAt(0, 0), 3).agents;
        agents[0].dead.Activate();
        agents[1].grounded.Deactivate();
        Solve();
        Assert.Equal(agents[2], Assert.Single(frame.agents).agent);
    }

    [Fact]
    public void A_crowd_spreads_until_all_have_room()
    {
        var band = Raid(SpotAt(0, 0), 30);
        updater.BeginThread();
        Frames(300);
        foreach (var agent in band.agents)
            foreach (var other in band.agents)
                if (agent != other) Assert.True(Vector3.Distance(agent.worldPosition, other.worldPosition) > 0.15f);
    }

    [Fact]
    public void A_crowd_without_room_comes_to_rest()
    {
        var narrow = Ground(["##", "##"]);
        var band = Squads.Raiders().CreateSquad(At(0, 0), vikings);
        for (var i = 0; i < 170; i++)
            band.CreateAgent(Peaceful(), On(narrow, Chance.Main.Float(0, 2), Chance.Main.Float(0, 2))).SpawnAgent();
        updater.BeginThread();
        Frames(600);
        var places = band.agents.ConvertAll(static agent => agent.worldPosition);
        Frames();
        Assert.All(band.agents.Zip(places), static pair => Assert.Equal(pair.Second, pair.First.worldPosition, new Near(0.01f)));
    }

    [Fact]
    public void A_battle_can_end_and_begin_at_any_moment()
    {
        var band = Raid(SpotAt(0, 0), 200);
        var breaker = scene.Add(new SceneObject("Breaker")).Add<Breaker>();
        breaker.updater = updater;
        updater.BeginThread();
        Frames(100);
        breaker.Destroy();
        updater.BeginThread();
        foreach (var agent in band.agents) agent.push = new(float.NaN);
        Frames(2);
        Assert.All(band.agents,
            static agent => Assert.True(float.IsFinite(agent.push.X) && float.IsFinite(agent.worldPosition.LengthSquared())));
    }

    /// <summary>Ends the updater's thread now and then while it works.</summary>
    sealed class Breaker : Component
    {
        public AgentUpdater updater = null!;
        int turn;

        protected override void OnLateUpdate()
        {
            if (++turn % 3 == 0) updater.EndThread();
            if (turn % 2 == 0) updater.EndThread();
            if (turn % 5 != 0) updater.BeginThread();
        }
    }

    [Fact]
    public void Nobody_moves_while_the_game_is_paused()
    {
        var band = Raid(SpotAt(0, 0), 10);
        updater.BeginThread();
        Frames(3);
        var places = band.agents.ConvertAll(static agent => agent.worldPosition);
        LevelPauser.Instance.SetPaused(true);
        Frames(10);
        Assert.Equal(places, band.agents.ConvertAll(static agent => agent.worldPosition));
        LevelPauser.Instance.SetPaused(false);
        Frames(1);
        Assert.NotEqual(places, band.agents.ConvertAll(static agent => agent.worldPosition));
    }
}
