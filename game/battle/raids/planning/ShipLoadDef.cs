namespace Varnhold.Skerrywar.RaidPlanning;

/// <summary>Raiders of one kind aboard.</summary>
public struct ShipLoadDef
{
    public Squad? squadPrefab;
    public Agent? agentPrefab;
    public int numAgents;

    public readonly bool IsValid => squadPrefab.IsAlive() && agentPrefab.IsAlive() && numAgents > 0;

    /// <summary>Only raiders cost anything.</summary>
    public readonly int Cost => checked((agentPrefab.Alive()?.Get<VikingAgent>()?.raidCost ?? 0) * numAgents);
}
