namespace Engine;

/// <summary>A filter of two poles that stays stable while its pitch moves.</summary>
struct Resonance
{
    float a1, a2, a3, first, second;

    public void Tune(float hertz, float sharpness)
    {
        var g = MathF.Tan(MathF.PI * Math.Clamp(hertz / SoundSample.Rate, 0.0001f, 0.45f));
        a1 = 1 / (1 + g * (g + 1 / sharpness));
        a2 = g * a1;
        a3 = g * a2;
    }

    /// <summary>The part below the pitch and the part around it. The rest, value − low − band / sharpness, lies above.</summary>
    public (float Low, float Band) Next(float value)
    {
        var rest = value - second;
        var band = a1 * first + a2 * rest;
        var low = second + a2 * first + a3 * rest;
        first = 2 * band - first;
        second = 2 * low - second;
        return (low, band);
    }

    /// <summary>
    /// To be called now and then: after a sound ends, the filter would go on with ever smaller numbers, which processors are slow with.
    /// </summary>
    public void Settle()
    {
        if (MathF.Abs(first) + MathF.Abs(second) < 1e-12f) first = second = 0;
    }
}
