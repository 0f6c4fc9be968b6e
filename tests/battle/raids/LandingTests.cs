using Varnhold.Skerrywar;
using Varnhold.Skerrywar.RaidGeneration;

namespace Tests.Battle.Raids;

/// <summary>Ships that come to a small flat island, with nothing between them and its shore.</summary>
public sealed class LandingTests : BattlefieldTest
{
    readonly Wave wave = new();
    readonly ShipGroup group = new();
    readonly Raid raid = new();
    readonly List<Landing> placed = [];

    public LandingTests()
    {
        island.fog = new();
        island.raid = raid;
        scene.Add(new SceneObject("Pools") { new PoolManager() });
        Remains.Provide();
        (PrefabManager.Instance.vikingSquad, PrefabManager.Instance.disembarkProjectileSolver) =
            (Squads.Raiders(), new() { projectilePeakHeight = 0.35f });
        island.Object.Add(new SceneObject("Raid") { raid, new SceneObject("Wave") { wave, new SceneObject("Group") { group } } });
        raid.SetIsland(island);
        wave.raid = raid;
        wave.AddShipGroup(group);
        updater.BeginThread();
    }

    /// <param name="harmless">Whether the raiders only go ashore and stand there.</param>
    Landing Ship(int raiders, float offset = 0, bool harmless = true, VikingType kind = VikingType.Sword)
    {
        var landing = new Landing { shipTemplate = Longships.all[0] };
        var load = new ShipLoad { count = raiders, enemyKind = new() { template = new(() => Template(harmless, kind)) } };
        _ = new SceneObject("Landing") { landing, new SceneObject("Load") { load } };
        _ = new SceneObject("Sword") { load.enemyKind };
        group.AddLanding(landing);
        landing.Init(island);
        landing.AddLoad(load);
        landing.launchOffset = offset;
        return landing;
    }

    static VikingAgent Template(bool harmless, VikingType kind)
    {
        var agent = harmless ? Peaceful() : Raiders.Recruit(kind);
        if (harmless) agent.Get<DisembarkAttack>()?.Destroy();
        return agent.Get<VikingAgent>()!;
    }

    bool TryPlace(Landing landing, float x, float z = 4) => landing.TryPlace(At(x, z), Vector3.UnitZ, 1, placed);

    void FramesUntil(Func<bool> condition, int most = 4000)
    {
        while (!condition())
        {
            Assert.True(most-- > 0);
            Frames();
        }
    }

    [Fact]
    public void Ships_keep_out_of_each_others_way_and_berth()
    {
        Landing first = Ship(1), beside = Ship(1), behind = Ship(1);
        Assert.True(TryPlace(first, 0));
        Assert.Equal(6, first.approach.length, 1e-3f);
        Assert.Equal(20, first.approach.inboundTime, 1e-2f);
        Assert.False(TryPlace(beside, 0.4f));
        Assert.False(beside.placed);
        Assert.True(TryPlace(beside, 0.9f));
        wave.startTime = 45;
        Assert.False(TryPlace(behind, 0));    // the first ship still lies there, or is on its way home
        wave.shipSpread = 30;
        foreach (var landing in group.landings) landing.launchOffset = 1;
        Assert.False(TryPlace(behind, 0));    // a wave starts with its first ship, however late that was to come
        wave.startTime = 75;
        Assert.True(TryPlace(behind, 0));
        behind.island = null;
        Assert.False(TryPlace(behind, 3));
        Assert.Equal(3, placed.Count);
    }

    [Fact]
    public void Crews_gather_in_the_middle_of_the_deck_while_they_are_at_sea()
    {
        var landing = Ship(5);
        Assert.True(TryPlace(landing, 0));
        landing.SpawnShip();
        var ship = landing.Launch();
        FramesUntil(() => ship.PassengersReady);
        Assert.InRange(Spread(), 0.2f, 1);
        FramesUntil(() => ship.Progress >= 0.9f);
        Assert.InRange(Spread(), 0.05f, 0.175f);    // shoulder to shoulder, but nobody inside another

        float Spread() => vikings.agents.Average(static raider => raider.navPos.position.GroundLength());
    }

