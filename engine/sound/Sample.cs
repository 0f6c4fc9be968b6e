namespace Engine;

/// <summary>A finished sound in memory: 16 bits a frame and ear, stretched so that its highest peak uses them all.</summary>
sealed class Sample
{
    /// <summary>Frames a second, here and in the whole mixer.</summary>
    public const int Rate = 48000;

    /// <summary>Power of the loudest moment of every finished sound: 18 decibels below full scale.</summary>
    static readonly float standardPower = MathF.Pow(10, -1.8f);

    /// <summary>Frames beyond either end, so that reading between frames needs no care there.</summary>
    const int Before = 1, After = 3;

    readonly short[] left, right;
    readonly float scale;

    public Sample(Wave wave, bool loops)
    {
        Loops = loops;
        var power = wave.IsMono ? Loudness.LoudestPower(wave.Left) : Loudness.LoudestPower(wave.Left, wave.Right);
        var peak = Math.Max(Peak(wave.Left), wave.IsMono ? 0 : Peak(wave.Right));
        Frames = loops ? wave.Frames : Math.Max(1, Length(wave, peak * 0.0003f));
        scale = power > 0 ? peak / short.MaxValue * MathF.Sqrt(standardPower / power) : 0;
        left = Pack(wave.Left, peak);
        right = wave.IsMono ? left : Pack(wave.Right, peak);
    }

    public int Frames { get; }

    public bool Loops { get; }

    public int Bytes => (left.Length + (right == left ? 0 : right.Length)) * sizeof(short);

    static float Peak(float[] channel)
    {
        var peak = 0f;
        foreach (var value in channel) peak = Math.Max(peak, MathF.Abs(value));
        return peak;
    }

    static int Length(Wave wave, float silence)
    {
        var end = wave.Frames;
        while (end > 0 && MathF.Abs(wave.Left[end - 1]) <= silence && (wave.IsMono || MathF.Abs(wave.Right[end - 1]) <= silence)) end--;
        return end;
    }

    short[] Pack(float[] channel, float peak)
    {
        var packed = new short[Before + Frames + After];
        var factor = peak > 0 ? short.MaxValue / peak : 0;
        for (var i = 0; i < Frames; i++) packed[Before + i] = (short)MathF.Round(channel[i] * factor);
        if (!Loops) return packed;
        packed[0] = packed[Frames];
        for (var i = 0; i < After; i++) packed[Before + Frames + i] = packed[Before + i % Frames];
        return packed;
    }

    /// <summary>Adds a stretch to a mix, from <paramref name="position"/> on, at a speed and with a gain that moves evenly.</summary>
    /// <returns>Where to go on.</returns>
    public double AddTo(Span<float> mixLeft, Span<float> mixRight, double position, double speed, float gain, float gainStep)
    {
        gain *= scale;
        gainStep *= scale;
        for (var i = 0; i < mixLeft.Length; i++)
        {
            if (position >= Frames)
            {
                if (!Loops) return Frames;
                position %= Frames;
            }
            var frame = (int)position;
            var between = (float)(position - frame);
            var heard = Between(left, frame, between);
            mixLeft[i] += heard * gain;
            mixRight[i] += (left == right ? heard : Between(right, frame, between)) * gain;
            gain += gainStep;
            position += speed;
        }
        return position;
    }

    /// <summary>A smooth line through four neighbours.</summary>
    static float Between(short[] channel, int frame, float t)
    {
        float a = channel[frame], b = channel[frame + 1], c = channel[frame + 2], d = channel[frame + 3];
        var slope = (c - a) * 0.5f;
        var bend = a - 2.5f * b + 2 * c - 0.5f * d;
        return ((0.5f * (d - a) + 1.5f * (b - c)) * t + bend) * t * t + slope * t + b;
    }
}
