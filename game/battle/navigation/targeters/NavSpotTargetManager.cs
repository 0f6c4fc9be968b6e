namespace Varnhold.Skerrywar;

/// <summary>Finds out, in the time that frames leave, where each ability could be aimed from each spot of the island.</summary>
/// <remarks>If an ability is aimed from a spot whose turn has not come yet, that spot's record is made at once.</remarks>
public sealed class NavSpotTargetManager : Component,
    IslandGameplayManager.IAwake, IslandGameplayManager.ISetupIsland, IslandGameplayManager.IWipeIsland
{
    /// <summary>How many records are kept ready: more than squads usually have abilities.</summary>
    public const int PoolSize = 12;

    const float budgetMs = 0.4f;

    readonly Stack<TargetRecordBuffer> bufferPool = new(PoolSize);
    readonly List<(NavSpotTargetableAbility ability, TargetRecordBuffer buffer)> registered = new(PoolSize);
    List<NavSpot> spots = [];

    public void OnAwake(IslandGameplayManager manager)
    {
        while (bufferPool.Count < PoolSize) bufferPool.Push(new());
    }

    public void OnSetup(Island island)
    {
        spots = island.navSpotter.spots;
        if (spots.Count > BitSet192.Capacity) Log.Warning($"Of {spots.Count} spots only {BitSet192.Capacity} can be aimed at");
        foreach (var buffer in bufferPool) buffer.EnsureCount(spots.Count);
        StartRoutine(SequenceSlicer.Slice(budgetMs, BuildTargetTables()));
    }

    public void OnWipe(Island island)
    {
        StopRoutines();
        foreach (var (_, buffer) in registered)
        {
            buffer.Clear();
            bufferPool.Push(buffer);
        }
        registered.Clear();
        spots = [];
    }

    /// <summary>Makes a table for an ability.</summary>
    public TargetRecordBuffer Register(NavSpotTargetableAbility ability)
    {
        if (!bufferPool.TryPop(out var buffer)) buffer = new();
        buffer.EnsureCount(spots.Count);
        registered.Add((ability, buffer));
        return buffer;
    }

    /// <summary>The spots that an ability can be aimed at from another one.</summary>
    public static TargetRecordBuffer.Record RecordFor(NavSpotTargetableAbility ability, NavSpot from, TargetRecordBuffer buffer)
    {
        if (buffer.records[from.index].errorTerm is null)
            for (var steps = FillRecord(ability.targeter, from, from.navSpotter.spots, buffer); steps.MoveNext();) { }
        return buffer.records[from.index];
    }

    /// <summary>Fills the tables for as long as the island is played on, since squads may get abilities at any time.</summary>
    IEnumerator<bool> BuildTargetTables()
    {
        for (var next = 0; ; next++)
        {
            while (next >= registered.Count) yield return true;
            var (ability, buffer) = registered[next];
            // The player may well aim before the squad has moved.
            foreach (var from in (IEnumerable<NavSpot>)(ability.Alive()?.squad.HeroNavSpot is { } own ? [own, .. spots] : spots))
            {
                if (!ability.IsAlive()) break;
                if (buffer.records[from.index].errorTerm is not null) continue;
                for (var steps = FillRecord(ability.targeter, from, spots, buffer); steps.MoveNext();) yield return false;
            }
        }
    }

    /// <summary>Fills the record of one spot. Each step looks at one spot to aim at.</summary>
    static IEnumerator<bool> FillRecord(ITargeter targeter, NavSpot from, List<NavSpot> spots, TargetRecordBuffer buffer)
    {
        var targets = new BitSet192();
        var best = ITargeter.noReason;
        for (var i = 0; i < Math.Min(spots.Count, BitSet192.Capacity); i++)
        {
            var reason = best;
            targets.Set(i, targeter.IsTargetable(from, spots[i], ref reason));
            best = Math.Max(best, reason);
            yield return false;
        }
        var term = targets.Any ? "" : best == ITargeter.noReason ? ITargeter.noTargets : targeter.GetErrorTerm(best);
        buffer.records[from.index] = new(targets, term);
    }
}
