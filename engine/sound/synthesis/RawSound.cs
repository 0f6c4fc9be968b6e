namespace Engine;

/// <summary>Sound in the making: a channel for each ear, or one array for both while they hear the same.</summary>
sealed class RawSound(int frames)
{
    /// <summary>Frames between two looks at a setting that moves: a third of a millisecond.</summary>
    public const int Stride = 16;

    public float[] Left { get; private set; } = new float[frames];

    public float[]? Right { get; private set; }

    public int Frames => Left.Length;

    [MemberNotNullWhen(false, nameof(Right))]
    public bool IsMono => Right is null;

    public static int FramesIn(float seconds) => (int)MathF.Ceiling(seconds * SoundSample.Rate);

    /// <summary>Two channels from one sound for each ear. The less wide, the more the right ear hears of the left one's.</summary>
    public static RawSound Wide(RawSound left, RawSound right, float width)
    {
        var angle = Math.Clamp(width, 0, 1) * MathF.PI / 4;
        var (other, own) = MathF.SinCos(MathF.PI / 4 - angle);
        for (var i = 0; i < left.Frames; i++)
        {
            var (a, b) = (left.Left[i], right.Left[i]);
            left.Left[i] = own * a + other * b;
            right.Left[i] = own * b + other * a;
        }
        left.Right = right.Left;
        return left;
    }

    /// <summary>Lays another sound over this one. What reaches past the end is left out or, in a loop, goes on at the start.</summary>
    public void Add(RawSound other, int at, float gain = 1, float pan = 0, bool around = false)
    {
        if (IsMono && (!other.IsMono || pan != 0)) Right = (float[])Left.Clone();
        var (left, right) = Pan(pan);
        Add(Left, other.Left, at, gain * left, around);
        if (!IsMono) Add(Right, other.Right ?? other.Left, at, gain * right, around);
    }

    static void Add(float[] all, float[] part, int at, float gain, bool around)
    {
        if (around) at %= all.Length;
        for (var i = 0; i < part.Length; i++, at++)
        {
            if (at == all.Length)
            {
                if (!around) return;
                at = 0;
            }
            all[at] += part[i] * gain;
        }
    }

    /// <summary>
    /// How loud each ear hears a sound that stands between far left (−1) and far right (1). In the middle both hear it at 1.
    /// </summary>
    public static (float Left, float Right) Pan(float pan)
    {
        var (right, left) = MathF.SinCos((Math.Clamp(pan, -1, 1) + 1) * MathF.PI / 4);
        return (left * MathF.Sqrt(2), right * MathF.Sqrt(2));
    }

    /// <summary>Rises from silence at the start and falls back to it at the end.</summary>
    public void FadeEnds(int rise, int fall)
    {
        Fade(Left, rise, fall);
        if (!IsMono) Fade(Right, rise, fall);
    }

    static void Fade(float[] channel, int rise, int fall)
    {
        rise = Math.Min(rise, channel.Length);
        fall = Math.Min(fall, channel.Length);
        for (var i = 0; i < rise; i++) channel[i] *= (float)i / rise;
        for (var i = 0; i < fall; i++) channel[^(i + 1)] *= (float)i / fall;
    }

    /// <summary>Fades both ends so that the last frames, laid over the first, are as loud as the rest.</summary>
    public void FitEnds(int frames)
    {
        FitEnds(Left, frames);
        if (!IsMono) FitEnds(Right, frames);
    }

    static void FitEnds(float[] channel, int frames)
    {
        var start = channel.AsSpan(0, frames);
        var end = channel.AsSpan(^frames..);
        // Equal parts add up to more than different ones: a steady tone gets twice the power of noise.
        float alike = 0, startPower = 1e-9f, endPower = 1e-9f;
        for (var i = 0; i < frames; i++)
        {
            alike += start[i] * end[i];
            startPower += start[i] * start[i];
            endPower += end[i] * end[i];
        }
        alike = Math.Max(0, alike / MathF.Sqrt(startPower * endPower));
        for (var i = 0; i < frames; i++)
        {
            var (rising, falling) = MathF.SinCos(i * MathF.PI / 2 / frames);
            var even = 1 / MathF.Sqrt(1 + 2 * rising * falling * alike);
            start[i] *= rising * even;
            end[i] *= falling * even;
        }
    }
}
