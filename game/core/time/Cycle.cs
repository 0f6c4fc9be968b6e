namespace Varnhold.Skerrywar.WorldEnvironment;

/// <summary>What days and years have in common: they come round again.</summary>
static class Cycle
{
    /// <summary>A moment that is past by no more than this still counts as now. Less than a second of a day.</summary>
    const float Tolerance = 1e-5f;

    /// <summary>The part behind the point, 0 up to 1. Just before a new turn a float may already say 1, which counts as 0.</summary>
    public static float Fraction(float value) => (value - MathF.Floor(value)) % 1;

    /// <summary>The next moment with a fraction, since time never runs backwards.</summary>
    public static float Forward(float value, float fraction) =>
        MathF.Floor(value) + fraction + (Fraction(value) > fraction + Tolerance ? 1 : 0);

    /// <summary>The quarter of a turn, 0 to 3. The first one has its middle at 0.</summary>
    public static int Quarter(float fraction) => Maths.Round(fraction * 4) % 4;
}
