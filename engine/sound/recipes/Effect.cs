namespace Engine;

/// <summary>What happens to the sound of a layer on its way.</summary>
abstract class Effect
{
    protected const int Stride = 16;

    /// <summary>Changes one channel in place.</summary>
    public abstract void Apply(Span<float> sound, in Note note);
}

/// <summary>Makes louder or softer, in decibels. One that ends in silence ends the layer.</summary>
sealed class Gain(RecipeLine line) : Effect
{
    const float Silence = -60;

    readonly Moving decibels = Moving.Read(line, Unit.Plain, "decibels");

    /// <summary>When the layer falls silent for good; infinite if it doesn't.</summary>
    public float Seconds(in Note note)
    {
        var (value, seconds) = decibels.EndOf(note);
        return value <= Silence ? seconds : float.PositiveInfinity;
    }

    public override void Apply(Span<float> sound, in Note note)
    {
        var from = At(0, note);
        for (var start = 0; start < sound.Length; start += Stride)
        {
            var to = decibels.IsSteady ? from : At(start + Stride, note);
            var step = (to - from) / Stride;
            foreach (ref var value in sound[start..Math.Min(start + Stride, sound.Length)])
            {
                value *= from;
                from += step;
            }
            from = to;
        }
    }

    float At(int frame, in Note note) => Loudness.ToGain(decibels.At((float)frame / Sample.Rate, note));
}

/// <summary>Lets through what lies below, above or around a pitch. The sharper, the more it rings there.</summary>
sealed class Filter : Effect
{
    public enum Kind { Lowpass, Highpass, Bandpass }

    readonly Kind kind;
    readonly Moving pitch;
    readonly float sharpness;

    public Filter(Kind kind, RecipeLine line)
    {
        this.kind = kind;
        pitch = Moving.Read(line, Unit.Pitch, "a pitch");
        sharpness = line.Take("sharp") ? line.Amount("sharpness") : kind == Kind.Bandpass ? 1 : 0.7f;
    }

    public override void Apply(Span<float> sound, in Note note)
    {
        var resonance = new Resonance();
        for (var start = 0; start < sound.Length; start += Stride)
        {
            if (start == 0 || !pitch.IsSteady) resonance.Tune(pitch.Hertz((float)start / Sample.Rate, note), sharpness);
            foreach (ref var value in sound[start..Math.Min(start + Stride, sound.Length)])
            {
                var (low, band) = resonance.Next(value);
                value = kind switch
                {
                    Kind.Lowpass => low,
                    Kind.Highpass => value - low - band / sharpness,
                    _ => band / sharpness,
                };
            }
        }
    }
}

/// <summary>The hollow of an instrument, a throat, a chest: a few pitches ring, the rest is held back.</summary>
sealed class Hollow : Effect
{
    const float Sharpness = 7, Rest = 0.2f;

    readonly List<Moving> pitches = [];

    public Hollow(RecipeLine line)
    {
        do pitches.Add(Moving.Read(line, Unit.Pitch, "pitches that ring"));
        while (line.HasMore);
    }

    public override void Apply(Span<float> sound, in Note note)
    {
        var input = sound.ToArray();
        foreach (ref var value in sound) value *= Rest;
        foreach (var pitch in pitches)
        {
            var resonance = new Resonance();
            for (var i = 0; i < input.Length; i++)
            {
                if (i == 0 || i % Stride == 0 && !pitch.IsSteady) resonance.Tune(pitch.Hertz((float)i / Sample.Rate, note), Sharpness);
                sound[i] += resonance.Next(input[i]).Band / MathF.Sqrt(Sharpness);
            }
        }
    }
}

/// <summary>Presses the sound against a soft ceiling: warmer, then rough.</summary>
sealed class Drive(RecipeLine line) : Effect
{
    readonly float gain = Loudness.ToGain(line.Number("decibels"));

    public override void Apply(Span<float> sound, in Note note)
    {
        var back = 1 / MathF.Sqrt(gain);
        foreach (ref var value in sound) value = MathF.Tanh(value * gain) * back;
    }
}
