using Varnhold.Skerrywar;
using Varnhold.Skerrywar.RaidGeneration;

namespace Bench.Battles;

/// <summary>Measures in a battle for how many seconds raiders are ashore, only at sea, and nowhere, when there is nothing to do.</summary>
sealed class Lulls(Island island)
{
    readonly List<Landing> landings = [.. island.raid.waves.SelectMany(static wave => wave.landings)];
    double lull;

    public double ashore { get; private set; }
    public double atSea { get; private set; }
    public double nowhere { get; private set; }

    /// <summary>The longest time in one go with nobody anywhere.</summary>
    public double longest { get; private set; }

    /// <summary>To be called once for each frame.</summary>
    public void Look(double seconds)
    {
        lull += seconds;
        if (island.enemyFaction.agents.Exists(static raider => raider.navPos.hasIsland)) (ashore, lull) = (ashore + seconds, 0);
        else if (landings.Exists(static landing => landing.Object.Active && landing.ship is { HasPassengers: true }))
            (atSea, lull) = (atSea + seconds, 0);
        else nowhere += seconds;
        longest = Math.Max(longest, lull);
    }
}
