namespace Engine;

/// <summary>A plucked string: a burst of noise runs to and fro between its ends and loses its edge on the way.</summary>
sealed class Pluck : PlainSource
{
    /// <summary>How far along the string the finger is.</summary>
    const float Finger = 0.18f;

    readonly Moving pitch;
    readonly Moving? bright;
    readonly float ring;

    public Pluck(RecipeLine line)
    {
        pitch = Moving.Read(line, Unit.Pitch, "a pitch");
        if (!pitch.IsSteady) throw line.Mistake("A string has one pitch");
        ring = line.Take("ring") ? line.Amount("seconds") : 2;
        bright = line.Take("bright") ? Moving.Read(line, Unit.Plain, "0 (dull) to 1 (sharp)") : null;
    }

    public override float Seconds(in Note note) => ring;

    protected override void Fill(Span<float> sound, in Note note)
    {
        var period = SoundSample.Rate / pitch.Hertz(0, note);
        var edge = Math.Clamp(bright?.At(0, note) ?? 0.5f, 0, 1);

        // Each round trip takes the average of neighbours, which delays by their weight, and an all-pass for the rest.
        var blend = 0.5f - 0.45f * edge;
        var whole = (int)(period - blend - 0.1f);
        var rest = period - blend - whole;
        var allPass = (1 - rest) / (1 + rest);
        var loss = MathF.Pow(0.001f, period / SoundSample.Rate / ring);

        var loop = new float[whole];
        Excite(loop, edge, new Chance(note.Seed));
        float before = 0, passedIn = 0, passedOut = 0;
        for (int i = 0, at = 0; i < sound.Length; i++)
        {
            var now = loop[at];
            var dull = loss * ((1 - blend) * now + blend * before);
            before = now;
            passedOut = allPass * (dull - passedOut) + passedIn;
            passedIn = dull;
            loop[at] = passedOut;
            sound[i] = now;
            if (++at == whole) at = 0;
        }
    }

    /// <summary>Noise, softened by the finger's flesh; overtones that stand still where it plucks are missing.</summary>
    static void Excite(float[] loop, float edge, Chance chance)
    {
        var noise = new float[loop.Length];
        var soft = 0f;
        var follow = 0.15f + 0.8f * edge;
        for (var i = -loop.Length; i < loop.Length; i++)
        {
            soft += (chance.Float(-1, 1) - soft) * follow;
            if (i >= 0) noise[i] = soft;
        }
        var finger = Math.Max(1, (int)(loop.Length * Finger));
        var power = 0f;
        for (var i = 0; i < loop.Length; i++)
        {
            loop[i] = noise[i] - noise[(i + loop.Length - finger) % loop.Length];
            power += loop[i] * loop[i];
        }
        var level = 0.5f / MathF.Sqrt(power / loop.Length + 1e-9f);
        for (var i = 0; i < loop.Length; i++) loop[i] *= level;
    }
}
