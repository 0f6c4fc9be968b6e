namespace Engine;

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
        for (var start = 0; start < sound.Length; start += RawSound.Stride)
        {
            resonance.Settle();
            if (start == 0 || !pitch.IsSteady) resonance.Tune(pitch.Hertz((float)start / SoundSample.Rate, note), sharpness);
            foreach (ref var value in sound[start..Math.Min(start + RawSound.Stride, sound.Length)])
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
