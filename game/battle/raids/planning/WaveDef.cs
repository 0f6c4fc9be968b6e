namespace Varnhold.Skerrywar.RaidPlanning;

/// <summary>Ships that come together.</summary>
public sealed class WaveDef
{
    public List<ShipGroupDef> shipGroups = [];

    public bool IsValid => shipGroups.TrueForAll(static group => group.IsValid);

    public int Cost => shipGroups.Sum(static group => group.Cost);

    /// <summary>Seconds between its first ship and its last. It needs one.</summary>
    public float duration => Delays.Max() - Delays.Min();

    /// <summary>Seconds that it takes until the next wave may come.</summary>
    public float timePadding => duration + 20 + 0.1f * Cost;

    IEnumerable<float> Delays => shipGroups.SelectMany(static group => group.ships).Select(static ship => ship.delayTime);
}
