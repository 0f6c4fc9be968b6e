namespace Engine;

/// <summary>A struck body: wood, skin or metal, ringing in its own overtones.</summary>
sealed class Strike : PlainSource
{
    /// <summary>
    /// Overtones as multiples of the lowest one; how much sooner each octave above dies; how loud it is against the one below.
    /// </summary>
    readonly record struct Body(float[] Overtones, float Damping, float Slope);

    static readonly Dictionary<string, Body> bodies = new()
    {
        ["wood"] = new([1, 1.58f, 2.72f, 3.41f, 4.63f, 5.9f, 7.7f], 0.9f, 0.75f),
        ["skin"] = new([1, 1.59f, 2.14f, 2.3f, 2.65f, 2.92f, 3.16f, 3.5f, 4.06f], 0.8f, 0.9f),
        ["metal"] = new([1, 1.48f, 2.31f, 2.83f, 3.74f, 4.92f, 5.43f, 6.78f, 8.11f, 9.37f], 0.35f, 0.35f),
    };

    readonly Body body;
    readonly Moving pitch;
    readonly Moving? hard;
    readonly float ring;

    public Strike(RecipeLine line)
    {
        var name = line.Word("wood, skin or metal");
        if (!bodies.TryGetValue(name, out body)) throw line.Mistake($"Nothing made of \"{name}\" can be struck: write wood, skin or metal");
        pitch = Moving.Read(line, Unit.Pitch, "a pitch");
        ring = line.Take("ring") ? line.Amount("seconds") : 0.3f;
        hard = line.Take("hard") ? Moving.Read(line, Unit.Plain, "0 (soft) to 1 (hard)") : null;
    }

    public override float Seconds(in Note note) => ring;

    protected override void Fill(Span<float> sound, in Note note)
    {
        var chance = new Chance(note.Seed);
        var hardness = Math.Clamp(hard?.At(0, note) ?? 0.5f, 0, 1);
        foreach (var overtone in body.Overtones)
        {
            var octaves = MathF.Log2(overtone);
            // Where exactly the blow lands decides which overtones it wakes.
            var loudness = 0.4f * chance.Float(0.5f, 1) * float.Exp2(-octaves * (body.Slope + 2.2f * (1 - hardness)));
            var seconds = ring * float.Exp2(-octaves * body.Damping);
            var off = chance.Float(0.992f, 1.008f);
            Ring(sound, overtone == 1 ? 1 : overtone * off, loudness, seconds, note);
        }
    }

    /// <summary>Adds one overtone: a pointer that turns and shrinks.</summary>
    void Ring(Span<float> sound, float multiple, float loudness, float seconds, in Note note)
    {
        var frames = Math.Min(sound.Length, RawSound.FramesIn(seconds));
        var shrink = MathF.Pow(0.001f, 1 / (seconds * SoundSample.Rate));
        float x = loudness, y = 0, turnX = 1, turnY = 0;
        for (var i = 0; i < frames; i++)
        {
            if (i % RawSound.Stride == 0 && (i == 0 || !pitch.IsSteady))
            {
                var hertz = pitch.Hertz((float)i / SoundSample.Rate, note) * multiple;
                if (hertz > SoundSample.Rate * 0.45f) return;
                (turnY, turnX) = MathF.SinCos(hertz / SoundSample.Rate * MathF.Tau);
                turnX *= shrink;
                turnY *= shrink;
            }
            (x, y) = (x * turnX - y * turnY, x * turnY + y * turnX);
            sound[i] += y;
        }
    }
}
