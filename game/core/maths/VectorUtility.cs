namespace Varnhold.Skerrywar;

/// <summary>
/// Arithmetic with points and directions that the game has beyond the engine's. Angles are radians unless a name says degrees.
/// </summary>
public static class VectorUtility
{
    // Whole numbers and grids

    public static Vector2 Floor(this Vector2 v) => new(MathF.Floor(v.X), MathF.Floor(v.Y));
    public static Vector3 Floor(this Vector3 v) => new(MathF.Floor(v.X), MathF.Floor(v.Y), MathF.Floor(v.Z));

    public static Vector2 Ceil(this Vector2 v) => new(MathF.Ceiling(v.X), MathF.Ceiling(v.Y));

    public static Int2 FloorToInt(this Vector2 v) => new((int)MathF.Floor(v.X), (int)MathF.Floor(v.Y));
    public static Int3 FloorToInt(this Vector3 v) => (Int3)v.Floor();

    /// <summary>To the nearest whole numbers, halves to the even ones.</summary>
    public static Vector2 Round(this Vector2 v) => Vector2.Round(v);
    public static Vector3 Round(this Vector3 v) => Vector3.Round(v);
    public static Int3 RoundToInt(this Vector3 v) => new(Maths.Round(v.X), Maths.Round(v.Y), Maths.Round(v.Z));

    public static int MaxAbsComponent(this Int3 v) => Math.Max(Math.Abs(v.x), Math.Max(Math.Abs(v.y), Math.Abs(v.z)));
    public static float MaxAbsComponent(this Vector3 v) => Math.Max(Math.Abs(v.X), Math.Max(Math.Abs(v.Y), Math.Abs(v.Z)));

    public static int CellCount(this Int3 size) => size.x * size.y * size.z;

    /// <summary>The place of a cell in a list of all cells of a grid, x first and z last.</summary>
    public static int FlatIndex(Int3 cell, Int3 size) => cell.x + size.x * (cell.y + size.y * cell.z);

    public static Int3 UnflattenIndex(int index, Int3 size) => new(index % size.x, index / size.x % size.y, index / (size.x * size.y));

    /// <summary>A power of a whole number, which wraps around when it gets too large. 1 for an exponent below 1.</summary>
    public static int IntPow(int number, int exponent)
    {
        var result = 1;
        for (; exponent > 0; exponent--) result *= number;
        return result;
    }

    // Between numbers

    /// <summary>
    /// Where a value lies in one range, taken over to another one. Ranges may be reversed; what is outside stays at the end.
    /// </summary>
    public static float Remap(float value, float inMin, float inMax, float outMin, float outMax) => inMax > inMin
        ? Maths.Lerp(outMin, outMax, Maths.InverseLerp(inMin, inMax, value))
        : Maths.Lerp(outMax, outMin, Maths.InverseLerp(inMax, inMin, value));

    public static Vector2 Remap(Vector2 value, Vector2 inMin, Vector2 inMax, Vector2 outMin, Vector2 outMax) => new(
        Remap(value.X, inMin.X, inMax.X, outMin.X, outMax.X), Remap(value.Y, inMin.Y, inMax.Y, outMin.Y, outMax.Y));

    public static Vector3 Remap(Vector3 value, Vector3 inMin, Vector3 inMax, Vector3 outMin, Vector3 outMax) => new(
        Remap(value.X, inMin.X, inMax.X, outMin.X, outMax.X),
        Remap(value.Y, inMin.Y, inMax.Y, outMin.Y, outMax.Y),
        Remap(value.Z, inMin.Z, inMax.Z, outMin.Z, outMax.Z));

    /// <summary>Where each component lies between two others, 0 to 1; 0 where these are equal.</summary>
    public static Vector3 Remap(Vector3 value, Vector3 from, Vector3 to) => new(
        Maths.InverseLerp(from.X, to.X, value.X), Maths.InverseLerp(from.Y, to.Y, value.Y), Maths.InverseLerp(from.Z, to.Z, value.Z));

