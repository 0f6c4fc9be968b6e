using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Upgrades;

namespace Tests.Battle;

public sealed class SquadTests : BattlefieldTest
{
    readonly List<string> events = [];

    string Take()
    {
        var taken = string.Join(' ', events);
        events.Clear();
        return taken;
    }

    bool IsInPlay(Squad squad) => squad.Object.Active && Squad.activeSquads.Contains(squad) && squad.faction.activeSquads.Contains(squad);

    [Fact]
    public void The_report_counts_the_raiders_it_killed_by_their_kind()
    {
        var squad = Recruit(SpotAt(0, 0), size: 2);
        foreach (var template in (Agent[])[Raiders.Recruit(), Raiders.Recruit(VikingType.Tank), Raiders.Recruit()])
            squad.RecordKill(template.Get<VikingAgent>()!);
        Assert.Equal([(1, 2), (4, 1)], squad.BuildBattleReport().Monster.Select(static kills => (kills.Type, kills.KillCount)));
    }

    [Fact]
    public void An_upgrade_can_make_it_one_of_another_kind()
    {
        var squad = Recruit(SpotAt(0, 0), size: 2);
        var other = Recruit(SpotAt(1, 0), size: 2).template;
        squad.upgradeManager.AddUpgrade(new SceneObject("Other kind") { new TemplateUpgrade { template = other } }, level: 0);
        Assert.Same(other, squad.template);
    }

    [Fact]
    public void Is_in_play_as_long_as_somebody_of_it_lives()
    {
        var squad = Squads.Raiders().CreateSquad(At(1, 1), vikings);
        squad.onAgentCreated += _ => events.Add("created");
        squad.onAgentSpawned += _ => events.Add("spawned");
        squad.onStatsChanged += () => events.Add("stats");
        squad.onWipedOut += () => events.Add("wiped");
        squad.onAgentRemoved += _ => events.Add("removed");
        squad.onEmptied += () => events.Add("emptied");
        squad.onDestroyed += () => events.Add("destroyed");
        squad.SpawnAgents(Raiders.Recruit(), 2);
        Assert.Equal("created created", Take());
        Assert.False(IsInPlay(squad));
        Assert.Contains(squad, vikings.squads);

        Agent first = squad.agents[0], second = squad.agents[1];
        first.SpawnAgent();
        second.SpawnAgent();
        Assert.Equal("spawned spawned", Take());
        Assert.True(IsInPlay(squad));
        Frames();
        Assert.True(squad.bounds.Contains(first.worldPosition) && squad.bounds.HalfSize.X >= 0.1f);

        squad.OnAgentDied(first);
        squad.OnAgentDied(first);
        Assert.Equal("stats", Take());
        squad.OnAgentDied(second);
        Assert.Equal("wiped", Take());
        Assert.False(IsInPlay(squad));
        first.Object.Destroy();
        Frames();
        Assert.Equal("removed", Take());
        second.Object.Destroy();
        Frames();
        Assert.Equal("emptied removed", Take());
        squad.Object.Destroy();
        Frames();
        Assert.Equal("destroyed", Take());
        Assert.DoesNotContain(squad, Squad.allSquads.Concat(vikings.squads));
    }

    [Fact]
    public void Soldiers_whose_hero_the_sea_has_taken_are_still_there_but_take_no_orders()
    {
        var squad = Recruit(SpotAt(0, 0), size: 3);
        var hero = squad.HeroAgent!;
        hero.dead.Activate();
        squad.OnAgentDied(hero);
        hero.Despawn();
        Frames(5);
        Assert.Equal((true, false, true), (IsInPlay(squad), squad.CanTakeOrders, squad.isWipedOut));
        Assert.Equal(2, AgentQueries.AgentsInRadius(SpotAt(0, 0).Transform.Position, 2, english).Count);
    }

