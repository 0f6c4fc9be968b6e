using Varnhold.Skerrywar;
using static Varnhold.Skerrywar.SoldierKind;
using static Varnhold.Skerrywar.VikingType;

namespace Bench.Fights;

/// <summary>Squads, and a band of raiders that costs as much in the plan of a raid as these squads are worth.</summary>
/// <param name="OnTheMarch">Whether the squads are sent elsewhere just before the raiders reach them.</param>
/// <param name="FromAfar">Whether the raiders have a long way to go.</param>
sealed record Pairing(
    string Name, SoldierKind[] Squads, (VikingType Kind, int Count)[] Band, bool OnTheMarch = false, bool FromAfar = false);

/// <summary>
/// The pairings that fight. A squad has nine men and is worth nine raiders with swords, one of militia eight.
/// </summary>
static class Pairings
{
    public static readonly Pairing[] All =
    [
        new("shield bearers - swords", [shieldbearer], [(Sword, 9)]),
        new("spearmen - swords", [spearman], [(Sword, 9)]),
        new("spearmen on the march - swords", [spearman], [(Sword, 9)], OnTheMarch: true),
        new("militia - swords", [militia], [(Sword, 8)]),
        new("shield bearers - shields", [shieldbearer], [(SwordShield, 4), (Sword, 1)]),
        new("spearmen - shields", [spearman], [(SwordShield, 4), (Sword, 1)]),
        new("shield bearers - two-handed", [shieldbearer], [(Twohanded, 2), (Sword, 1)]),
        new("spearmen - two-handed", [spearman], [(Twohanded, 2), (Sword, 1)]),
        new("shield bearers - berserkers", [shieldbearer], [(Beserker, 2), (Sword, 1)]),
        new("spearmen - berserkers", [spearman], [(Beserker, 2), (Sword, 1)]),
        new("archers - swords", [archer], [(Sword, 9)]),
        new("archers - swords from afar", [archer], [(Sword, 9)], FromAfar: true),
        new("archers - shields from afar", [archer], [(SwordShield, 4), (Sword, 1)], FromAfar: true),
        new("spearmen with archers - 18 swords", [spearman, archer], [(Sword, 18)]),
        new("spearmen - archers", [spearman], [(Archer, 5)]),
        new("shield bearers - axe throwers", [shieldbearer], [(AxeThrower, 3)]),
        new("spearmen - axe throwers", [spearman], [(AxeThrower, 3)]),
        new("spearmen - a great archer", [spearman], [(TankArcher, 1), (Sword, 3)]),
        new("shield bearers - archers", [shieldbearer], [(Archer, 5)]),
        new("shield bearers - a great archer", [shieldbearer], [(TankArcher, 1), (Sword, 3)]),
        new("shield bearers - archers, swords", [shieldbearer], [(Archer, 2), (Sword, 5)]),
        new("shield bearers - a brute", [shieldbearer], [(Tank, 1)]),
        new("shield bearers, spearmen - a brute", [shieldbearer, spearman], [(Tank, 1)]),
    ];
}
