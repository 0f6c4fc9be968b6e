namespace Engine;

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
                if (i % RawSound.Stride == 0)
                {
                    resonance.Settle();
                    if (i == 0 || !pitch.IsSteady) resonance.Tune(pitch.Hertz((float)i / SoundSample.Rate, note), Sharpness);
                }
                sound[i] += resonance.Next(input[i]).Band / MathF.Sqrt(Sharpness);
            }
        }
    }
}
