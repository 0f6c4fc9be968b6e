using Varnhold.Skerrywar.RaidGeneration;

namespace Varnhold.Skerrywar;

/// <summary>Makes each wave of a raid worth what it should be, so that none is harder than the others by chance.</summary>
/// <param name="largestDeck">How much room the largest ship has.</param>
sealed class WaveLeveller(float largestDeck)
{
    /// <param name="worth">What a wave should be worth on average. What a dear raider makes one too large, the others lack.</param>
    /// <param name="finale">How many times what the others are worth the last one should be.</param>
    public void Level(List<Wave> waves, float worth, float finale)
    {
        var (left, before) = (worth * waves.Count, waves.Count - 1);    // before the last one
        var last = finale * left / (before + finale);
        foreach (var wave in waves.SkipLast(1).OrderByDescending(static wave => wave.bountyWeight).Append(waves[^1]))
        {
            var wanted = before > 0 ? (left - last) / before-- : left;
            while (TryShrink(wave, wave.bountyWeight - wanted, waves) || TryReplace(wave, wave.bountyWeight - wanted, waves)) { }
            while (TryGrow(wave, wanted - wave.bountyWeight)) { }
            left -= wave.bountyWeight;
        }
    }

    /// <summary>
    /// Takes along on ships that have a place whoever is missing because others have found none. The wave that lacks most comes first.
    /// </summary>
    /// <param name="worth">What all waves together should be worth.</param>
    public static void Fill(List<Wave> waves, float worth, float finale)
    {
        var lack = worth - waves.Sum(static wave => wave.bountyWeight);
        while (waves.OrderBy(wave => wave == waves[^1] ? wave.bountyWeight / finale : wave.bountyWeight).SelectMany(LoadsOf)
            .FirstOrDefault(load => Fits(load, lack) && load.agentArea <= load.landing!.deckSpaceLeft) is { } load)
        {
            load.count++;
            lack -= load.bountyCost;
        }
    }

    static IEnumerable<ShipLoad> LoadsOf(Wave wave) =>
        wave.shipGroups.SelectMany(static group => group.landings).SelectMany(static landing => landing.loads);

    /// <summary>Whether one raider more or less brings a wave nearer to what it should be worth.</summary>
    static bool Fits(ShipLoad load, float difference) => load.bountyCost < 2 * difference;

    /// <summary>Whether a load brings all raiders of its kind who come.</summary>
    static bool BringsWholeKind(ShipLoad load, List<Wave> waves) =>
        waves.SelectMany(LoadsOf).Count(other => other.enemyKind == load.enemyKind) == 1;

    /// <summary>Leaves one raider of the largest load at home, and with the last one his ship. Of each kind somebody comes.</summary>
    static bool TryShrink(Wave wave, float surplus, List<Wave> waves)
    {
        var spare = LoadsOf(wave).Where(load => Fits(load, surplus) && (load.count > 1 || !BringsWholeKind(load, waves)));
        if (spare.MaxBy(static load => load.bountyWeight) is not { } load) return false;
        if (load.count > 1) load.count--;
        else if (LoadsOf(wave).Skip(1).Any()) Remove(load);
        else return false;
        return true;
    }

    /// <summary>
    /// Lets somebody cheaper come in place of a wave's only raider if he alone is worth too much, and others of his kind come anyway.
    /// </summary>
    static bool TryReplace(Wave wave, float surplus, List<Wave> waves)
    {
        var (load, cheapest) = (LoadsOf(wave).First(), waves.SelectMany(LoadsOf).MinBy(static other => other.bountyCost)!);
        if (!Fits(load, surplus) || load.bountyCost == cheapest.bountyCost || BringsWholeKind(load, waves)) return false;
        load.enemyKind = cheapest.enemyKind;
        return true;
    }

    static void Remove(ShipLoad load)
    {
        var landing = load.landing!;
        landing.loads.Remove(load);
        load.Object.Destroy();
        if (landing.loads.Count == 0) landing.Cancel();
    }

    /// <summary>Takes one raider more along, on the ship that is worth least or, if all are full, on one more.</summary>
    bool TryGrow(Wave wave, float lack)
    {
        var loads = LoadsOf(wave).Where(load => Fits(load, lack)).OrderBy(static load => load.bountyWeight).ToList();
        if (loads.Find(load => load.landing!.deckSpaceNeeded + load.agentArea <= largestDeck) is { } load) load.count++;
        else if (loads.Count > 0)
        {
            var ship = loads[0].landing!.Duplicate();
            ship.launchOffset = Chance.Main.Float();
            foreach (var copy in ship.loads) copy.count = 1;
        }
        else return false;
        return true;
    }
}
