namespace Varnhold.Skerrywar.RaidPlanning;

/// <summary>Names the ships of all tokens below it.</summary>
public sealed class RaidShipList : Component
{
    public List<Longship> ships = [];
}
