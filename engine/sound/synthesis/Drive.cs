namespace Engine;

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
