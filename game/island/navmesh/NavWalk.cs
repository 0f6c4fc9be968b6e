namespace Varnhold.Skerrywar;

/// <summary>
/// A walk over the ground towards a point: from triangle to triangle as long as that leads nearer, along the rim where the
/// ground ends.
/// </summary>
struct NavWalk(Vector2 start, Vector2 target)
{
    float nearest = float.MaxValue;   // squared distance to the target
    NavEdge? lastSide;

    public NavTriangle? triangle { get; private set; }

    public Vector2 point { get; private set; }

    public readonly bool hasArrived => nearest == 0;

    public readonly NavEdge? stoppedBy => hasArrived ? null : lastSide;

    public void Enter(NavTriangle at)
    {
        if (hasArrived) return;
        var closest = at.ClosestPoint(target, out var slot, out var side, out var corner);
        var distance = side is null ? 0 : Vector2.DistanceSquared(closest, target);
        if (distance >= nearest)
        {
            // At a corner of the rim, the side through which the last triangle was left may be an inner one.
            if (distance == nearest && side!.isBorder && !lastSide!.isBorder) lastSide = side;
            return;
        }
        nearest = distance;
        triangle = at;
        point = closest;
        lastSide = side;
        if (side is null) return;

        if (at.neighbours[slot] is { } next) Enter(next);
        else
        {
            // Along the rim the walk goes on in the direction in which it came.
            var along = Vector2.Dot(target - start, side.direction2D);
            if (along != 0) corner = along > 0 ? side.VertexB : side.VertexA;
        }
        if (corner is null) return;
        var around = corner.triangles;
        for (var i = 0; i < around.Count && !hasArrived; i++)
            if (around[i] != at) Enter(around[i]);
    }
}
