using Varnhold.Skerrywar.RaidGeneration;

namespace Varnhold.Skerrywar;

/// <summary>The raiders' attack on an island: waves of ships, planned when the player comes. The raid's clock lets them sail.</summary>
public sealed class Raid : IslandComponent, IIslandEnter, IIslandPlay, IIslandWipe
{
    /// <summary>Factor on what a level's waves are worth, for trying things out.</summary>
    public static float bountyScale = 1;

    /// <summary>A plan that all raids follow, for trying it out; null for raids that grow by chance.</summary>
    internal static RaidPlanning.RaidDef? handmade;

    /// <summary>Heard when the ships of a wave set sail.</summary>
    public event Action<int>? onWaveStarted;

    int coinsAllotted, currentWaveIndex;

    /// <summary>The waves in the order in which they come.</summary>
    public List<Wave> waves { get; private set; } = [];

    public List<VikingReference> enemyRoster { get; private set; } = [];

    /// <summary>Coins that a raider of cost 1 carries.</summary>
    public float coinsPerBountyUnit { get; private set; }

    /// <summary>Seconds for which the raid's clock has run.</summary>
    public float raidTime { get; private set; }

    public int TotalBountyWeight => waves.Sum(static wave => wave.bountyWeight);

    IEnumerable<Landing> Landings => waves.SelectMany(static wave => wave.shipGroups).SelectMany(static group => group.landings);

    // The raid's plan

    public IEnumerator<GenInfo> OnIslandEnter(Island island)
    {
        enemyRoster = island.levelNode.enemyReferences;
        var planner = new RaidPlanner(this, island);
        waves = planner.waves;
        return planner.Plan();
    }

    public Wave RandomWave() => waves[Chance.Main.Int(waves.Count)];

    /// <summary>Shares out the coins that all raiders carry together. The largest groups are served first.</summary>
    /// <param name="total">The number of coins.</param>
    public void AllotWaveCoins(int total)
    {
        var weight = TotalBountyWeight;
        coinsPerBountyUnit = weight > 0 ? total / (float)weight : 0;
        coinsAllotted = 0;
        foreach (var group in waves.SelectMany(static wave => wave.shipGroups).OrderBy(RaidPlanner.Weight).Reverse())
            foreach (var landing in group.landings.AsEnumerable().Reverse())
                foreach (var load in landing.loads.AsEnumerable().Reverse())
                {
                    load.coinShare = Math.Min((int)(coinsPerBountyUnit * load.bountyCost * load.count), total - coinsAllotted);
                    coinsAllotted += load.coinShare;
                }
    }

    // The battle

    public IEnumerator<GenInfo> OnIslandPlay(Island island)
    {
        yield return new("BeforeSpawnShips");
        foreach (var wave in waves) wave.GatherLandings();
        foreach (var landing in Landings)
        {
            landing.SpawnShip();
            yield return new("Spawning longships");
        }
        yield return new("Spawning raid");
    }

    /// <summary>Moves the raid's clock on by one frame.</summary>
    /// <returns>Whether a wave has started.</returns>
    public bool TickWaves()
    {
        if (currentWaveIndex >= waves.Count) return false;
        var lead = currentWaveIndex > 0 ? waves[0].leadTime : 0;
        raidTime += Time.Delta;
        var wave = waves[currentWaveIndex];
        if (wave.hasStarted)
        {
            if (wave.allLaunched) currentWaveIndex++;
            return false;
        }
        if (raidTime < wave.startTime - lead)
        {
            OnScreenDebug.Show(Wave.debugChannel, 0, 1, DebugVerbosity.Quiet,
                $"number {currentWaveIndex + 1} of {waves.Count} sets sail in {wave.startTime - lead - raidTime:0} s");
            return false;
        }
        StartCurrentWave();
        return true;
    }

    public void StartCurrentWave()
    {
        if (!waves.HasIndex(currentWaveIndex)) return;
        OnScreenDebug.Clear(Wave.debugChannel, 0);    // it waits no longer
        StartRoutine(waves[currentWaveIndex].Run());
        onWaveStarted?.Invoke(currentWaveIndex);
    }

    /// <summary>Number of the last wave that has started; −1 before the first.</summary>
    public int LatestStartedWaveIndex =>
        currentWaveIndex >= waves.Count ? waves.Count - 1 : waves[currentWaveIndex].hasStarted ? currentWaveIndex : currentWaveIndex - 1;

    public int LastWaveIndex => waves.Count - 1;

    /// <summary>Whether no more raiders are to come. This also holds for an island without any.</summary>
    public bool LastWaveLanded => waves.Count == 0 || waves[^1].allLanded;

    /// <summary>When a wave starts; 0 for a number without a wave.</summary>
    public float WaveStartTime(int index) => waves.HasIndex(index) ? waves[index].startTime : 0;

    /// <summary>Resets the raid, so that it can come once more.</summary>
    public IEnumerator<GenInfo> OnIslandWipe(Island island)
    {
        OnScreenDebug.Clear(Wave.debugChannel);
        (currentWaveIndex, raidTime, coinsAllotted) = (0, 0, 0);
        StopRoutines();
        foreach (var wave in waves) wave.Reset();
        foreach (var landing in Landings) landing.Reset();
        yield return new("Raid reset");
    }

    protected override void OnDestroy()
    {
        (waves, enemyRoster) = ([], []);
        onWaveStarted = null;
    }
}
