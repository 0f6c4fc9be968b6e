namespace Varnhold.Skerrywar.WorldEnvironment;

/// <summary>What days and years have in common: they come round again.</summary>
static class Turn
{
    /// <summary>Less than a second of a day. The time that it is already must not count as past.</summary>
    const float Tolerance = 1e-5f;

    /// <summary>0 up to 1; just before a new turn a float may already say 1.</summary>
    public static float Fraction(float value) => (value - MathF.Floor(value)) % 1;

    /// <summary>The next moment with this fraction. Time never runs backwards.</summary>
    public static float Forward(float value, float fraction) =>
        MathF.Floor(value) + fraction + (Fraction(value) > fraction + Tolerance ? 1 : 0);

    /// <summary>0 to 3; the first quarter has its middle at 0.</summary>
    public static int Quarter(float fraction) => Maths.Round(fraction * 4) % 4;
}
