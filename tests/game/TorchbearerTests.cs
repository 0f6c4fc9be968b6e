using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>Houses are in danger even while their defenders stand in the raiders' way.</summary>
public sealed class TorchbearerTests(OpenedIsland island) : IClassFixture<OpenedIsland>
{
    static Island Island => IslandGameplayManager.Instance.currentIsland.Target!;

    [Fact]
    public void Some_raiders_run_past_the_fight_to_a_house()
    {
        const int raiders = 8;
        var guards = Island.playerFaction.squads[0];
        foreach (var soldier in Island.playerFaction.agents.Except(guards.agents).ToArray()) soldier.LeaveSquad();
        var (post, landing) = PostBeforeHouses();
        foreach (var soldier in guards.agents) soldier.SetNavPos(post.navPos + Aside());
        ((EnglishSquad)guards).navSpotController.MoveTo(post, drawRoute: false);

        var band = Squads.Raiders().CreateSquad(landing.navPos, Island.enemyFaction);
        for (var i = 0; i < raiders; i++) band.CreateAgent(Raiders.Recruit(VikingType.Sword), landing.navPos + Aside()).SpawnAgent();
        foreach (var raider in band.agents) raider.brain.ChooseOrder(anew: true);    // as if he had just come ashore
        foreach (var agent in guards.agents.Concat(band.agents)) agent.canDie = static () => false;    // the fight goes on and on
        var runners = new HashSet<Arsonist>();
        island.play.Until(() =>
        {
            runners.UnionWith(band.agents.Select(static raider => raider.Get<Arsonist>()!).Where(static one => one.runningState.isActive));
            return runners.Any(static runner => runner.throwingState.isActive);
        }, seconds: 60);
        Assert.InRange(runners.Count, 1, raiders / 2);    // the others fight

        static Vector3 Aside() => Chance.Main.InUnitSphere().Flatten() * 0.4f;
    }

    [Fact]
    public void Whoever_does_not_get_past_the_defenders_gives_up_running()
    {
        foreach (var raider in Island.enemyFaction.agents.ToArray()) raider.Despawn();
        var landing = PostBeforeHouses().Landing.navPos;
        var runner = Squads.Raiders().CreateSquad(landing, Island.enemyFaction).CreateAgent(Raiders.Recruit(VikingType.Sword), landing);
        runner.SpawnAgent();
        runner.brain.ChooseOrder(anew: true);
        runner.canDie = static () => false;
        var arsonist = runner.Get<Arsonist>()!;
        arsonist.isTorchbearer = true;
        island.play.Until(() =>
        {
            runner.SetNavPos(landing);    // as if they pushed him back
            return !arsonist.isTorchbearer;
        }, seconds: 20);
        runner.Despawn();
    }

    /// <summary>Otherwise the fire would never die down, and other raiders would wait for his turn.</summary>
    [Fact]
    public void Whoever_is_lured_away_from_a_house_no_longer_burns_it()
    {
        foreach (var raider in Island.enemyFaction.agents.ToArray()) raider.Despawn();
        var defenders = Island.playerFaction.agents;
        var house = Island.village.houses.Where(static house => house.IsStanding)
            .MaxBy(house => defenders.Min(soldier => house.distanceField.SampleDistance(soldier.navPos)))!;
        var brute = Squads.Raiders().CreateSquad(house.navPos, Island.enemyFaction)
            .CreateAgent(Raiders.Recruit(VikingType.Tank), house.navPos);
        brute.SpawnAgent();
        brute.brain.ChooseOrder(anew: true);
        island.play.Until(() => house.arsonists.Count > 0, seconds: 60);
        var bait = defenders[^1];
        bait.canDie = brute.canDie = static () => false;
        island.play.Until(() =>
        {
            bait.SetNavPos(brute.navPos);    // he would run home
            return house.arsonists.Count == 0;
        }, seconds: 10);
        brute.Despawn();
    }

    /// <summary>A spot for the guards and one from which raiders have to pass them on their way to each house.</summary>
    static (NavSpot Post, NavSpot Landing) PostBeforeHouses()
    {
        var spots = Island.navSpotter.spots;
        return (from landing in spots
                from post in spots
                let apart = post.distanceField.GetDistance(landing.vertex)
                where apart is > 0.4f and < 1.1f && Nearest(post) > 2.2f
                orderby Nearest(post) - Nearest(landing)
                select (post, landing)).First();

        static float Nearest(NavSpot spot) => Island.village.houses.Min(house => house.distanceField.GetDistance(spot.vertex));
    }
}
