using System.Numerics;
using Engine;
using Varnhold.Skerrywar;

namespace Bench.Fights;

/// <summary>
/// Uses each ability once, at each of its levels, against a standard wave, and says what it changed. A squad that can't do it beats its
/// wave about as often as not. All levels fight on the same ground and with the same chances.
/// </summary>
static class AbilitiesReport
{
    const int levels = 3;

    const float longest = 60;

    /// <summary>Seconds after which the squad no longer waits until many raiders stand together.</summary>
    const float patience = 9;

    /// <param name="Soldiers">The share of the player's soldiers who are left.</param>
    /// <param name="Raiders">The share of the raiders who are left.</param>
    /// <param name="Felled">Raiders who fell while the ability had its effect.</param>
    /// <param name="Hurt">Raiders whom it hurt, but not killed.</param>
    readonly record struct Outcome(bool WasUsed, float Felled, float Hurt, float Soldiers, float Raiders)
    {
        /// <summary>From −1, when the squad was wiped out and no raider fell, to 1, when it was the other way round.</summary>
        public float Balance => Soldiers - Raiders;
    }

    /// <summary>The abilities, who uses them, and how many raiders make the standard wave. Archers stand behind swordsmen.</summary>
    static readonly (string Name, ActiveAbility Ability, SoldierKind[] Squads, int Wave)[] all =
    [
        ("volley", Skills.volley, [SoldierKind.archer, SoldierKind.swordsman], 30),
        ("leap", Skills.leap, [SoldierKind.swordsman], 12),
        ("charge", Skills.charge, [SoldierKind.spearman], 13),
        ("fire pot", Gear.firePot, [SoldierKind.swordsman], 10),
        ("buried pot", Gear.buriedPot, [SoldierKind.swordsman], 10),
        ("quake", Gear.quake, [SoldierKind.swordsman], 10),
        ("barn door", Gear.barnDoor, [SoldierKind.swordsman], 10),
    ];

    /// <param name="times">How often each level is tried.</param>
    /// <param name="wanted">Only abilities whose name contains this are tried.</param>
    /// <param name="scale">Factor on the number of raiders.</param>
    public static void Write(int times, string wanted, float scale)
    {
        var (_, island) = FightsReport.Open();
        Console.WriteLine($"{"ability",-12}{"level",6}{"used",7}{"felled by it",14}{"hurt",6}{"held",7}{"soldiers left",15}"
            + $"{"raiders left",14}{"better than the level before",30}");
        foreach (var (name, ability, squads, wave) in all)
        {
            if (!name.Contains(wanted, StringComparison.OrdinalIgnoreCase)) continue;
            Outcome[] before = [];
            for (var level = -1; level < levels; level++)
            {
                var outcomes = Enumerable.Range(0, times)
                    .Select(turn => Run(island, ability, squads, (int)MathF.Round(wave * scale), level, turn)).ToArray();
                Console.WriteLine($"{name,-12}{(level < 0 ? "-" : level),6}"
                    + $"{outcomes.Count(static o => o.WasUsed) * 100 / times,6}%"
                    + $"{outcomes.Average(static o => o.Felled),14:F1}"
                    + $"{outcomes.Average(static o => o.Hurt),6:F1}"
                    + $"{outcomes.Count(static o => o.Raiders == 0) * 100 / times,6}%"
                    + $"{outcomes.Average(static o => o.Soldiers) * 100,14:F0}%"
                    + $"{outcomes.Average(static o => o.Raiders) * 100,13:F0}%"
                    + (before.Length > 0 ? $"{Gain(outcomes, before),30}" : ""));
                before = outcomes;
            }
        }
    }

    /// <summary>How much better one level did than another, with the standard error.</summary>
    static string Gain(Outcome[] level, Outcome[] before)
    {
        var gains = level.Zip(before, static (now, then) => now.Balance - then.Balance).ToArray();
        var mean = gains.Average();
        var error = MathF.Sqrt(gains.Sum(gain => (gain - mean) * (gain - mean)) / Math.Max(1, gains.Length - 1) / gains.Length);
        return $"{mean * 100:F0} ± {error * 100:F0}";
    }

