using Varnhold.Skerrywar;
using static Varnhold.Skerrywar.SoldierKind;
using static Varnhold.Skerrywar.VikingType;

namespace Bench.Fights;

/// <summary>
/// The pairings of squads and raiders. Squads have nine men; of each kind of raiders there are as many as one squad should be able to beat.
/// </summary>
static class Pairings
{
    public static readonly (string Name, SoldierKind[] Squads, (VikingType Kind, int Count)[] Band)[] All =
    [
        ("swordsmen - swords", [swordsman], [(Sword, 9)]),
        ("spearmen - swords", [spearman], [(Sword, 9)]),
        ("shield bearers - swords", [shieldbearer], [(Sword, 9)]),
        ("militia - swords", [militia], [(Sword, 6)]),
        ("swordsmen - shields", [swordsman], [(SwordShield, 8)]),
        ("spearmen - shields", [spearman], [(SwordShield, 8)]),
        ("swordsmen - two-handed", [swordsman], [(Twohanded, 6)]),
        ("spearmen - two-handed", [spearman], [(Twohanded, 6)]),
        ("swordsmen - berserkers", [swordsman], [(Beserker, 7)]),
        ("spearmen - berserkers", [spearman], [(Beserker, 7)]),
        ("archers - swords", [archer], [(Sword, 7)]),
        ("archers - shields", [archer], [(SwordShield, 5)]),
        ("archers, spearmen - swords", [spearman, archer], [(Sword, 14)]),
        ("swordsmen - archers", [swordsman], [(Archer, 7)]),
        ("shield bearers - archers", [shieldbearer], [(Archer, 7)]),
        ("swordsmen - axe throwers", [swordsman], [(AxeThrower, 8)]),
        ("swordsmen - a great archer", [swordsman], [(TankArcher, 2)]),
        ("swordsmen - a brute", [swordsman], [(Tank, 1)]),
        ("swordsmen, spearmen - a brute", [swordsman, spearman], [(Tank, 1)]),
    ];
}
