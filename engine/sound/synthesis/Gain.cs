namespace Engine;

/// <summary>Makes a sound louder or softer, in decibels. A gain that ends in silence ends the layer.</summary>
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
        for (var start = 0; start < sound.Length; start += RawSound.Stride)
        {
            var to = decibels.IsSteady ? from : At(start + RawSound.Stride, note);
            var step = (to - from) / RawSound.Stride;
            foreach (ref var value in sound[start..Math.Min(start + RawSound.Stride, sound.Length)])
            {
                value *= from;
                from += step;
            }
            from = to;
        }
    }

    float At(int frame, in Note note) => Loudness.ToGain(decibels.At((float)frame / SoundSample.Rate, note));
}
