using Tests.Islands;
using Varnhold.Skerrywar;

namespace Tests.Battle;

/// <summary>Squads on whole islands, sent from everywhere to everywhere.</summary>
public sealed class CommandTests : WorldTest
{
    readonly AgentUpdater updater = new();
    Island island = null!;

    void Open(int seed)
    {
        island = WholeIsland.Build(scene, seed);
        var campaign = island.levelNode.campaign!;
        island.levelNode.Object.Add(new IslandProxy { island = island });
        SceneObject islands = new("Islands"), map = new("Map");
        var generator = new IslandGenerator { islandContainer = islands.Transform };
        var manager = new CampaignManager { islandGenerator = generator, campaignContainer = map.Transform };
        scene.Add(new SceneObject("Campaigns") { manager, generator, islands, map });
        WholeIsland.Run(manager.BuildCampaign(campaign));
        WholeIsland.Run(island.Enter());
        WholeIsland.Run(island.Play());
        scene.Add(new SceneObject("Updater") { new LevelPauser(), updater });
        updater.BeginThread();
    }

    EnglishSquad Recruit(NavSpot spot, int size = 9)
    {
        var template = Squads.English();
        template.baseSize = size;
        var squad = (EnglishSquad)template.CreateSquad(spot.navPos, island.playerFaction);
        squad.hero = Squads.Hero(1, Colour.White, Colour.Black);
        squad.SpawnHero(spot.navPos);
        for (var steps = squad.SpawnSoldiers(spot); steps.MoveNext();) { }
        foreach (var agent in squad.agents) agent.SpawnAgent();
        squad.RaiseSquadSpawnComplete();
        return squad;
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(8)]
    [InlineData(11)]
    [InlineData(12)]
    public void Measure(int seed)
    {
        Open(seed);
        var log = new System.Text.StringBuilder();
        var chance = new Chance(seed);
        var spots = island.navSpotter.spots;
        var squads = new List<EnglishSquad>();
        for (var i = 0; i < 3; i++) squads.Add(Recruit(spots[chance.Int(spots.Count)]));
        var band = Squads.Raiders().CreateSquad(spots[0].navPos, island.enemyFaction);
        band.SpawnAgents(Soldiers.Raider(), 5);
        foreach (var agent in band.agents) agent.SpawnAgent();
        Frames(120);
        log.AppendLine($"spots {spots.Count}, squads at {string.Join(' ', squads.Select(s => s.navSpotController.NavSpot!.index))}");
        var walkTimes = new List<float>();
        for (var order = 0; order < 120; order++)
        {
            var starts = squads.Select(s => s.GetNavPos()).ToArray();
            foreach (var squad in squads) SquadOrders.MoveOrDisplace(squad, spots[chance.Int(spots.Count)], drawRoute: false);
            var ways = squads.Select((s, k) => s.navSpotController.NavSpot!.GetDistanceFrom(starts[k])).ToArray();
            var times = new float[3];
            for (var frame = 0; frame < 60 * 14; frame++)
            {
                Frames();
                for (var k = 0; k < 3; k++) if (squads[k].agents.Any(a => Gap(a) > 0.15f)) times[k] = (frame + 1) / 60f;
                if (frame / 60f > times.Max() + 0.7f) break;
            }
            for (var k = 0; k < 3; k++)
            {
                var off = squads[k].agents.Where(a => Gap(a) > 0.1f).Select(a => $"{squads[k].agents.IndexOf(a)}:{Gap(a):0.00}/{a.orderDistance:0.00}").ToArray();
                foreach (var lost in squads[k].agents.Where(a => Gap(a) > 1)) log.Append(Debug1.Describe(lost, squads[k].navSpotController.NavSpot!));
                if (off.Length > 0)
                {
                    var at = squads[k].navSpotController.NavSpot!.navPos.position;
                    log.AppendLine("   " + string.Join(" ", squads[k].agents.Select((a, i) => $"[{i} at {a.navPos.position.X - at.X:0.00},{a.navPos.position.Z - at.Z:0.00} slot {a.Get<EnglishFormationAgent>()!.slot.navPos.position.X - at.X:0.00},{a.Get<EnglishFormationAgent>()!.slot.navPos.position.Z - at.Z:0.00} sees {a.navPos.TriCast(a.Get<EnglishFormationAgent>()!.slot.navPos)} dir {a.orderDirection.X:0.00},{a.orderDirection.Z:0.00} edge {a.navPos.edgeDistance:0.00}]")));
                }
                log.AppendLine($"{order} squad {k} to {squads[k].navSpotController.NavSpot!.index} way {ways[k]:0.0} time {times[k]:0.0} ratio {times[k] / (ways[k] / 2 + 0.5f):0.00} {string.Join(' ', off)}");
            }
        }
        File.WriteAllText($"/tmp/squads/measure-{seed}.txt", log.ToString());
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(8)]
    public void Slots(int seed)
    {
        Open(seed);
        var log = new System.Text.StringBuilder();
        var spots = island.navSpotter.spots;
        var squad = Recruit(spots[0]);
        Frames(30);
        foreach (var spot in spots)
        {
            squad.navSpotController.MoveTo(spot, false);
            Frames(60);
            var slots = squad.agents.Select(a => a.Get<EnglishFormationAgent>()!.slot.navPos).ToArray();
            Frames(60);
            var moved = squad.agents.Select((a, i) => Vector3.Distance(a.Get<EnglishFormationAgent>()!.slot.navPos.position, slots[i].position)).ToArray();
            slots = squad.agents.Select(a => a.Get<EnglishFormationAgent>()!.slot.navPos).ToArray();
            var unseen = slots.Count(x => !spot.navPos.TriCast(x));
            var nearest = 9f;
            for (var i = 0; i < 9; i++) for (var j = 0; j < i; j++) nearest = Math.Min(nearest, Vector3.Distance(slots[i].position, slots[j].position));
            log.AppendLine($"{spot.index} facing {spot.facing.X:0.0} {spot.facing.Z:0.0} edge {spot.navPos.edgeDistance:0.00} unseen {unseen} nearest {nearest:0.000} moved {moved.Count(x => x > 0.001f)} {string.Join(' ', slots.Select(x => $"({x.position.X - spot.navPos.position.X:0.00},{x.position.Z - spot.navPos.position.Z:0.00})"))}");
        }
        File.WriteAllText($"/tmp/squads/slots-{seed}.txt", log.ToString());
    }

    static float Gap(Agent agent) => Vector3.Distance(agent.navPos.position, agent.Get<EnglishFormationAgent>()!.slot.navPos.position);
}

static class Debugging
{
    public static int allIndex(this Squad squad) => Squad.allSquads.IndexOf(squad);
}