    [Fact]
    public void Coordinators_come_when_asked_for_and_know_who_belongs_to_the_squad()
    {
        var squad = Recruit(SpotAt(0, 0), size: 4);
        var formation = squad.GetCoordinator<NavSpotFormationSquad>();
        Assert.Same(formation, squad.GetCoordinator<NavSpotFormationSquad>());
        Assert.Single(squad.AllBelow<NavSpotFormationSquad>());
        Assert.Equal(squad.agents, formation.tracked.Select(static soldier => soldier.GetAgent()));

        var late = squad.GetCoordinator<Watch>();
        Assert.Same(late, squad.GetCoordinator<Watch>());
        Assert.Equal((nameof(Watch), 4, squad), (late.Name, late.tracked.Count, late.playerSquad));
        squad.agents[2].Object.Destroy();
        Frames();
        Assert.Equal((3, 3, 1), (formation.tracked.Count, late.tracked.Count, late.lost));
        var count = 0;
        late.Broadcast(_ => count++);
        Assert.Equal(3, count);
        Assert.Null(Raid(SpotAt(2, 2)).GetCoordinator<Watch>().playerSquad);
    }

    [Fact]
    public void Things_of_a_squad_stand_where_it_begins()
    {
        var template = Squads.English();
        template.Object.Add(new SceneObject("Camp") { new Draggable() });
        var squad = Squads.Enter(template, Squads.Hero(1, Colour.White), SpotAt(2, -1), english).Last();
        Assert.InRange(Vector3.Distance(SpotAt(2, -1).Transform.Position, squad.GetBelow<Draggable>()!.Transform.Position), 0, 0.01f);
    }

    [Fact]
    public void Strong_heroes_make_strong_soldiers()
    {
        var hero = Squads.Hero(1, Colour.White);
        hero.hpMultiplier = 1.5f;
        AssertAll(1, 1);    // a squad that is strong in one thing only does not count
        hero.attackMultiplier = 1.2f;
        AssertAll(1.5f, 1.2f);

        void AssertAll(float health, float damage)
        {
            var squad = Squads.Enter(Squads.English(), hero, SpotAt(0, 0), english).Last();
            squad.Get<EnglishSquadDifficulty>()!.SquadSetup(squad);    // a second setup does not count twice
            squad.CreateAgent(squad.SoldierTemplate, At(0, 0)).SpawnAgent();
            Assert.Equal(10, squad.activeAgents.Count);
            Assert.All(squad.activeAgents,
                agent => Assert.Equal((health, health, damage), (agent.maxHealth, agent.health, agent.damageMultiplier)));
        }
    }

    /// <summary>Each squad has a spot of its own. One that finds none stays where it is.</summary>
    [Fact]
    public void Squads_claim_spots_as_long_as_there_are_any()
    {
        var spots = island.navSpotter.spots;
        var taken = new List<EnglishSquad> { Recruit(SpotAt(0, 0), size: 1), Recruit(SpotAt(0, 0), size: 1) };
        var (first, second) = (taken[0].navSpotController, taken[1].navSpotController);
        Assert.Equal(SpotAt(0, 0), first.NavSpot);
        Assert.InRange(Vector3.Distance(second.NavSpot!.Transform.Position, Vector3.Zero), 0.9f, 1.1f);
        Assert.False(first.MoveTo(first.NavSpot, drawRoute: false));

        while (spots.Exists(static spot => !spot.HasController())) taken.Add(Recruit(SpotAt(1, 1), size: 1));
        var lost = Recruit(SpotAt(0, 0), size: 3);
        Frames(5);
        Assert.Null(lost.navSpotController.NavSpot);
        Assert.All(lost.agents, agent => Assert.InRange(Vector3.Distance(agent.worldPosition, Vector3.Zero), 0, 0.6f));

        // A squad without a spot is sent to a taken one and gets it. The other one has nowhere to go, and stays without a spot.
        SquadOrders.MoveOrDisplace(lost, first.NavSpot!, drawRoute: true);
        Assert.Equal((SpotAt(0, 0), null), (lost.navSpotController.NavSpot, first.NavSpot));
        Frames(5);

        taken[1].Object.Destroy();
        Frames();
        Assert.Single(spots, static spot => !spot.HasController());
    }

