using Jitter2.Collision;

namespace Engine;

/// <summary>A solid on its way along a straight line. A ray is a ball of no size.</summary>
readonly struct Sweep(Solid moving, Vector3 direction)
{
    /// <summary>A solid that starts deeper than this in another has started inside; if it is less deep, the two only touch.</summary>
    const float Touch = 1e-4f;

    readonly Vector3 way = direction / direction.Length();

    public Solid Moving => moving;

    /// <summary>The direction with length 1.</summary>
    public Vector3 Way => way;

    /// <summary>Where the moving solid runs into another. It doesn't meet what it starts in, leaves or slides along.</summary>
    public bool Meets<T>(in T target, float length, out RayHit hit) where T : struct, ISolid
    {
        var isRay = moving.IsBall && moving.Radius + target.Radius == 0;
        return isRay ? MeetsRay(target, length, out hit) : MeetsSolid(target, length, out hit);
    }

    bool MeetsRay<T>(in T target, float length, out RayHit hit) where T : struct, ISolid
    {
        var met = target.Enters(moving.Centre, way, out var distance, out var normal);
        hit = new() { Point = moving.Centre + way * distance, Normal = normal, Distance = distance };
        return met && distance <= length;
    }

    /// <summary>
    /// Goes on step by step, as far as the gap and the present closing speed allow. Between solids that speed only ever falls, so no step
    /// jumps over the first touch, and a few steps come as near to it as numbers allow.
    /// </summary>
    bool MeetsSolid<T>(in T target, float length, out RayHit hit) where T : struct, ISolid
    {
        const int mostSteps = 32;
        const float exact = 1e-5f;
        hit = default;
        for (var step = 0; step < mostSteps; step++)
        {
            if (!Apart(target, moving.Centre + way * hit.Distance, out var point, out var normal, out var gap)) return step > 0;
            if (step == 0 && gap < -Touch) return false;
            var closing = -Vector3.Dot(normal, way);
            if (!(closing > 0)) return false;
            hit.Point = point;
            hit.Normal = normal;
            if (gap <= exact) break;
            hit.Distance += gap / closing;
            if (hit.Distance > length) return false;
        }
        return true;
    }

    /// <summary>The gap between the target and the moving solid once that is at <paramref name="centre"/>.</summary>
    /// <param name="point">The point on the target that is nearest to the moving solid.</param>
    /// <param name="normal">The direction out of the target.</param>
    /// <returns>Whether there is a gap; that of balls may also be negative.</returns>
    bool Apart<T>(in T target, Vector3 centre, out Vector3 point, out Vector3 normal, out float gap) where T : struct, ISolid
    {
        if (moving.IsBall)
        {
            var core = target.Nearest(centre);
            var between = Vector3.Distance(centre, core);
            normal = (centre - core) / between;
            point = core + normal * target.Radius;
            gap = between - moving.Radius - target.Radius;
            return between > 0;
        }
        var apart = NarrowPhase.Distance(moving, target, moving.Rotation, target.Rotation,
            centre, target.Centre, out _, out var onTarget, out var towards, out gap);
        point = onTarget;
        normal = -(Vector3)towards;
        return apart;
    }
}