    [Fact]
    public void An_empty_ship_makes_room_for_others_even_while_its_crew_fights_on()
    {
        var landing = Ship(2, harmless: false);
        Assert.True(TryPlace(landing, 0));
        landing.SpawnShip();
        var ship = landing.Launch();
        FramesUntil(() => ship.landed);
        var leaves = 0.0;
        ship.onDepartStarted += () => leaves = Time.Now;
        var lands = Time.Now;
        FramesUntil(() => leaves > 0);
        Assert.Equal(2, vikings.agents.Count);
        Assert.Equal(Homecoming.longestStay, leaves - lands, 0.1);
    }

    /// <summary>Otherwise a raider would be left on the deck, where nobody can reach him, and the battle would never end.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_is_thrown_up_on_deck_falls_or_goes_ashore(bool hasLanded)
    {
        var landing = Ship(3, harmless: false);
        Assert.True(TryPlace(landing, 0));
        landing.SpawnShip();
        var ship = landing.Launch();
        FramesUntil(() => hasLanded ? ship.Progress >= 1 : ship.PassengersReady);
        foreach (var raider in vikings.agents) Assert.True(raider.ragdoller!.Launch(4 * Vector3.UnitY));
        FramesUntil(() => ship.landed && !ship.HasPassengers);
        FramesUntil(() => vikings.agents.TrueForAll(static raider => raider.navPos.hasIsland), most: 600);
    }

    [Theory]
    [InlineData(VikingType.Archer)]
    [InlineData(VikingType.TankArcher)]
    public void Not_even_a_bowman_stays_aboard_for_ever(VikingType kind)
    {
        var landing = Ship(1, harmless: false, kind: kind);
        Assert.True(TryPlace(landing, 0));
        landing.SpawnShip();
        var ship = landing.Launch();
        var guard = Recruit(SpotAt(0, 3), size: 1).agents[0];
        guard.canDie = static () => false;
        FramesUntil(() => ship.landed);
        FramesUntil(() =>
        {
            if (guard.navPos.isValid) guard.SetNavPos(At(0, 3.3f));    // too near for him to like it
            return !ship.HasPassengers;
        }, most: (int)(60 * (Homecoming.longestSiege + 1)));
        Assert.True(vikings.agents[0].navPos.hasIsland);
    }

    [Fact]
    public void Shields_along_the_rail_stop_most_of_an_arrow()
    {
        var landing = Ship(1);
        Assert.True(TryPlace(landing, 0));
        landing.SpawnShip();
        var ship = landing.Launch();
        FramesUntil(() => ship.PassengersReady);
        var raider = vikings.agents[0];
        Assert.Equal(0.08f, Harm(), 1e-3f);
        FramesUntil(() => ship.landed);
        FramesUntil(() =>
        {
            raider.brain.TryActions();
            return !ship.HasPassengers;
        });
        Assert.Equal(1, Harm(), 1e-3f);

        float Harm()
        {
            var attack = new Attack(new(1, 0, 0, 0), 1, Vector3.UnitX, raider.worldPosition, new Arrow(), null, "Arrow", effect: null);
            raider.Get<Pirate>()!.ModifyAttack(ref attack);
            return attack.damage;
        }
    }

    [Fact]
    public void It_runs_ashore_throws_back_who_waits_there_lets_its_crew_off_and_goes_home()
    {
        var landing = Ship(4);
        Assert.True(TryPlace(landing, 0));
        landing.loads[0].coinShare = 7;
        landing.SpawnShip();
        Assert.False(landing.Object.ActiveInScene);
        var ship = landing.Launch();
        var guard = Recruit(SpotAt(0, 3), size: 3);
        var arriving = 0;
        ship.onArriving += () => arriving++;
        Assert.False(ship.PassengersReady);
        FramesUntil(() => ship.PassengersReady);
        Assert.Equal(4, vikings.agents.Count);
        Assert.Equal(7, vikings.agents.Sum(static raider => raider.Get<VikingAgent>()!.goldValue));
        Assert.All(vikings.agents, static raider => Assert.InRange(raider.Get<VikingAgent>()!.goldValue, 1, 2));

        island.raidsPaused = true;
        var progress = ship.Progress;
        Frames(210, 0.1);
        Assert.Equal(progress, ship.Progress);
        Assert.True(ship.GetBelow<Wake>(inactive: true)!.Object.Active, "It goes on without foam behind it");
        Assert.Equal(default, ship.deckCentre.velocity);    // archers aim where it will be
        island.raidsPaused = false;
        Frames();
        Assert.NotEqual(default, ship.deckCentre.velocity);

        FramesUntil(() =>
        {
            foreach (var soldier in guard.agents) soldier.SetNavPos(At(0, 3.6f));
            return ship.Progress >= 1;
        });
        Assert.Equal(1, arriving);
        Assert.False(ship.landed);
        FramesUntil(() => guard.agents.Exists(static soldier => soldier.knockback.Z < -1), 30);
        FramesUntil(() => ship.landed, 60);
        Assert.Equal(default, ship.deckCentre.velocity);
        FramesUntil(() =>
        {
            foreach (var raider in vikings.agents) raider.brain.TryActions();    // harmless raiders never do this by themselves
            return !ship.HasPassengers;
        });
        Assert.All(vikings.agents, static raider => Assert.True(raider.navPos.hasIsland));

        var isGone = false;
        ship.onDeparted += () => isGone = true;
        foreach (var raider in vikings.agents.ToArray()) raider.Despawn();
        FramesUntil(() => isGone);
        Assert.False(ship.Object.Active);
        landing.Reset();
        Assert.Null(landing.ship);
    }

