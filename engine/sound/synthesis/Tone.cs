namespace Engine;

/// <summary>A steady wave: sine, triangle, saw or square.</summary>
sealed class Tone : PlainSource
{
    enum Shape { Sine, Triangle, Saw, Square }

    readonly Shape shape;
    readonly Moving pitch;

    public Tone(RecipeLine line)
    {
        var name = line.Word("sine, triangle, saw or square");
        if (!Enum.TryParse(name, ignoreCase: true, out shape))
            throw line.Mistake($"There is no tone \"{name}\": write sine, triangle, saw or square");
        pitch = Moving.Read(line, Unit.Pitch, "a pitch");
    }

    protected override void Fill(Span<float> sound, in Note note)
    {
        var phase = note.Pick;
        var step = 0f;
        var tuning = TuneToLoop(note);
        for (var i = 0; i < sound.Length; i++)
        {
            if (i % RawSound.Stride == 0)
                step = Math.Min(pitch.Hertz((float)i / SoundSample.Rate, note) * tuning / SoundSample.Rate, 0.45f);
            sound[i] = shape switch
            {
                Shape.Sine => 0.42f * MathF.Sin(phase * MathF.Tau),
                Shape.Triangle => 0.52f * (1 - 4 * MathF.Abs(phase - 0.5f)),
                Shape.Saw => 0.52f * (2 * phase - 1 - Corner(phase, step)),
                _ => 0.3f * ((phase < 0.5f ? 1 : -1) + Corner(phase, step) - Corner((phase + 0.5f) % 1, step)),
            };
            phase += step;
            if (phase >= 1) phase -= 1;
        }
    }

    /// <summary>The pitch a hair sharper or flatter, so that whole waves fit into a loop and its end meets its start.</summary>
    float TuneToLoop(in Note note)
    {
        if (note.Loop == 0) return 1;
        var waves = 0d;
        var frames = RawSound.FramesIn(note.Loop);
        for (var i = 0; i < frames; i += RawSound.Stride)
            waves += pitch.Hertz((float)i / SoundSample.Rate, note) * Math.Min(RawSound.Stride, frames - i) / SoundSample.Rate;
        return (float)(Math.Max(1, Math.Round(waves)) / waves);
    }

    /// <summary>Rounds the jump at the start of a period over two samples, so that it holds no pitches the samples can't carry.</summary>
    static float Corner(float phase, float step)
    {
        if (phase < step)
        {
            var t = phase / step;
            return t + t - t * t - 1;
        }
        if (phase > 1 - step)
        {
            var t = (phase - 1) / step;
            return t * t + t + t + 1;
        }
        return 0;
    }
}
