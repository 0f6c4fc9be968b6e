namespace Varnhold.Skerrywar.RaidGeneration;

/// <summary>The straight way of a ship from the fog to its beach, and back.</summary>
public struct ApproachRoute
{
    /// <summary>How far out the edge of the fog is looked for, and where ships start if there is none.</summary>
    const float searchDistance = 50, usualDistance = 6;

    /// <summary>Size of an island, in cells, from which on its fog is as deep as it gets.</summary>
    const float largeIsland = 15;

    readonly Fog fog;

    /// <param name="end">The place where the ship lands.</param>
    /// <param name="direction">The direction towards the land, with length 1.</param>
    public ApproachRoute(Vector3 end, Vector3 direction, float inboundSpeed, float outboundSpeed, Fog fog)
    {
        (this.end, this.direction, this.inboundSpeed, this.outboundSpeed, this.fog) = (end, direction, inboundSpeed, outboundSpeed, fog);
        var farOut = end - direction * searchDistance;
        start = fog.fogCollider is { } edge && edge.Raycast(farOut, direction, out var hit, searchDistance)
            ? hit.Point : end - direction * usualDistance;
    }

    /// <summary>Seconds by which the ship has to leave earlier to come out of the fog in time.</summary>
    public float fogLeadTime { get; private set; }

    public float inboundSpeed { get; }
    public float outboundSpeed { get; }
    public Vector3 direction { get; }

    /// <summary>The start of the way, out at sea.</summary>
    public Vector3 start { get; private set; }

    public Vector3 end { get; }

    public readonly float length => Vector3.Distance(start, end);

    /// <summary>Seconds that the ship needs to the beach.</summary>
    public readonly float inboundTime => length / inboundSpeed;
    public readonly float outboundTime => length / outboundSpeed;

    /// <summary>Lets the way start at the inner edge of the fog, which lies further out for larger islands.</summary>
    public void FitToFog()
    {
        var edge = Maths.Lerp(fog.innerRadius, fog.outerRadius, fog.island!.size.X / largeIsland);
        var depth = fog.outerRadius - edge;
        start += direction * depth;
        fogLeadTime = depth / inboundSpeed;
    }
}
