using System.Diagnostics;
using System.Numerics;
using Engine;
using Varnhold.Skerrywar;

namespace Bench;

/// <summary>A fight of a hundred against a hundred under a rain of arrows: how long a frame takes, and what it leaves to the garbage collector.</summary>
static class MissilesReport
{
    const int perSide = 100, squadSize = 9, missilesInTheAir = 60, warmUp = 900, frames = 600;

    public static void Write()
    {
        GameLoop.Reset();
        Chance.Main.Seed(1);
        var scene = Scenes.Create("Bench");
        var battle = scene.Add(BattleScene.Build());
        var island = BenchIsland.Build(scene, seed: 5000);
        var entering = battle.Get<IslandGameplayManager>()!.EnterIsland(island);
        while (!entering.Done) GameLoop.Frame(1 / 60.0);
        var spots = island.navSpotter.spots;
        for (var i = 0; i < perSide / squadSize + 1; i++)
        {
            var size = Math.Min(squadSize, perSide - i * squadSize);
            if (size == 0) break;
            var template = Squads.English();
            template.baseSize = size;
            _ = Squads.Enter(template, Squads.Hero(1, Colour.White, Colour.Black), spots[i * 3 % spots.Count], island.playerFaction).Last();
            var band = Squads.Raiders().CreateSquad(spots[(i * 3 + 1) % spots.Count].navPos, island.enemyFaction);
            band.SpawnAgents(Raiders.Recruit(), size);
            foreach (var agent in band.agents) agent.SpawnAgent();
        }
        foreach (var agent in Agent.allAgents) agent.canDie = static () => false;

        for (var i = 0; i < warmUp; i++) Frame();
        GC.Collect();
        var times = new double[frames];
        double flying = 0;
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < frames; i++)
        {
            times[i] = Frame();
            flying += inTheAir;
        }
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        Array.Sort(times);
        Console.WriteLine($"{Agent.allAgents.Count} soldiers, {flying / frames:F0} arrows in the air: {times[frames / 2]:F2} ms a frame, {times[^1]:F2} at most, {bytes / (double)frames:F0} bytes");
    }

    static int inTheAir;

    static double Frame()
    {
        RainArrows();
        var start = Stopwatch.GetTimestamp();
        GameLoop.Frame(1 / 60.0);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>Sends off as many as have come down.</summary>
    static void RainArrows()
    {
        inTheAir = 0;
        foreach (var child in PoolManager.Instance.container.Children)
            for (var i = 0; i < child.Children.Count; i++)
                if (child.Children[i] is { Active: true }) inTheAir++;
        for (; inTheAir < missilesInTheAir; inTheAir++)
        {
            var shooter = Agent.allAgents[Chance.Main.Int(Agent.allAgents.Count)];
            var arrow = (shooter.IsEnglish ? Missiles.arrow : Missiles.raiderArrow).GetInstance<Arrow>()!;
            arrow.Transform.Position = shooter.GetCentre() + Vector3.UnitY * 0.3f;
            arrow.Shoot(shooter, new(Chance.Main.Float(-3, 3), 6, Chance.Main.Float(-3, 3)), Flights.arrow.projectileSettings, new(0.01f, 0.1f, 0, 0), GameLayers.moduleSurfacesMask, GameLayers.moduleSurfacesMask);
        }
    }
}
