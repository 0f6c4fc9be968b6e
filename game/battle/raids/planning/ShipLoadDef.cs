namespace Varnhold.Skerrywar.RaidPlanning;

/// <summary>Raiders of one kind on a ship.</summary>
public struct ShipLoadDef
{
    public Squad? squadPrefab;
    public Agent? agentPrefab;
    public int numAgents;

    public readonly bool IsValid => squadPrefab.IsAlive() && agentPrefab.IsAlive() && numAgents > 0;

    /// <summary>What the raiders cost. Other agents cost nothing.</summary>
    public readonly int Cost => checked((agentPrefab.Alive()?.Get<VikingAgent>()?.raidCost ?? 0) * numAgents);
}
