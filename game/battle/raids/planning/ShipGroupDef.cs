namespace Varnhold.Skerrywar.RaidPlanning;

/// <summary>Ships that land side by side.</summary>
public struct ShipGroupDef
{
    public List<ShipDef> ships;

    public readonly bool IsValid => ships.TrueForAll(static ship => ship.IsValid);

    public readonly int AgentCount => ships.Sum(static ship => ship.AgentCount);

    public readonly int Cost => ships.Sum(static ship => ship.Cost);
}