    [Theory]
    [InlineData(0, 6)]
    [InlineData(1, 12)]
    [InlineData(2, 22)]
    public void A_full_ship_of_any_size_is_empty_soon(int size, int crew)
    {
        var landing = Ship(crew, harmless: false);
        landing.shipTemplate = Longships.all[size];
        Assert.True(TryPlace(landing, 0));
        Recruit(SpotAt(-3, -3), size: 1);    // raiders go after this squad only once they are ashore
        landing.SpawnShip();
        var ship = landing.Launch();
        FramesUntil(() => ship.landed);
        FramesUntil(() => !ship.HasPassengers, 600);
    }

    [Fact]
    public void A_wave_sends_its_ships_off_one_by_one_and_ends_once()
    {
        Landing late = Ship(1, offset: 1), early = Ship(1);
        Assert.True(TryPlace(early, 0) && TryPlace(late, 2));
        wave.GatherLandings();
        Assert.Equal([early, late], wave.landings);
        foreach (var landing in wave.landings) landing.SpawnShip();
        raid.StartRoutine(wave.Run());
        Assert.True(early.Object.Active);
        Assert.Equal(wave.shipSpread < 0.01f, late.Object.Active);
        FramesUntil(() => wave.allLanded);
        Assert.False(wave.hasEnded);
        FramesUntil(() => wave.hasEnded);
        Assert.InRange(late.ship!.TimeToLanding, 1.5f, 2);
        wave.Reset();
        Assert.False(wave.hasStarted || wave.hasEnded || wave.allLanded);
    }

    [Fact]
    public void Who_waits_too_close_is_leapt_upon()
    {
        const int crew = 3;
        var landing = Ship(crew, harmless: false);
        Assert.True(TryPlace(landing, 0));
        landing.SpawnShip();
        var ship = landing.Launch();
        var guard = Recruit(SpotAt(0, 3), size: 1).agents[0];
        guard.canDie = static () => false;
        var leapt = new HashSet<Agent>();
        FramesUntil(() =>
        {
            if (guard.navPos.isValid) guard.SetNavPos(At(0, 3.6f));
            leapt.UnionWith(vikings.agents.Where(static raider => raider.Get<JumpComponent>() is { jumpState.isActive: true }));
            return ship.landed && !ship.HasPassengers;
        });
        var runners = vikings.agents.Where(static raider => raider.Get<Arsonist>()!.isTorchbearer).ToList();
        Assert.Single(runners);
        Assert.Equal(vikings.agents.Except(runners).ToHashSet(), leapt);    // who carries a torch has other things in mind
    }

    [Fact]
    public void Axes_are_thrown_from_a_ship_that_is_about_to_land()
    {
        var landing = Ship(1, harmless: false, kind: VikingType.AxeThrower);
        Assert.True(TryPlace(landing, 0));
        landing.SpawnShip();
        var ship = landing.Launch();
        Recruit(SpotAt(0, 3), size: 1);
        FramesUntil(() => ship.PassengersReady);
        var throwing = vikings.agents[0].Get<AxeThrowing>()!;
        FramesUntil(() => throwing.preparingState.isActive);
        Assert.InRange(ship.TimeToLanding, 1, 1.6f);
        FramesUntil(() => throwing.throwingState.isActive, most: 120);
    }
}
