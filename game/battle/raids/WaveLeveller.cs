using Varnhold.Skerrywar.RaidGeneration;

namespace Varnhold.Skerrywar;

/// <summary>Makes each wave of a raid worth what it should be, so that none is harder than the others by chance.</summary>
/// <param name="largestDeck">How much room the largest ship has.</param>
sealed class WaveLeveller(float largestDeck)
{
    /// <param name="worth">What a wave should be worth on average. What whole raiders make one too small, the next one gets.</param>
    /// <param name="finale">How many times what the others are worth the last one should be.</param>
    public void Level(List<Wave> waves, float worth, float finale)
    {
        var (missing, usual) = (0f, worth * waves.Count / (waves.Count - 1 + finale));
        foreach (var wave in waves)
        {
            missing += wave == waves[^1] ? finale * usual : usual;
            while (TryShrink(wave, wave.bountyWeight - missing)) { }
            while (TryGrow(wave, missing - wave.bountyWeight)) { }
            missing -= wave.bountyWeight;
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

    /// <summary>Leaves one raider of the largest load at home, and with the last one his ship.</summary>
    static bool TryShrink(Wave wave, float surplus)
    {
        if (LoadsOf(wave).Where(load => Fits(load, surplus)).MaxBy(static load => load.bountyWeight) is not { } load) return false;
        if (load.count > 1) load.count--;
        else if (LoadsOf(wave).Skip(1).Any()) Remove(load);
        else return false;
        return true;
    }

    static void Remove(ShipLoad load)
    {
        var (landing, group) = (load.landing!, load.landing!.shipGroup!);
        landing.loads.Remove(load);
        load.Object.Destroy();
        if (landing.loads.Count > 0) return;
        group.landings.Remove(landing);
        landing.Object.Destroy();
        if (group.landings.Count > 0) return;
        group.wave!.shipGroups.Remove(group);
        group.Object.Destroy();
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
