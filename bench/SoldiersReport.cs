using System.Diagnostics;
using Engine;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Bench;

/// <summary>
/// One frame with soldiers who all walk about a real island: the main thread's part, what
/// is worked out beside it, and what it leaves to the garbage collector.
/// </summary>
static class SoldiersReport
{
    const int warmUp = 2400, frames = 600, squadSize = 9;

    /// <summary>Frames from one order of a squad to the next.</summary>
    const int orderEvery = 120;

    public static void Write()
    {
        Console.WriteLine("soldiers   walking   agents ms   separation ms   whole frame ms   bytes a frame   bytes an order");
        Measure(200);   // until everything is compiled at its best
        foreach (var count in (int[])[50, 200, 800]) Console.WriteLine(Measure(count));
    }

    static string Measure(int count)
    {
        GameLoop.Reset();
        Chance.Main.Seed(1);
        var scene = Scenes.Create("Bench");
        var battle = scene.Add(BattleScene.Build());
        var island = BenchIsland.Build(scene, seed: 5000);
        var entering = battle.Get<IslandGameplayManager>()!.EnterIsland(island);
        while (!entering.Done) GameLoop.Frame(1 / 60.0);
        battle.GetBelow<LoadoutUI>(inactive: true)!.StopRoutines();    // there is no fog whose opening it could wait for
        var updater = battle.Get<AgentUpdater>()!;
        var hero = Squads.Hero(1, Colour.White);    // one for all squads: the flags of so many heroes would need another sheet
        var squads = Enumerable.Range(0, count / squadSize + 1)
            .Select(i => Recruit(island, hero, Math.Min(squadSize, count - i * squadSize))).OfType<EnglishSquad>().ToArray();
        var spots = island.navSpotter.spots;

        long orders = 0, orderBytes = 0;
        for (var i = 0; i < warmUp; i++) Frame(i);
        double agents = 0, separation = 0, whole = 0, walking = 0;
        (orders, orderBytes) = (0, 0);
        var bytes = GC.GetTotalAllocatedBytes(precise: true);
        for (var i = 0; i < frames; i++) whole += Frame(i);
        bytes = GC.GetTotalAllocatedBytes(precise: true) - bytes - orderBytes;
        var anOrder = orderBytes / orders;

        // The same work again by hand, one part after the other
        updater.EndThread();
        var frame = new PhysicsFrame();
        for (var i = 0; i < frames; i++)
        {
            Frame(i);
            agents += Time(() => Agent.UpdateAllAgents(1 / 60f, 1 / 60f));
            frame.Prepare();
            separation += Time(frame.SolveSeparation);
            walking += Agent.allAgents.Count(static agent => agent.body.moving);
        }
        return $"{Agent.allAgents.Count,8} {walking / frames,9:F0} {agents / frames,11:F3} {separation / frames,15:F3} "
            + $"{whole / frames,16:F3} {bytes / (double)frames,15:F1} {anOrder,16}";

        double Frame(int i)
        {
            if (i % orderEvery is var turn && turn < squads.Length) Order(squads[turn]);
            return Time(static () => GameLoop.Frame(1 / 60.0));
        }

        void Order(EnglishSquad squad)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            squad.navSpotController.MoveTo(spots[Chance.Main.Int(spots.Count)], drawRoute: false);
            orderBytes += GC.GetAllocatedBytesForCurrentThread() - before;
            orders++;
        }
    }

    static double Time(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    static EnglishSquad? Recruit(Island island, HeroDefinition hero, int size)
    {
        if (size == 0) return null;
        var spot = island.navSpotter.spots[Chance.Main.Int(island.navSpotter.spots.Count)];
        var template = Squads.English();
        template.baseSize = size;
        return Squads.Enter(template, hero, spot, island.playerFaction).Last();
    }
}
