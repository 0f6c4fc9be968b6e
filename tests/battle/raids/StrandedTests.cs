using Varnhold.Skerrywar;

namespace Tests.Battle.Raids;

/// <summary>No raider is left where nobody can reach him, which would keep the battle from ending.</summary>
public sealed class StrandedTests
{
    [Fact]
    public void Nobody_is_left_on_the_deck_when_a_fire_pot_bursts_beside_a_ship()
    {
        using var play = Play.OnIsland(level: 0, hasRaiders: true);
        var island = IslandGameplayManager.Instance.currentIsland.Target!;
        var raiders = island.enemyFaction.agents;
        play.Until(() => raiders.Exists(static raider => raider.Get<Pirate>()!.longship is { Progress: >= 1 }), seconds: 60);
        foreach (var archer in island.playerFaction.agents.Where(static agent => agent.brain is Archery).ToArray()) archer.LeaveSquad();
        var hero = island.playerFaction.squads.OfType<EnglishSquad>().First(static squad => squad.hasActiveAgents).HeroAgent!;
        var ship = raiders.Select(static raider => raider.Get<Pirate>()!.longship).First(static ship => ship is { Progress: >= 1 })!;
        AreaBlast.ExplodeAtNavPos(ship.GetLanding()!.spot, Vector3.UnitY, Blasts.firePot[0], hero.Object, hero);
        play.Seconds(8);
        Assert.DoesNotContain(raiders, static raider =>
            raider.grounded.isActive && !raider.navPos.hasIsland && raider.Get<Pirate>()!.longship is null);
    }
}