    /// <param name="level">The ability's level; −1 for a squad without it.</param>
    static Outcome Run(Island island, ActiveAbility template, SoldierKind[] kinds, int wave, int level, int turn)
    {
        Chance.Main.Seed(turn + 1);
        var (post, landing) = Place(island, template, turn);
        var squad = FightsReport.Enter(island, kinds[0], post);
        List<EnglishSquad> squads = [squad];
        if (kinds.Length > 1) squads.Add(FightsReport.Enter(island, kinds[1], LineBefore(post, landing)));
        Frames(150);
        var ability = squad.upgradeManager.AddUpgrade(template, Math.Max(level, 0));
        var band = Squads.Raiders().CreateSquad(landing.navPos, island.enemyFaction);
        var ashore = 0;

        var (wasUsed, felled, hurt) = (false, 0, 0);
        for (var seconds = 0f; seconds < longest && (ashore < wave || band.activeAgents.Count > 0)
            && squads.Exists(static s => s.hasActiveAgents); seconds += 0.2f)
        {
            Land();
            if (wasUsed || level < 0 || !squad.hasActiveAgents) continue;
            var before = band.activeAgents.ToDictionary(static raider => raider, static raider => raider.health);
            if (!(wasUsed = Use(ability, band, seconds))) continue;
            const int effect = 200;    // what happens within so many frames is more or less the ability's work
            for (var i = 0; i < effect; i += 12) Land();
            seconds += effect / 60f;
            felled = before.Keys.Count(raider => !band.activeAgents.Contains(raider));
            hurt = before.Count(raider => band.activeAgents.Contains(raider.Key) && raider.Key.health < raider.Value);
        }
        var outcome = new Outcome(wasUsed, felled, hurt,
            squads.Sum(static s => s.activeAgents.Count / (float)s.SquadSize) / squads.Count,
            (band.activeAgents.Count + wave - ashore) / (float)wave);
        foreach (var each in squads) each.Object.Destroy();
        band.Object.Destroy();
        foreach (var mine in Scenes.Every<ProximityMine>()) mine.ReturnToPool();
        Frames(2);
        return outcome;

        // Archers shoot at raiders who come ashore one after the other. For all others the raiders come together.
        void Land()
        {
            for (var more = template is ArcheryFocusAbility ? 1 : wave; more > 0 && ashore < wave; more--)
            {
                var place = landing.navPos + Chance.Main.InUnitSphere().Flatten() * 0.5f;
                band.CreateAgent(Templates.Raider(VikingType.Sword), place).SpawnAgent();
                ashore++;
            }
            Frames(12);
        }
    }

    /// <returns>False if the squad waits for a better moment.</returns>
    static bool Use(ActiveAbility ability, Squad band, float seconds)
    {
        ability.UpdateWhileShown();
        if (ability.IsUnavailable) return false;
        if (ability is NavSpotTargetableAbility aimed)
        {
            if (Target(aimed, band, seconds) is not { } target) return false;
            aimed.Fire(target);
            return true;
        }
        var middle = ability.squad.HeroAgent!.worldPosition;
        if (band.activeAgents.Count(raider => Vector3.Distance(raider.worldPosition, middle) < 1) < 3) return false;
        ability.Activate();
        return true;
    }

    static void Frames(int count)
    {
        for (var i = 0; i < count; i++) GameLoop.Frame(1 / 60.0);
    }

    /// <summary>A spot for the squad, and a landing from which the raiders come within the ability's reach.</summary>
    static (NavSpot Post, NavSpot Landing) Place(Island island, ActiveAbility ability, int turn)
    {
        var spots = island.navSpotter.spots;
        var fitting = (from post in spots
                       from landing in spots
                       let way = post.distanceField.GetDistance(landing.vertex)
                       where ability is PlungeAttackAbility leap
                           ? IsTarget(leap, post, landing)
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

    /// <summary>The spot where most raiders are going to be when the ability has its effect. Mines are laid on their way.</summary>
    static NavSpot? Target(NavSpotTargetableAbility ability, Squad band, float seconds)
    {
        var from = ability.squad.HeroNavSpot!;
        var targets = from.navSpotter.spots.Where(spot => spot != from && IsTarget(ability, from, spot));
        if (ability is MineAbility) return targets.MinBy(spot => spot.distanceField.SampleDistance(band.GetNavPos()));
        var (best, most) = ((NavSpot?)null, seconds < patience ? 4 : 1);
        var (ahead, reach) = ability switch
        {
            PikeChargeAbility => (0, 2.5f),    // runs through raiders who have come near, and ends behind them
            ArcheryFocusAbility => (0, float.MaxValue),    // at the beach, where more and more come ashore
            _ => (1, float.MaxValue),
        };
        foreach (var spot in targets)
        {
            if (Vector3.Distance(spot.Transform.Position, from.Transform.Position) > reach) continue;
            var count = band.activeAgents.Count(raider =>
                Vector3.Distance(raider.worldPosition + raider.body.velocity * ahead, spot.Transform.Position) < 0.7f);
            if (count > most) (best, most) = (spot, count);
        }
        return best;
    }
}