    /// <summary>
    /// Like <see cref="Remap(float, float, float, float, float)"/>, going on beyond the
    /// ends; <paramref name="outMin"/> for a range without width.
    /// </summary>
    public static float RemapUnclamped(float value, float inMin, float inMax, float outMin, float outMax) =>
        inMax - inMin == 0 ? outMin : (value - inMin) * (outMax - outMin) / (inMax - inMin) + outMin;

    public static Vector2 RemapUnclamped(Vector2 value, Vector2 from, Vector2 to) => new(
        RemapUnclamped(value.X, from.X, to.X, 0, 1), RemapUnclamped(value.Y, from.Y, to.Y, 0, 1));

    /// <summary>A point between two others, each component on its own part of the way.</summary>
    public static Vector3 LerpPerComponent(Vector2 a, Vector2 b, Vector2 t) =>
        (a + (b - a) * Vector2.Clamp(t, Vector2.Zero, Vector2.One)).WithZ();
    public static Vector3 LerpPerComponent(Vector3 a, Vector3 b, Vector3 t) => a + (b - a) * Vector3.Clamp(t, Vector3.Zero, Vector3.One);
    public static Vector4 LerpPerComponent(Vector4 a, Vector4 b, Vector4 t) => a + (b - a) * Vector4.Clamp(t, Vector4.Zero, Vector4.One);

    /// <summary>A bent way from 0 to 1: with a power above 1 it starts slowly.</summary>
    public static float PowerCurve(float t, float power) => MathF.Pow(Math.Clamp(t, 0, 1), power);

    /// <summary>A value on a bent way, see <see cref="PowerCurve"/>. Mind the order: the goal comes first.</summary>
    public static float PowerLerp(float to, float from, float t, float power) => Maths.Lerp(from, to, PowerCurve(t, power));
    public static Vector2 PowerLerp(Vector2 to, Vector2 from, float t, float power) => Maths.Lerp(from, to, PowerCurve(t, power));
    public static Vector3 PowerLerp(Vector3 to, Vector3 from, float t, float power) => Maths.Lerp(from, to, PowerCurve(t, power));

    /// <summary>Adds light to light: brighter than both, and 1 where one of them is.</summary>
    public static float Screen(float a, float b) => 1 - (1 - a) * (1 - b);
    public static Vector2 Screen(Vector2 a, Vector2 b) => Vector2.One - (Vector2.One - a) * (Vector2.One - b);
    public static Vector3 Screen(Vector3 a, Vector3 b) => Vector3.One - (Vector3.One - a) * (Vector3.One - b);
    public static Vector4 Screen(Vector4 a, Vector4 b) => Vector4.One - (Vector4.One - a) * (Vector4.One - b);

    // Directions

