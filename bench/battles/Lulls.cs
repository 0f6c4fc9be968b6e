using Varnhold.Skerrywar;
using Varnhold.Skerrywar.RaidGeneration;

namespace Bench.Battles;

/// <summary>Measures in a battle for how many seconds raiders are ashore, only at sea, and nowhere, when there is nothing to do.</summary>
/// <remarks>Ashore are also those who shoot from a ship that lies on the beach.</remarks>
sealed class Lulls(Island island)
{
    readonly List<Landing> landings = [.. island.raid.waves.SelectMany(static wave => wave.landings)];
    double lull, calm;

    public double ashore { get; private set; }
    public double atSea { get; private set; }
    public double nowhere { get; private set; }

    /// <summary>The longest time in one go with nobody anywhere.</summary>
    public double longest { get; private set; }

    /// <summary>The longest time in one go with nobody ashore, once the first raiders have landed.</summary>
    public double longestCalm { get; private set; }

    /// <summary>To be called once for each frame.</summary>
    public void Look(double seconds)
    {
        (lull, calm) = (lull + seconds, calm + seconds);
        if (island.enemyFaction.agents.Exists(static raider => raider.navPos.hasIsland)
            || landings.Exists(static landing => landing.ship is { landed: true, HasPassengers: true }))
            (ashore, lull, calm) = (ashore + seconds, 0, 0);
        else if (landings.Exists(static landing => landing.Object.Active && landing.ship is { HasPassengers: true }))
            (atSea, lull) = (atSea + seconds, 0);
        else nowhere += seconds;
        longest = Math.Max(longest, lull);
        if (ashore > 0) longestCalm = Math.Max(longestCalm, calm);
    }
}
