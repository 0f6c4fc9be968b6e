using System.Numerics;
using Engine;
using Varnhold.Skerrywar;

namespace Bench.Fights;

/// <summary>
/// Uses each ability once, at each of its levels, on a band of raiders that is worth as much as the squad, and says what it changed.
/// </summary>
static class AbilitiesReport
{
    /// <summary>Number of raiders against one squad, and against two: archers stand behind another squad.</summary>
    const int raiderCount = 9, raidersForTwo = 15;

    const float longest = 60;

    /// <summary>Seconds after which the squad no longer waits until many raiders stand together.</summary>
    const float patience = 9;

    readonly record struct Outcome(bool Held, float Soldiers, float Felled, float Hurt, bool WasUsed);

    static readonly (string Name, NavSpotTargetableAbility Ability, SoldierKind Squad)[] all =
    [
        ("volley", Skills.volley, SoldierKind.archer),
        ("leap", Skills.leap, SoldierKind.swordsman),
        ("charge", Skills.charge, SoldierKind.spearman),
        ("fire pot", Skills.firePot, SoldierKind.swordsman),
        ("buried pot", Abilities.buriedPot, SoldierKind.swordsman),
        ("quake", Skills.quake, SoldierKind.swordsman),
    ];

    /// <param name="times">How often each ability is tried.</param>
    /// <param name="wanted">Only abilities whose name contains this are tried.</param>
    public static void Write(int times, string wanted)
    {
        var (_, island) = FightsReport.Open();
        Console.WriteLine($"{"ability",-14}{"level",6}{"used",7}{"felled by it",14}{"hurt",7}{"held",7}{"soldiers left",15}");
        foreach (var (name, ability, kind) in all)
        {
            if (!name.Contains(wanted, StringComparison.OrdinalIgnoreCase)) continue;
            for (var level = -1; level < 3; level++)
            {
                var outcomes = Enumerable.Range(0, times).Select(turn => Run(island, ability, kind, level, turn)).ToArray();
                Console.WriteLine($"{name,-14}{(level < 0 ? "-" : level),6}"
                    + $"{outcomes.Count(static o => o.WasUsed) * 100 / times,6}%"
                    + $"{outcomes.Average(static o => o.Felled),14:F1}"
                    + $"{outcomes.Average(static o => o.Hurt),7:F1}"
                    + $"{outcomes.Count(static o => o.Held) * 100 / times,6}%"
                    + $"{outcomes.Average(static o => o.Soldiers) * 100,14:F0}%");
            }
        }
    }

    /// <param name="level">The ability's level; −1 for a squad without it.</param>
    static Outcome Run(Island island, NavSpotTargetableAbility template, SoldierKind kind, int level, int turn)
    {
        Chance.Main.Seed(turn + 1);
        var (post, landing) = Place(island, template, turn);
        var squad = FightsReport.Enter(island, kind, post);
        List<EnglishSquad> squads = [squad];
        if (kind == SoldierKind.archer) squads.Add(FightsReport.Enter(island, SoldierKind.swordsman, LineBefore(post, landing)));
        Frames(150);
        var ability = (NavSpotTargetableAbility)squad.upgradeManager.AddUpgrade(template, Math.Max(level, 0));
        var band = Squads.Raiders().CreateSquad(landing.navPos, island.enemyFaction);
        for (var i = 0; i < (squads.Count > 1 ? raidersForTwo : raiderCount); i++)
            band.CreateAgent(Templates.Raider(VikingType.Sword), landing.navPos + Chance.Main.InUnitSphere().Flatten() * 0.5f).SpawnAgent();

        var (wasUsed, felled, hurt) = (false, 0, 0);
        for (var seconds = 0f; seconds < longest && band.activeAgents.Count > 0
            && squads.Exists(static s => s.hasActiveAgents); seconds += 0.2f)
        {
            Frames(12);
            if (wasUsed || level < 0 || !squad.hasActiveAgents) continue;
            ability.UpdateWhileShown();
            if (ability.IsUnavailable || Target(ability, band, seconds) is not { } target) continue;
            var before = band.activeAgents.ToDictionary(static raider => raider, static raider => raider.health);
            ability.Fire(target);
            wasUsed = true;
            // What happens within these seconds is more or less the ability's work.
            Frames(ability is MineAbility ? 240 : 130);
            seconds += 2;
            felled = before.Keys.Count(raider => !band.activeAgents.Contains(raider));
            hurt = before.Count(raider => band.activeAgents.Contains(raider.Key) && raider.Key.health < raider.Value);
        }
        var outcome = new Outcome(band.activeAgents.Count == 0,
            squads.Sum(static s => s.activeAgents.Count / (float)s.SquadSize) / squads.Count, felled, hurt, wasUsed);
        foreach (var each in squads) each.Object.Destroy();
        band.Object.Destroy();
        foreach (var mine in Scenes.Every<ProximityMine>()) mine.ReturnToPool();
        Frames(2);
        return outcome;
    }

    static void Frames(int count)
    {
        for (var i = 0; i < count; i++) GameLoop.Frame(1 / 60.0);
    }

    /// <summary>A spot for the squad, and a landing from which the raiders come within the ability's reach.</summary>
    static (NavSpot Post, NavSpot Landing) Place(Island island, NavSpotTargetableAbility ability, int turn)
    {
        var spots = island.navSpotter.spots;
        var isLeap = ability is PlungeAttackAbility;
        var fitting = (from post in spots
                       from landing in spots
                       let way = post.distanceField.GetDistance(landing.vertex)
                       where isLeap
                           ? IsTarget(ability, post, landing)
                           : way is > 2.5f and < 4.5f && Math.Abs(post.Transform.Position.Y - landing.Transform.Position.Y) < 0.2f
                       select (post, landing)).ToArray();
        return fitting[turn * 7 % fitting.Length];
    }

    static NavSpot LineBefore(NavSpot post, NavSpot landing) =>
        post.navSpotter.spots.Where(spot => spot != post && spot.distanceField.GetDistance(post.vertex) < 1.8f)
            .MinBy(spot => spot.distanceField.GetDistance(landing.vertex))!;

    static bool IsTarget(NavSpotTargetableAbility ability, NavSpot from, NavSpot to)
    {
        var reason = ITargeter.noReason;
        return (ability.targeter ?? ability.Get<ITargeter>()!).IsTargetable(from, to, ref reason);
    }

    /// <summary>The spot with most raiders. Mines are laid on their way.</summary>
    static NavSpot? Target(NavSpotTargetableAbility ability, Squad band, float seconds)
    {
        var from = ability.squad.HeroNavSpot!;
        var targets = from.navSpotter.spots.Where(spot => spot != from && IsTarget(ability, from, spot));
        if (ability is MineAbility) return targets.MinBy(spot => spot.distanceField.SampleDistance(band.GetNavPos()));
        var (best, most) = ((NavSpot?)null, seconds < patience ? 4 : 1);
        foreach (var spot in targets)
        {
            var count = band.activeAgents.Count(raider => Vector3.Distance(raider.worldPosition, spot.Transform.Position) < 0.7f);
            if (count > most) (best, most) = (spot, count);
        }
        return best;
    }
}