    [Fact]
    public void Who_is_in_the_way_makes_room()
    {
        EnglishSquad gold = Recruit(SpotAt(0, 0), size: 1), blue = Recruit(SpotAt(1, 0), size: 1);
        SquadOrders.MoveOrDisplace(gold, SpotAt(1, 0), drawRoute: true);
        Assert.Equal((SpotAt(1, 0), SpotAt(0, 0)), Places());    // neighbours swap their spots

        SquadOrders.MoveOrDisplace(gold, SpotAt(3, 3), drawRoute: true);
        Assert.Equal((SpotAt(3, 3), SpotAt(0, 0)), Places());
        SquadOrders.MoveOrDisplace(gold, SpotAt(0, 0), drawRoute: true);
        Assert.Equal(SpotAt(0, 0), gold.navSpotController.NavSpot);
        Assert.InRange(Vector3.Distance(blue.navSpotController.NavSpot!.Transform.Position, Vector3.Zero), 0.9f, 1.5f);

        // A squad that has given up its spot can still be sent.
        gold.navSpotController.ReleaseSpot();
        SquadOrders.MoveOrDisplace(gold, blue.navSpotController.NavSpot, drawRoute: true);
        Assert.NotNull(blue.navSpotController.NavSpot);
        Assert.NotEqual(gold.navSpotController.NavSpot, blue.navSpotController.NavSpot);

        (NavSpot?, NavSpot?) Places() => (gold.navSpotController.NavSpot, blue.navSpotController.NavSpot);
    }

    [Fact]
    public void Who_makes_room_keeps_away_from_raiders()
    {
        EnglishSquad gold = Recruit(SpotAt(-3, 0), size: 1), blue = Recruit(SpotAt(0, 0), size: 1);
        Assert.Equal(SpotAt(-1, 0), Goal());
        foreach (var raider in Raid(SpotAt(-1, 0)).agents) raider.canDie = static () => false;
        Frames(30);
        Assert.NotEqual(SpotAt(-1, 0), Goal());

        NavSpot? Goal()
        {
            blue.navSpotController.MoveTo(SpotAt(0, 0), drawRoute: false);
            gold.navSpotController.MoveTo(SpotAt(-3, 0), drawRoute: false);
            SquadOrders.MoveOrDisplace(gold, SpotAt(0, 0), drawRoute: false);
            return blue.navSpotController.NavSpot;
        }
    }

    [Fact]
    public void A_squad_of_which_only_the_path_goes_elsewhere_gives_its_spot_up()
    {
        var squad = Recruit(SpotAt(0, 0), size: 3);
        var formation = squad.GetCoordinator<NavSpotFormationSquad>();
        Assert.True(formation.Enabled);
        squad.patherSquad.SetTarget(new Harbour(At(3, 0)), drawRoute: false);
        Assert.False(formation.Enabled || SpotAt(0, 0).HasController());
        Frames(180);
        Assert.All(squad.agents, agent => Assert.InRange(Vector3.Distance(agent.worldPosition, new(3, 0, 0)), 0, 0.5f));
        Assert.True(squad.navSpotController.MoveTo(null, drawRoute: false) || squad.navSpotController.NavSpot is null);
        squad.navSpotController.MoveTo(SpotAt(0, 0), drawRoute: false);
        squad.navSpotController.MoveTo(null, drawRoute: false);
        Assert.False(formation.Enabled);
        Frames(5);
    }

    sealed class Watch : SquadCoordinatorAgentTracker<Standard>
    {
        public int lost;

        public Watch() => addMissing = true;

        protected override void OnUntracked(Standard component) => lost++;
    }

    sealed class Harbour(NavPos place) : IPathTarget
    {
        readonly DistanceField field = new(place.mesh!, place.nearestVertex.index, "Harbour");

        public NavPos navPos => place;
        public Box endPointBounds => new(place.worldPosition, Vector3.One / 2);
        public Vector3 endPointPosition => navPos.worldPosition;
        public Mesh? endPointMesh => null;
        public float GetDistanceFrom(NavPos from) => field.SampleDistance(from);
        public void SampleDistanceDir(NavPos from, out Vector3 direction, out float distance) =>
            field.Sample(from, out direction, out distance);
    }
}
