using Jitter2.LinearMath;

namespace Engine;

/// <summary>A piece of a surface. Its front is where the corners follow clockwise.</summary>
readonly struct Triangle(Vector3 a, Vector3 b, Vector3 c) : ISolid
{
    public Vector3 Centre => (a + b + c) / 3;
    public Quaternion Rotation => Quaternion.Identity;
    public float Radius => 0;

    /// <summary>Out of the front; its length is twice the area.</summary>
    public Vector3 Front => Vector3.Cross(b - a, c - a);

    public Vector3 Nearest(Vector3 point)
    {
        // The corner or edge whose outer region holds the point, else its foot on the plane.
        Vector3 ab = b - a, ac = c - a;
        Vector3 fromA = point - a, fromB = point - b, fromC = point - c;
        float abA = Vector3.Dot(ab, fromA), acA = Vector3.Dot(ac, fromA);
        if (abA <= 0 && acA <= 0) return a;
        float abB = Vector3.Dot(ab, fromB), acB = Vector3.Dot(ac, fromB);
        if (abB >= 0 && acB <= abB) return b;
        float abC = Vector3.Dot(ab, fromC), acC = Vector3.Dot(ac, fromC);
        if (acC >= 0 && abC <= acC) return c;

        var outsideAb = abA * acB - abB * acA;
        if (outsideAb <= 0 && abA >= 0 && abB <= 0) return a + ab * (abA / (abA - abB));
        var outsideAc = abC * acA - abA * acC;
        if (outsideAc <= 0 && acA >= 0 && acC <= 0) return a + ac * (acA / (acA - acC));
        var outsideBc = abB * acC - abC * acB;
        float alongB = acB - abB, alongC = abC - acC;
        if (outsideBc <= 0 && alongB >= 0 && alongC >= 0) return b + (c - b) * (alongB / (alongB + alongC));

        var all = outsideAb + outsideAc + outsideBc;
        return a + ab * (outsideAc / all) + ac * (outsideAb / all);
    }

    public bool Enters(Vector3 from, Vector3 way, out float distance, out Vector3 normal)
    {
        // With the line as one axis and two edges as the others, the corners are at (0, 0), (1, 0) and (0, 1).
        Vector3 ab = b - a, ac = c - a;
        var across = Vector3.Cross(way, ac);
        var scale = Vector3.Dot(ab, across);
        var start = from - a;
        var u = Vector3.Dot(start, across) / scale;
        var turned = Vector3.Cross(start, ab);
        var v = Vector3.Dot(way, turned) / scale;
        distance = Vector3.Dot(ac, turned) / scale;
        normal = Front / Front.Length();
        const float seam = -1e-5f;   // so that no line slips through between two triangles
        return u >= seam && v >= seam && 1 - u - v >= seam && distance >= 0;   // never for a line along the plane, which gives NaN
    }

    public void SupportMap(in JVector direction, out JVector result)
    {
        Vector3 towards = direction;
        float toA = Vector3.Dot(a, towards), toB = Vector3.Dot(b, towards), toC = Vector3.Dot(c, towards);
        result = (toA >= toB && toA >= toC ? a : toB >= toC ? b : c) - Centre;
    }

    public void GetCenter(out JVector point) => point = default;
}
