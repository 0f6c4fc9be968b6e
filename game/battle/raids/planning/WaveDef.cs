namespace Varnhold.Skerrywar.RaidPlanning;

/// <summary>Ships that come in one wave.</summary>
public sealed class WaveDef
{
    public List<ShipGroupDef> shipGroups = [];

    public bool IsValid => shipGroups.TrueForAll(static group => group.IsValid);

    public int Cost => shipGroups.Sum(static group => group.Cost);

    /// <summary>Seconds from the first ship to the last. The wave needs at least one.</summary>
    public float duration => Delays.Max() - firstDelay;

    public float firstDelay => Delays.Min();

    /// <summary>Seconds after this wave before the next one may come.</summary>
    public float timePadding => duration + 20 + 0.1f * Cost;

    IEnumerable<float> Delays => shipGroups.SelectMany(static group => group.ships).Select(static ship => ship.delayTime);
}
