namespace Varnhold.Skerrywar;

/// <summary>Small questions and changes to values that everybody has.</summary>
public static class CommonExtensions
{
    // Vectors and colours

    /// <summary>Whether no component of the vector has a fraction.</summary>
    public static bool IsIntegral(this Vector3 v) => v.Equals(Vector3.Truncate(v));

    public static Vector3 ClampMagnitude(this Vector3 v, float max) => v.LengthSquared() > max * max ? v.Normalised() * max : v;

    /// <summary>Lengthens a vector that is shorter than a minimum. The zero vector stays, since it has no direction.</summary>
    public static Vector3 MinMagnitude(this Vector3 v, float min) => v.LengthSquared() < min * min ? v.Normalised() * min : v;

    /// <summary>Red, green, blue and opacity are 0 to 3; any other channel is 0.</summary>
    public static float GetChannel(this Colour colour, int channel) => channel is >= 0 and < 4 ? colour.Vector[channel] : 0;

    /// <summary>The colour with one channel changed, or as it is if there is no such channel.</summary>
    public static Colour SetChannel(this Colour colour, int channel, float value) => channel switch
    {
        0 => new(value, colour.G, colour.B, colour.A),
        1 => new(colour.R, value, colour.B, colour.A),
        2 => new(colour.R, colour.G, value, colour.A),
        3 => colour.WithAlpha(value),
        _ => colour,
    };

    // Boxes

    /// <summary>The part that both boxes cover. Boxes that don't meet give one with a negative size.</summary>
    public static Box Intersection(this Box a, Box b)
    {
        Vector3 min = Vector3.Max(a.Min, b.Min), max = Vector3.Min(a.Max, b.Max);
        return new((min + max) / 2, (max - min) / 2);
    }

    public static bool ContainsBounds(this Box outer, Box inner) => outer.Contains(inner.Min) && outer.Contains(inner.Max);

    /// <summary>The matrix that takes the unit cube around the origin to the box.</summary>
    public static Matrix4x4 ToMatrix(this Box box) => Matrix4x4.CreateScale(box.Size) * Matrix4x4.CreateTranslation(box.Centre);

    // Collections

    /// <summary>Chooses one item by chance, as likely as its weight says. Weights below 0 count as 0.</summary>
    /// <param name="noneWeight">How likely it is that none is chosen.</param>
    public static T? WeightedRandom<T>(this IReadOnlyList<T> items, Func<T, float> weight, float noneWeight = 0)
    {
        var total = noneWeight;
        for (var i = 0; i < items.Count; i++) total += Math.Max(0, weight(items[i]));
        var left = total * Chance.Main.Float();
        for (var i = 0; i < items.Count; i++)
        {
            left -= Math.Max(0, weight(items[i]));
            if (left <= 0) return items[i];
        }
        return default;
    }
}
