using System.Diagnostics;
using Engine;
using Varnhold.Skerrywar;

namespace Bench.Fights;

/// <summary>
/// One frame of a hundred against a hundred, hand to hand: how long it takes, and what it leaves to the garbage collector.
/// </summary>
static class MeleeReport
{
    const int squadCount = 11, raiderCount = 100, warmUp = 9000, frames = 1200;

    public static void Write()
    {
        var (_, island) = FightsReport.Open();
        var places = Battleground.FindAll(island);
        var spots = places[0].Posts[0].distanceField;
        var posts = island.navSpotter.spots.OrderBy(spot => spots.GetDistance(spot.vertex)).Take(squadCount).ToArray();
        foreach (var post in posts) FightsReport.Enter(island, SoldierKind.swordsman, post);
        var raiders = Squads.Raiders().CreateSquad(places[0].Landing, island.enemyFaction);
        for (var i = 0; i < raiderCount; i++)
            raiders.CreateAgent(Templates.Raider(VikingType.Sword), posts[i % posts.Length].navPos).SpawnAgent();
        foreach (var agent in Agent.allAgents) agent.canDie = static () => false;

        for (var i = 0; i < warmUp; i++) GameLoop.Frame(1 / 60.0);
        var times = new double[frames];
        var bytes = GC.GetTotalAllocatedBytes(precise: true);
        var fighting = 0;
        for (var i = 0; i < frames; i++)
        {
            var start = Stopwatch.GetTimestamp();
            GameLoop.Frame(1 / 60.0);
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            foreach (var agent in Agent.allAgents)
                if (agent.brain is Swordsman { attackingState.isActive: true }) fighting++;
        }
        bytes = GC.GetTotalAllocatedBytes(precise: true) - bytes;
        Array.Sort(times);
        Console.WriteLine($"{Agent.allAgents.Count} in play, {fighting / frames} of them striking: median {times[frames / 2]:F2} ms, "
            + $"99 of 100 below {times[frames * 99 / 100]:F2} ms, longest {times[^1]:F2} ms, {bytes / (double)frames:F0} bytes a frame");
    }
}
