using System.Diagnostics;
using Engine;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Bench.Fights;

/// <summary>
/// Sets squads against bands of raiders of equal strength, many times each, and says who won, how long it took and how many were left.
/// </summary>
static class FightsReport
{
    const int seed = 5000;
    const float longest = 90;

    /// <summary>Seconds between two orders, and how near raiders have come when a squad on the march is sent elsewhere.</summary>
    const float betweenOrders = 1, caught = 2;

    readonly record struct Outcome(bool Held, float Seconds, float SoldiersLeft, float RaidersLeft);

    /// <param name="times">How often each pairing fights.</param>
    /// <param name="wanted">Only pairings whose name contains this fight.</param>
    public static void Write(int times, string wanted)
    {
        var (_, island) = Open();
        Measure(island, times, wanted);
    }

    /// <summary>Opens an island with nobody on it.</summary>
    public static (SceneObject Battle, Island Island) Open()
    {
        GameLoop.Reset();
        Chance.Main.Seed(1);
        var scene = Scenes.Create("Bench");
        scene.Add(new SceneObject("Pools") { new PooledPrefabManager() });
        if (!PoolManager.HasInstance) scene.Add(new SceneObject("Missiles") { new PoolManager() });
        var battle = scene.Add(BattleScene.Build());
        battle.Get<IslandWinConditions>()!.Destroy();
        battle.GetBelow<RaidDriver>(inactive: true)!.Destroy();
        var island = BenchIsland.Build(scene, seed);
        var entering = battle.Get<IslandGameplayManager>()!.EnterIsland(island);
        while (!entering.Done) GameLoop.Frame(1 / 60.0);
        battle.GetBelow<LoadoutUI>(inactive: true)!.StopRoutines();    // there is no fog whose opening it could wait for
        return (battle, island);
    }

    static void Measure(Island island, int times, string wanted)
    {
        var places = Battleground.FindAll(island);
        Console.WriteLine($"{"who against whom",-44}{"where",-14}{"held",6}{"seconds",9}{"soldiers left",15}{"raiders left",14}");
        var watch = Stopwatch.StartNew();
        foreach (var pairing in Pairings.All)
        {
            if (!pairing.Name.Contains(wanted, StringComparison.OrdinalIgnoreCase)) continue;
            var all = new List<Outcome>();
            foreach (var place in places)
            {
                var outcomes = Enumerable.Range(0, times).Select(i => Run(island, place, pairing, i)).ToArray();
                Tell(pairing, place.Name, outcomes);
                all.AddRange(outcomes);
            }
            Tell(pairing, "everywhere", all);
        }
        Console.WriteLine($"{watch.Elapsed.TotalSeconds:F0} seconds");
    }

    static void Tell(Pairing pairing, string where, IReadOnlyCollection<Outcome> outcomes) =>
        Console.WriteLine($"{pairing.Name,-44}{where,-14}"
            + $"{outcomes.Average(static o => o.Held ? 100 : 0),5:F0}%"
            + $"{outcomes.Average(static o => o.Seconds),9:F1}"
            + $"{outcomes.Average(static o => o.SoldiersLeft) * 100,14:F0}%"
            + $"{outcomes.Average(static o => o.RaidersLeft) * 100,13:F0}%");

    static Outcome Run(Island island, Battleground place, Pairing pairing, int turn)
    {
        var (squads, raiders) = Begin(island, place, pairing, turn);
        float soldiers = squads.Sum(static s => s.agents.Count), foes = raiders.agents.Count;
        var (seconds, nextOrder, isOnTheMarch) = (0f, betweenOrders, pairing.OnTheMarch);
        while (seconds < longest && raiders.activeAgents.Count > 0 && squads.Any(static s => s.hasActiveAgents))
        {
            GameLoop.Frame(1 / 60.0);
            seconds += 1 / 60f;
            if (isOnTheMarch && squads[0].agents[0].flowDistance < caught)
            {
                squads[0].navSpotController.MoveTo(place.Posts[1], drawRoute: false);
                isOnTheMarch = false;
            }
            if (seconds < nextOrder) continue;
            nextOrder += betweenOrders;
            foreach (var squad in squads) CloseIn(squad, raiders);
        }
        var outcome = new Outcome(raiders.activeAgents.Count == 0, seconds,
            squads.Sum(static s => s.activeAgents.Count) / soldiers, raiders.activeAgents.Count / foes);
        foreach (var squad in squads) squad.Object.Destroy();
        raiders.Object.Destroy();
        GameLoop.Frame(1 / 60.0);
        GameLoop.Frame(1 / 60.0);
        return outcome;
    }

    static (EnglishSquad[] Squads, Squad Raiders) Begin(Island island, Battleground place, Pairing pairing, int turn)
    {
        Chance.Main.Seed(turn + 1);
        var squads = pairing.Squads.Select((kind, i) => Enter(island, kind, place.Posts[i])).ToArray();
        for (var i = 0; i < 60; i++) GameLoop.Frame(1 / 60.0);   // until the squads have taken their places
        var landing = pairing.FromAfar ? place.FarLanding : place.Landing;
        var raiders = Squads.Raiders().CreateSquad(landing, island.enemyFaction);
        foreach (var (kind, count) in pairing.Band)
            for (var i = 0; i < count; i++)
                raiders.CreateAgent(Templates.Raider(kind), landing + Chance.Main.InUnitSphere().Flatten() * 0.5f).SpawnAgent();
        return (squads, raiders);
    }

    /// <summary>Sends a squad at raiders who stand and shoot, as a player does. Archers stay where they are.</summary>
    static void CloseIn(EnglishSquad squad, Squad raiders)
    {
        if (squad.HeroAgent is not { FlowTarget: { } foe } || squad.agents.Any(static soldier => soldier.brain is Archery)
            || !raiders.activeAgents.All(static raider => raider.brain is Archery)) return;
        var spot = squad.faction.island!.navSpotter.spots.MinBy(spot => spot.distanceField.SampleDistance(foe.navPos))!;
        if (spot != squad.navSpotController.NavSpot) squad.navSpotController.MoveTo(spot, drawRoute: false);
    }

    public static EnglishSquad Enter(Island island, SoldierKind kind, NavSpot post)
    {
        var squad = Squads.Enter(Templates.Squad(kind), Templates.Hero(kind), post, island.playerFaction).Last();
        squad.navSpotController.MoveTo(post, drawRoute: false);
        return squad;
    }
}

/// <summary>The templates of the fighters. They take long to make, so each is made once.</summary>
static class Templates
{
    static readonly Dictionary<SoldierKind, (EnglishSquad Squad, HeroDefinition Hero)> squads = [];
    static readonly Dictionary<VikingType, Agent> raiders = [];

    public static EnglishSquad Squad(SoldierKind kind) => Of(kind).Squad;

    public static HeroDefinition Hero(SoldierKind kind) => Of(kind).Hero;

    /// <summary>A raider who leaves houses alone.</summary>
    public static Agent Raider(VikingType kind)
    {
        if (raiders.TryGetValue(kind, out var known)) return known;
        var raider = Raiders.Recruit(kind);
        raider.Get<Arsonist>()!.Destroy();
        return raiders[kind] = raider;
    }

    static (EnglishSquad Squad, HeroDefinition Hero) Of(SoldierKind kind) =>
        squads.TryGetValue(kind, out var known) ? known : squads[kind] = (Squads.English(kind), Squads.Hero(1, Colour.White, kind));
}
