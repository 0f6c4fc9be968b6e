namespace Varnhold.Skerrywar;

/// <summary>Finds out, in the time that frames leave, where each ability could be aimed from each spot of the island.</summary>
/// <remarks>
/// The spots around the squads come first. If the player aims from one whose turn has not come yet, its targets show up within a few
/// frames.
/// </remarks>
public sealed class NavSpotTargetManager : Component,
    IslandGameplayManager.IAwake, IslandGameplayManager.ISetupIsland, IslandGameplayManager.IWipeIsland
{
    /// <summary>How many records are kept ready: more than squads usually have abilities.</summary>
    public const int PoolSize = 12;

    /// <summary>Time for this work in each frame, and what is added while the player waits for it.</summary>
    const float budgetMs = 0.4f, hurryMs = 1;

    readonly Stack<TargetRecordBuffer> bufferPool = new(PoolSize);
    readonly List<(NavSpotTargetableAbility ability, TargetRecordBuffer buffer)> registered = new(PoolSize);
    List<NavSpot> spots = [];
    int lastHurry = -1;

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

    /// <summary>What is known of the spots that an ability can be aimed at from another one.</summary>
    public TargetRecordBuffer.Record RecordFor(NavSpotTargetableAbility ability, NavSpot from, TargetRecordBuffer buffer)
    {
        if (!buffer.records[from.index].IsComplete && lastHurry != Time.Frame)
        {
            lastHurry = Time.Frame;
            SequenceSlicer.Slice(hurryMs, FillRecord(ability, from, buffer)).MoveNext();
        }
        return buffer.records[from.index];
    }

    /// <summary>Fills the tables for as long as the island is played on, since squads may get abilities at any time.</summary>
    IEnumerator<bool> BuildTargetTables()
    {
        while (true)
        {
            if (NextToFill() is (var ability, var from, var buffer))
                for (var steps = FillRecord(ability, from, buffer); steps.MoveNext();) yield return false;
            else yield return true;
        }
    }

    /// <summary>The open record whose spot is nearest to the squad that has the ability.</summary>
    (NavSpotTargetableAbility, NavSpot, TargetRecordBuffer)? NextToFill()
    {
        var (next, nearest) = (((NavSpotTargetableAbility, NavSpot, TargetRecordBuffer)?)null, float.MaxValue);
        foreach (var (ability, buffer) in registered)
        {
            if (ability.Alive()?.squad.HeroAgent is not { } hero) continue;
            foreach (var from in spots)
            {
                if (buffer.records[from.index].IsComplete) continue;
                var distance = Vector3.DistanceSquared(from.Transform.Position, hero.worldPosition);
                if (distance < nearest) (next, nearest) = ((ability, from, buffer), distance);
            }
        }
        return next;
    }

    /// <summary>Goes on with the record of one spot. Each step looks at one spot to aim at.</summary>
    IEnumerator<bool> FillRecord(NavSpotTargetableAbility ability, NavSpot from, TargetRecordBuffer buffer)
    {
        var count = Math.Min(spots.Count, BitSet192.Capacity);
        while (ability.IsAlive() && buffer.records[from.index] is { IsComplete: false } record)
        {
            if (record.looked < count)
            {
                var (targets, reason) = (record.targets, record.reason);
                targets.Set(record.looked, ability.targeter.IsTargetable(from, spots[record.looked], ref reason));
                record = record with { targets = targets, looked = record.looked + 1, reason = Math.Max(record.reason, reason) };
            }
            else if (record.targets.Any) record.errorTerm = "";
            else if (record.reason == ITargeter.noReason) record.errorTerm = ITargeter.noTargets;
            else record.errorTerm = ability.targeter.GetErrorTerm(record.reason);
            buffer.records[from.index] = record;
            yield return false;
        }
    }
}
