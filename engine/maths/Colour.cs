using System.Globalization;

namespace Engine;

/// <summary>A colour in four floats, used as stored. May be brighter than 1. Compare with <see cref="Near"/>.</summary>
public readonly struct Colour(float r, float g, float b, float a = 1) : IEquatable<Colour>
{
    public readonly float R = r, G = g, B = b, A = a;

    public static Colour White => new(1, 1, 1);
    public static Colour Black => new(0, 0, 0);
    public static Colour Clear => default;

    public Vector4 Vector => new(R, G, B, A);

    public bool Near(Colour other) => Vector.Near(other.Vector);

    /// <summary>Compares exactly, for records that hold colours.</summary>
    public bool Equals(Colour other) => Vector.Equals(other.Vector);

    public override bool Equals(object? other) => other is Colour colour && Equals(colour);

    public override int GetHashCode() => Vector.GetHashCode();

    public Colour WithAlpha(float alpha) => new(R, G, B, alpha);

    public static Colour operator *(Colour a, Colour b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public static Colour operator *(Colour a, float by) => new(a.R * by, a.G * by, a.B * by, a.A * by);

    public static Colour Lerp(Colour a, Colour b, float t)
    {
        t = Math.Clamp(t, 0, 1);
        return new(a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t);
    }

    /// <summary>The colour in bytes. Each channel is cut off, not rounded: 0.5 is 127.</summary>
    public Colour32 ToBytes() => new(Byte(R), Byte(G), Byte(B), Byte(A));

    static byte Byte(float value) => (byte)(Math.Clamp(value, 0, 1) * 255);

    public static implicit operator Colour32(Colour colour) => colour.ToBytes();

    /// <param name="h">0 to 1 around the circle, red at both ends.</param>
    public static Colour FromHsv(float h, float s, float v, float a = 1)
    {
        var at = (h - MathF.Floor(h)) * 6;
        return new(Channel(5), Channel(3), Channel(1), a);

        float Channel(float n)
        {
            var k = (n + at) % 6;
            return v - v * s * Math.Clamp(Math.Min(k, 4 - k), 0, 1);
        }
    }

    public (float H, float S, float V) ToHsv()
    {
        float max = Math.Max(R, Math.Max(G, B)), min = Math.Min(R, Math.Min(G, B)), span = max - min;
        if (span <= 0) return (0, 0, max);
        var h = max == R ? (G - B) / span : max == G ? 2 + (B - R) / span : 4 + (R - G) / span;
        return ((h / 6 + 1) % 1, span / max, max);
    }

    /// <summary>Reads "9ab06e", "#9ab06e" and the same with two digits more for the opacity.</summary>
    public static Colour Hex(ReadOnlySpan<char> text) =>
        TryHex(text, out var colour) ? colour : throw new FormatException($"\"{text}\" is no colour");

    public static bool TryHex(ReadOnlySpan<char> text, out Colour colour)
    {
        text = text.TrimStart('#');
        colour = default;
        if (text.Length is not (6 or 8) || !uint.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var bits))
            return false;
        if (text.Length == 6) bits = bits << 8 | 0xFF;
        colour = new((bits >> 24) / 255f, (bits >> 16 & 0xFF) / 255f, (bits >> 8 & 0xFF) / 255f, (bits & 0xFF) / 255f);
        return true;
    }

    public string ToHex() => $"{(int)MathF.Round(R * 255):x2}{(int)MathF.Round(G * 255):x2}{(int)MathF.Round(B * 255):x2}";

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"({R:0.###}, {G:0.###}, {B:0.###}, {A:0.###})");
}

/// <summary>A colour in four bytes, as pixels and vertices hold it.</summary>
public readonly record struct Colour32(byte R, byte G, byte B, byte A = 255)
{
    public static Colour32 White => new(255, 255, 255);

    public static implicit operator Colour(Colour32 c) => new(c.R / 255f, c.G / 255f, c.B / 255f, c.A / 255f);
}
