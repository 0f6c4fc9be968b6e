namespace Engine;

/// <summary>A plucked string: a burst of overtones runs to and fro between its ends and loses its edge on the way.</summary>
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
        Excite(loop, edge);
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

    /// <summary>
    /// All overtones that the finger's flesh lets through, but for those that stand still where it plucks. The low ones begin, and none is
    /// stronger by chance: noise in their place would give a melody loud and soft notes that nobody meant.
    /// </summary>
    static void Excite(float[] loop, float edge)
    {
        var firm = 0.15f + 0.8f * edge;
        var tones = (loop.Length - 1) / 2;
        for (var tone = 1; tone <= tones; tone++)
        {
            var (turnSin, turnCos) = MathF.SinCos(MathF.Tau * tone / loop.Length);
            var flesh = firm / MathF.Sqrt(1 + (1 - firm) * (1 - firm - 2 * turnCos));
            var strength = flesh * MathF.Abs(MathF.Sin(MathF.PI * tone * Finger));
            var (sin, cos) = MathF.SinCos(-MathF.PI * tone * tone / tones);
            for (var i = 0; i < loop.Length; i++)
            {
                loop[i] += strength * sin;
                (sin, cos) = (sin * turnCos + cos * turnSin, cos * turnCos - sin * turnSin);
            }
        }
        var power = 0f;
        foreach (var value in loop) power += value * value;
        var level = 0.5f / MathF.Sqrt(power / loop.Length + 1e-9f);
        for (var i = 0; i < loop.Length; i++) loop[i] *= level;
    }
}