    /// <summary>Turns a vector counter-clockwise.</summary>
    public static Vector2 RotateDegrees(this Vector2 v, float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * Maths.DegreesToRadians);
        return new(v.X * cos - v.Y * sin, v.X * sin + v.Y * cos);
    }

    /// <summary>The vector after a quarter turn clockwise.</summary>
    public static Vector2 Perpendicular(this Vector2 v) => new(v.Y, -v.X);

    /// <summary>The angle of a vector, clockwise from up, −π to π.</summary>
    public static float Heading(this Vector2 v) => MathF.Atan2(v.X, v.Y);

    /// <summary>
    /// The angle between two unit vectors; negative if the way from one to the other turns about <paramref name="axis"/> as the cross
    /// product does.
    /// </summary>
    public static float SignedAngle(Vector3 from, Vector3 to, Vector3 axis)
    {
        // Rounding may take the product of two unit vectors beyond 1.
        var angle = MathF.Acos(Math.Clamp(Vector3.Dot(from, to), -1, 1));
        return Vector3.Dot(Vector3.Cross(from, to), axis) >= 0 ? -angle : angle;
    }

    /// <summary>Takes away, by the share <paramref name="k"/>, the part of a movement that goes against a wall's normal.</summary>
    public static Vector2 ClipAgainst(this Vector2 v, Vector2 normal, float k)
    {
        if (Vector2.Dot(v, normal) >= 0) return v;
        var n = normal.Normalised();
        return v - n * Vector2.Dot(v, n) * k;
    }

    public static Vector3 ClipAgainst(this Vector3 v, Vector3 normal, float k)
    {
        if (Vector3.Dot(v, normal) >= 0) return v;
        var n = normal.Normalised();
        return v - n * Vector3.Dot(v, n) * k;
    }

    // Points and areas

    public static bool IsNaN(this Vector3 v) => float.IsNaN(v.X) || float.IsNaN(v.Y) || float.IsNaN(v.Z);

    /// <summary>Whether two points are nearer to each other than a radius.</summary>
    public static bool IsWithin(this Vector3 a, Vector3 b, float radius) => Vector3.DistanceSquared(a, b) < radius * radius;

    /// <summary>Whether a point is in a box, whose faces belong to it.</summary>
    public static bool InBox(Vector3 min, Vector3 max, Vector3 point) =>
        Vector3.LessThanOrEqualAll(min, point) && Vector3.LessThanOrEqualAll(point, max);

    /// <summary>The smallest rectangle around both.</summary>
    public static Rect Union(Rect a, Rect b) => Rect.Between(Vector2.Min(a.Min, b.Min), Vector2.Max(a.Max, b.Max));

    /// <summary>
    /// How much each corner of a triangle counts at a point; the sum is 1. A point outside gets the weights of one at the rim.
    /// </summary>
    public static Vector3 Barycentric(Vector3 point, Vector3 a, Vector3 b, Vector3 c)
    {
        Vector3 ab = b - a, ac = c - a, ap = point - a;
        float bb = Vector3.Dot(ab, ab), bc = Vector3.Dot(ab, ac), cc = Vector3.Dot(ac, ac);
        float pb = Vector3.Dot(ap, ab), pc = Vector3.Dot(ap, ac);
        var area = bb * cc - bc * bc;
        var ofB = (cc * pb - bc * pc) / area;
        var ofC = (bb * pc - bc * pb) / area;
        var weights = Vector3.Clamp(new(1 - ofB - ofC, ofB, ofC), Vector3.Zero, Vector3.One);
        return weights / (weights.X + weights.Y + weights.Z);
    }

    // Curves

    public static Vector2 Bezier(Vector2 p0, Vector2 p1, Vector2 p2, float t)
    {
        var s = 1 - t;
        return p0 * (s * s) + p1 * (2 * s * t) + p2 * (t * t);
    }

    public static Vector3 Bezier(Vector3 p0, Vector3 p1, Vector3 p2, float t)
    {
        var s = 1 - t;
        return p0 * (s * s) + p1 * (2 * s * t) + p2 * (t * t);
    }

    public static Vector2 Bezier(Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3, float t)
    {
        var s = 1 - t;
        return p0 * (s * s * s) + p1 * (3 * s * s * t) + p2 * (3 * s * t * t) + p3 * (t * t * t);
    }

    public static Vector3 Bezier(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t)
    {
        var s = 1 - t;
        return p0 * (s * s * s) + p1 * (3 * s * s * t) + p2 * (3 * s * t * t) + p3 * (t * t * t);
    }

    public static Vector2 BezierTangent(Vector2 p0, Vector2 p1, Vector2 p2, float t) => (p1 - p0) * (2 * (1 - t)) + (p2 - p1) * (2 * t);

    // Straight lines between two points

    public static Vector3 ClosestPointOnSegment(Vector3 a, Vector3 b, Vector3 point)
    {
        var way = b - a;
        return a.Near(b) ? a : a + way * Math.Clamp(Vector3.Dot(point - a, way) / way.LengthSquared(), 0, 1);
    }

    public static float DistanceToSegment(Vector2 a, Vector2 b, Vector2 point)
    {
        var way = b - a;
        var length = way.LengthSquared();
        var t = length == 0 ? 0 : Math.Clamp(Vector2.Dot(point - a, way) / length, 0, 1);
        return Vector2.Distance(point, a + way * t);
    }

    public static bool SegmentsIntersect(Vector2 a1, Vector2 a2, Vector2 b1, Vector2 b2) => SegmentsIntersect(a1, a2, b1, b2, out _);

    /// <summary>
    /// Whether two segments meet, and where. Touching is enough, but parallel segments never meet, even if one lies on the other.
    /// </summary>
    public static bool SegmentsIntersect(Vector2 a1, Vector2 a2, Vector2 b1, Vector2 b2, out Vector2 meeting)
    {
        Vector2 a = a2 - a1, b = b2 - b1, between = b1 - a1;
        float turn = Vector2.Cross(a, b), alongA = Vector2.Cross(between, b), alongB = Vector2.Cross(between, a);
        if (turn < 0) (turn, alongA, alongB) = (-turn, -alongA, -alongB);
        meeting = default;
        if (!(turn > 0 && alongA >= 0 && alongA <= turn && alongB >= 0 && alongB <= turn)) return false;
        meeting = a1 + a * (alongA / turn);
        return true;
    }

    /// <summary>The shortest way between two segments.</summary>
    public static float SegmentDistance(Vector3 a0, Vector3 a1, Vector3 b0, Vector3 b1)
    {
        Vector3 a = a1 - a0, b = b1 - b0, between = a0 - b0;
        float aa = a.LengthSquared(), ab = Vector3.Dot(a, b), bb = b.LengthSquared();
        if (aa == 0) return Vector3.Distance(a0, ClosestPointOnSegment(b0, b1, a0));

        // The nearest point of the endless lines, drawn back onto the first segment and then onto the second
        var area = aa * bb - ab * ab;
        var s = area <= aa * bb * 1e-6f ? 0 : Math.Clamp((ab * Vector3.Dot(b, between) - bb * Vector3.Dot(a, between)) / area, 0, 1);
        var onB = ClosestPointOnSegment(b0, b1, a0 + a * s);
        return Vector3.Distance(onB, ClosestPointOnSegment(a0, a1, onB));
    }

    // Boxes

    /// <summary>Whether a triangle touches a box: there is no direction in which one could look between them.</summary>
    public static bool TriangleIntersectsBox(Box box, Vector3 a, Vector3 b, Vector3 c)
    {
        (a, b, c) = (a - box.Centre, b - box.Centre, c - box.Centre);
        var half = box.HalfSize;
        if (Vector3.GreaterThanAny(Vector3.Min(a, Vector3.Min(b, c)), half)) return false;
        if (Vector3.LessThanAny(Vector3.Max(a, Vector3.Max(b, c)), -half)) return false;
        Vector3 ab = b - a, bc = c - b, ca = a - c;
        return !IsBetween(Vector3.Cross(ab, bc)) && !IsBesideEdge(ab) && !IsBesideEdge(bc) && !IsBesideEdge(ca);

        bool IsBesideEdge(Vector3 edge) =>
            IsBetween(new(0, -edge.Z, edge.Y)) || IsBetween(new(edge.Z, 0, -edge.X)) || IsBetween(new(-edge.Y, edge.X, 0));

        bool IsBetween(Vector3 axis)
        {
            float atA = Vector3.Dot(axis, a), atB = Vector3.Dot(axis, b), atC = Vector3.Dot(axis, c);
            var reach = Vector3.Dot(Vector3.Abs(axis), half);
            return Math.Min(atA, Math.Min(atB, atC)) > reach || Math.Max(atA, Math.Max(atB, atC)) < -reach;
        }
    }
}
