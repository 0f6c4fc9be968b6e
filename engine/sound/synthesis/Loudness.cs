namespace Engine;

/// <summary>Decibels, and how loud a sound is to the ear.</summary>
static class Loudness
{
    /// <summary>A sound with fewer decibels than this counts as silent.</summary>
    public const float Silence = -80;

    /// <summary>The ear adds up what it hears within about this time.</summary>
    const float Moment = 0.2f;

    public static float ToGain(float decibels) => decibels <= Silence ? 0 : MathF.Pow(10, decibels / 20);

    /// <summary>The loudest moment of a sound, as the ear weighs pitches: power, 1 being a square wave of full height.</summary>
    public static float LoudestPower(params ReadOnlySpan<float[]> channels)
    {
        var hops = Hops(channels);
        var loudest = 0d;
        for (var i = 0; i < hops.Length; i++)
        {
            var sum = hops[i];
            for (var j = 1; j < 4 && i + j < hops.Length; j++) sum += hops[i + j];
            loudest = Math.Max(loudest, sum);
        }
        return (float)(loudest / (Hop * 4 * channels.Length));
    }

    /// <summary>The mean power of a stretch of sound, all channels together.</summary>
    public static double MeanPower(params ReadOnlySpan<float[]> channels) => Hops(channels).Sum() / channels[0].Length;

    /// <summary>A quarter of a moment, in frames.</summary>
    const int Hop = (int)(SoundSample.Rate * Moment / 4);

    /// <summary>The sum of the squares in each quarter of a moment, as the ear weighs pitches.</summary>
    static double[] Hops(ReadOnlySpan<float[]> channels)
    {
        const double tiny = 1e-20;   // keeps the filters' memory of long silences from shrinking to numbers that processors are slow with
        var hops = new double[channels[0].Length / Hop + 1];
        foreach (var channel in channels)
        {
            // The head's lift of high pitches, then the ear's loss of very low ones (ITU-R BS.1770, for 48 kHz).
            double a1 = 0, a2 = 0, b1 = 0, b2 = 0;
            for (var i = 0; i < channel.Length; i++)
            {
                var a = channel[i] + tiny + 1.69065929318241 * a1 - 0.73248077421585 * a2;
                var head = 1.53512485958697 * a - 2.69169619040638 * a1 + 1.19839281085285 * a2;
                (a2, a1) = (a1, a);
                var b = head + 1.99004745483398 * b1 - 0.99007225036621 * b2;
                var ear = b - 2 * b1 + b2;
                (b2, b1) = (b1, b);
                hops[i / Hop] += ear * ear;
            }
        }
        return hops;
    }
}
