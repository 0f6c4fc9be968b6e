using Tests.Islands;
using Varnhold.Skerrywar;

namespace Tests.Battle;

/// <summary>Sends three squads all over a whole island.</summary>
public sealed class CommandTests : WorldTest
{
    const int orders = 25;

    /// <summary>Seconds that a squad may take for a way: at a quick walk, with some time to form up.</summary>
    static float TimeFor(float way) => way / 2 + 2;

    readonly AgentUpdater updater = new();
    Island island = null!;

    void Open(int seed)
    {
        Chance.Main.Seed(seed);
        island = WholeIsland.Build(scene, seed);
        island.levelNode.Object.Add(new IslandProxy { island = island });
        SceneObject islands = new("Islands"), map = new("Map");
        var generator = new IslandGenerator { islandContainer = islands.Transform };
        var manager = new CampaignManager { islandGenerator = generator, campaignContainer = map.Transform };
        scene.Add(new SceneObject("Campaigns") { manager, generator, islands, map });
        WholeIsland.Run(manager.BuildCampaign(island.levelNode.campaign!));
        WholeIsland.Run(island.Enter());
        WholeIsland.Run(island.Play());
        scene.Add(new SceneObject("Updater") { new LevelPauser(), updater });
        updater.BeginThread();
    }

    [Theory]
    [InlineData(1)]
    [InlineData(8)]
    [InlineData(11)]
    public void Everybody_finds_his_place_in_time_and_then_stands_still(int seed)
    {
        Open(seed);
        var chance = new Chance(seed);
        var spots = island.navSpotter.spots;
        EnglishSquad[] squads = [.. new[] { 5, 15, 25 }.Select(i => BattlefieldTest.Recruit(island.playerFaction, spots[i]))];
        int late = 0, lost = 0, restless = 0;
        for (var order = 0; order < orders; order++)
        {
            var starts = squads.Select(static squad => squad.GetNavPos()).ToArray();
            if (order % 2 == 0)
            {
                foreach (var squad in squads) SquadOrders.MoveOrDisplace(squad, spots[chance.Int(spots.Count)], drawRoute: false);
            }
            // The squads meet on their way
            else SquadOrders.MoveOrDisplace(squads[0],
                Exchange(squads[1].navSpotController, squads[0].navSpotController.NavSpot!), drawRoute: false);
            var longest = squads.Zip(starts).Max(static pair => pair.First.navSpotController.NavSpot!.GetDistanceFrom(pair.Second));
            Frames((int)(60 * TimeFor(longest)));
            late += Agent.allAgents.Count(static agent => !IsInPlace(agent));
            for (var i = 0; i < 300 && !Agent.allAgents.TrueForAll(IsInPlace); i++) Frames();
            lost += Agent.allAgents.Count(static agent => !IsInPlace(agent));

            var before = Agent.allAgents.ConvertAll(static agent => agent.Transform.Position);
            Frames(30);
            for (var i = 0; i < before.Count; i++)
                if (Vector3.Distance(before[i], Agent.allAgents[i].Transform.Position) > 0.05f) restless++;
            Assert.All(Agent.allAgents,
                static agent =>
                    Assert.True(agent.navPos.triangle!.ContainsPoint(Maths.Lerp(agent.navPos.xz,
                        agent.navPos.triangle.centre.ToGround2D(), 0.01f))));
        }
        var all = orders * Agent.allAgents.Count;
        Assert.True(late <= all / 100 && lost <= 1 && restless <= all / 100,
            $"Of {all}, {late} were late, {lost} got lost, {restless} found no rest");
    }

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void Squads_go_around_houses(int seed)
    {
        Open(seed);
        var squad = BattlefieldTest.Recruit(island.playerFaction, island.navSpotter.spots[0]);
        var breastHeight = new Vector3(0, 0.3f, 0);
        var (inside, all, lost) = (0, 0, 0);
        foreach (var house in island.village.houses)
        {
            var walls = house.worldBounds.Grown(-0.1f);    // a crowd may press somebody a little into them
            foreach (var way in (Vector3[])[new(0.5f, 0, 0.5f), new(-0.5f, 0, -0.5f), new(0.5f, 0, -0.5f), new(-0.5f, 0, 0.5f)])
            {
                var spot = island.navSpotter.NearestSpot(house.navPos.position + way, includeOccupied: true)!;
                SquadOrders.MoveOrDisplace(squad, spot, drawRoute: false);
                for (var i = 0; i < 900 && (i < 10 || !squad.agents.TrueForAll(IsInPlace)); i++)
                {
                    Frames();
                    all += squad.agents.Count;
                    inside += squad.agents.Count(soldier => walls.Contains(soldier.worldPosition + breastHeight));
                }
                lost += squad.agents.Count(static soldier => !IsInPlace(soldier));
            }
        }
        Assert.True(inside <= all / 100 && lost <= 1, $"Of {all} steps, {inside} were inside a house; {lost} got lost");
    }

    /// <returns>The spot on which the squad stood before.</returns>
    static NavSpot Exchange(NavSpotController squad, NavSpot spot)
    {
        var before = squad.NavSpot!;
        squad.MoveTo(spot, drawRoute: false);
        return before;
    }

    static bool IsInPlace(Agent agent) =>
        Vector3.Distance(agent.navPos.position, agent.Get<EnglishFormationAgent>()!.slot.navPos.position) < 0.1f;
}
