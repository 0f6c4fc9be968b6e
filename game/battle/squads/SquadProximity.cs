namespace Varnhold.Skerrywar;

/// <summary>Knows which enemy squads are near its own. In each frame it looks at one squad.</summary>
public sealed class SquadProximity : SquadComponent
{
    /// <summary>How near an enemy squad has to be, measured between the boxes of the two squads.</summary>
    public float radius = 3;

    int scanIndex;

    public List<Squad> nearbySquads { get; } = [];

    protected override void OnUpdate()
    {
        var all = Squad.activeSquads;
        if (all.Count == 0 || squad is not { } own) return;
        scanIndex = (scanIndex + 1) % all.Count;
        var other = all[scanIndex];
        nearbySquads.RemoveAll(static squad => squad.IsDestroyed);
        if (other.faction == own.faction) return;
        if (!IsNear(own.bounds, other.bounds)) nearbySquads.Remove(other);
        else if (!nearbySquads.Contains(other)) nearbySquads.Add(other);
    }

    bool IsNear(Box own, Box other) =>
        own.Intersects(other) || Vector3.DistanceSquared(own.ClosestPoint(other.Centre), other.ClosestPoint(own.Centre)) < radius * radius;

    protected override void OnDestroy() => nearbySquads.Clear();
}
