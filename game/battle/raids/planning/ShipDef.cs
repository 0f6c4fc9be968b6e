namespace Varnhold.Skerrywar.RaidPlanning;

/// <summary>A ship with all raiders whom it brings.</summary>
public struct ShipDef
{
    /// <summary>Seconds by which the ship comes later than its wave begins.</summary>
    public float delayTime;

    public Longship? shipPrefab;
    public List<ShipLoadDef> load;

    public readonly bool IsValid => shipPrefab.IsAlive() && delayTime >= 0 && load.TrueForAll(static part => part.IsValid);

    public readonly int AgentCount => load.Sum(static part => part.numAgents);

    public readonly int Cost => load.Sum(static part => part.Cost);
}
