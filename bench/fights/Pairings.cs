using Varnhold.Skerrywar;
using static Varnhold.Skerrywar.SoldierKind;
using static Varnhold.Skerrywar.VikingType;

namespace Bench.Fights;

/// <summary>Who meets whom. Squads have nine men; of each kind of raiders there are as many as one squad should be able to deal with.</summary>
static class Pairings
{
    public static readonly (string Name, SoldierKind[] Squads, (VikingType Kind, int Count)[] Band)[] All =
    [
        ("swordsmen - swords", [swordsman], [(Sword, 9)]),
        ("spearmen - swords", [spearman], [(Sword, 9)]),
        ("shield bearers - swords", [shieldbearer], [(Sword, 9)]),
        ("militia - swords", [militia], [(Sword, 6)]),
        ("swordsmen - shields", [swordsman], [(SwordShield, 7)]),
        ("spearmen - shields", [spearman], [(SwordShield, 7)]),
        ("swordsmen - two-handed", [swordsman], [(Twohanded, 5)]),
        ("spearmen - two-handed", [spearman], [(Twohanded, 5)]),
        ("swordsmen - berserkers", [swordsman], [(Beserker, 5)]),
        ("spearmen - berserkers", [spearman], [(Beserker, 5)]),
        ("swordsmen - a brute", [swordsman], [(Tank, 1)]),
        ("swordsmen, spearmen - a brute", [swordsman, spearman], [(Tank, 1)]),
    ];
}
