using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>A piece of the world without dents: a core and everything closer to it than a radius.</summary>
interface ISolid : ISupportMappable
{
    Vector3 Centre { get; }
    Quaternion Rotation { get; }
    float Radius { get; }

    /// <summary>The point of the core nearest to another.</summary>
    Vector3 Nearest(Vector3 point);

    /// <summary>Where a line comes into the core from outside.</summary>
    bool Enters(Vector3 from, Vector3 way, out float distance, out Vector3 normal);
}

/// <summary>A turned box with a radius around it. Without radius it is a box, without size a ball, as a line a capsule.</summary>
readonly struct Solid(Vector3 centre, Quaternion rotation, Vector3 half, float radius) : ISolid
{
    public static Solid Ball(Vector3 centre, float radius) => new(centre, Quaternion.Identity, Vector3.Zero, radius);

    public Vector3 Centre => centre;
    public Quaternion Rotation => rotation;
    public Vector3 Half => half;
    public float Radius => radius;

    public bool IsBall => half is { X: 0, Y: 0, Z: 0 };

    /// <summary>One of the eight corners of the core.</summary>
    public Vector3 Corner(int number)
    {
        var signs = new Vector3((number & 1) - 0.5f, (number & 2) - 1, (number & 4) / 2f - 1);
        return centre + Vector3.Transform(Vector3.CopySign(half, signs), rotation);
    }

    public Box Bounds
    {
        get
        {
            var x = Vector3.Transform(new(half.X, 0, 0), rotation);
            var y = Vector3.Transform(new(0, half.Y, 0), rotation);
            var z = Vector3.Transform(new(0, 0, half.Z), rotation);
            return new(centre, Vector3.Abs(x) + Vector3.Abs(y) + Vector3.Abs(z) + new Vector3(radius));
        }
    }

    public Vector3 Nearest(Vector3 point)
    {
        if (IsBall) return centre;
        var local = Vector3.Transform(point - centre, Quaternion.Conjugate(rotation));
        return centre + Vector3.Transform(Vector3.Clamp(local, -half, half), rotation);
    }

    public bool Contains(Vector3 point)
    {
        var local = Vector3.Transform(point - centre, Quaternion.Conjugate(rotation));
        return Vector3.Max(Vector3.Abs(local) - half, Vector3.Zero).LengthSquared() <= radius * radius;
    }

    public bool Enters(Vector3 from, Vector3 way, out float distance, out Vector3 normal)
    {
        var toLocal = Quaternion.Conjugate(rotation);
        var start = Vector3.Transform(from - centre, toLocal);
        var pace = Vector3.Transform(way, toLocal);
        float enter = float.NegativeInfinity, leave = float.PositiveInfinity;
        normal = default;
        var through = Between(start.X, pace.X, half.X, ref enter, ref leave, ref normal, new(-pace.X, 0, 0))
            && Between(start.Y, pace.Y, half.Y, ref enter, ref leave, ref normal, new(0, -pace.Y, 0))
            && Between(start.Z, pace.Z, half.Z, ref enter, ref leave, ref normal, new(0, 0, -pace.Z));
        distance = enter;
        if (!through || !(enter >= 0)) return false;
        normal = Vector3.Transform(normal / normal.Length(), rotation);
        return true;
    }

    /// <summary>
    /// Narrows a line down to the part between two opposite sides. The sides belong to the box, so that no line slips through a seam.
    /// </summary>
    static bool Between(float start, float pace, float half, ref float enter, ref float leave, ref Vector3 normal, Vector3 against)
    {
        if (pace == 0) return Math.Abs(start) <= half;
        var side = MathF.CopySign(half, pace);
        var near = (-side - start) / pace;
        leave = Math.Min(leave, (side - start) / pace);
        if (near > enter)
        {
            enter = near;
            normal = against;
        }
        return enter <= leave;
    }

    /// <summary>The farthest point in a direction, both as the box sees them before it is turned.</summary>
    public void SupportMap(in JVector direction, out JVector result)
    {
        Vector3 towards = direction;
        var farthest = Vector3.CopySign(half, towards);
        if (radius > 0) farthest += towards * (radius / towards.Length());
        result = farthest;
    }

    public void GetCenter(out JVector point) => point = default;
}
