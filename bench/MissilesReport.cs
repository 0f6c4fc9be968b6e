using System.Diagnostics;
using System.Numerics;
using Engine;
using Varnhold.Skerrywar;

namespace Bench;

/// <summary>
/// A fight of a hundred against a hundred under a rain of arrows: how long a frame takes, what it leaves to the garbage
/// collector, and how many calls draw it.
/// </summary>
static class MissilesReport
{
    const int perSide = 100, squadSize = 9, missilesInTheAir = 60, warmUp = 1800, frames = 600;

    public static void Write()
    {
        var (_, island) = Fights.FightsReport.Open();
        var spots = island.navSpotter.spots;
        for (var i = 0; i < perSide / squadSize + 1; i++)
        {
            var size = Math.Min(squadSize, perSide - i * squadSize);
            if (size == 0) break;
            var template = Squads.English();
            template.baseSize = size;
            _ = Squads.Enter(template, Squads.Hero(1, Colour.White), spots[i * 3 % spots.Count], island.playerFaction).Last();
            var band = Squads.Raiders().CreateSquad(spots[(i * 3 + 1) % spots.Count].navPos, island.enemyFaction);
            band.SpawnAgents(Raiders.Recruit(), size);
            foreach (var agent in band.agents) agent.SpawnAgent();
        }
        foreach (var agent in Agent.allAgents) agent.canDie = static () => false;

        for (var i = 0; i < warmUp; i++) Frame();
        GC.Collect();
        var (times, bytes) = (new double[frames], new long[frames]);
        for (var i = 0; i < frames; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            times[i] = Frame();
            bytes[i] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Array.Sort(times);
        Array.Sort(bytes);
        Console.WriteLine($"{Agent.allAgents.Count} soldiers, {missilesInTheAir} arrows in the air");
        Console.WriteLine($"A frame: {times[frames / 2]:F2} ms, {times[^1]:F2} at most; {bytes[frames / 2]} bytes, "
            + $"{bytes.Average():F0} on average, none in {Array.LastIndexOf(bytes, 0) + 1} of {frames}");

        Screen.Open("Bench", 1280, 720, offscreen: true);
        for (var i = 0; i < 3; i++) Frame();
        Console.WriteLine($"The picture of it: {DrawStatistics.DrawCalls} draw calls, {DrawStatistics.Triangles} triangles");
        Screen.Close();
    }

    static double Frame()
    {
        RainArrows();
        var start = Stopwatch.GetTimestamp();
        GameLoop.Frame(1 / 60.0);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>Shoots as many arrows as have come down.</summary>
    static void RainArrows()
    {
        var (pools, inTheAir) = (PoolManager.Instance.container.Children, 0);
        for (var pool = 0; pool < pools.Count; pool++)
            for (var i = 0; i < pools[pool].Children.Count; i++)
                if (pools[pool].Children[i] is { Active: true }) inTheAir++;
        for (; inTheAir < missilesInTheAir; inTheAir++)
        {
            var shooter = Agent.allAgents[Chance.Main.Int(Agent.allAgents.Count)];
            var arrow = (shooter.IsEnglish ? Missiles.arrow : Missiles.raiderArrow).GetInstance<Arrow>()!;
            arrow.Transform.Position = shooter.GetCentre() + Vector3.UnitY * 0.3f;
            arrow.Shoot(shooter, new(Chance.Main.Float(-3, 3), 6, Chance.Main.Float(-3, 3)), Flights.arrow.projectileSettings,
                new(0.01f, 0.1f, 0, 0), GameLayers.moduleSurfacesMask, GameLayers.moduleSurfacesMask);
        }
    }
}
