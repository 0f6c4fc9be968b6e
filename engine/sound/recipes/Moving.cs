namespace Engine;

/// <summary>What the numbers of a <see cref="Moving"/> mean, and so how it gets from one to the next.</summary>
enum Unit
{
    Plain,
    /// <summary>Written in Hz, as a note or as a multiple of the instrument's note; kept in octaves above 1 Hz.</summary>
    Pitch,
}

/// <summary>A number of a recipe that may be chosen anew for each take and may move while the sound lasts.</summary>
sealed class Moving
{
    enum Start { Steady, Any, Wander, Sway }

    readonly record struct Leg(float Value, float Seconds, bool Hold);

    readonly Start start;
    readonly float from, to, every;
    readonly List<Leg> legs = [];
    readonly bool ofNote;
    readonly int part;

    Moving(RecipeLine line, Unit unit, string what)
    {
        part = StableHash.Of(line.Subject + what);   // the name is part of the seed, so that two settings of a layer don't wander in step
        start = line.Take("any") ? Start.Any : line.Take("wander") ? Start.Wander : line.Take("sway") ? Start.Sway : Start.Steady;
        from = Read(line, unit, what, out ofNote);
        to = start == Start.Steady ? from : Next();
        if (start is Start.Wander or Start.Sway)
        {
            if (!line.Take("every"))
                throw line.Mistake($"\"{start.ToString().ToLowerInvariant()}\" wants two numbers, then \"every\" and seconds");
            every = line.Amount("seconds");
        }
        while (line.HasMore)
        {
            if (line.Take("hold")) legs.Add(new(0, 0, Hold: true));
            else if (line.Take("to"))
            {
                var value = Next();
                if (!line.Take("in")) throw line.Mistake("\"to\" wants a number, then \"in\" and seconds");
                legs.Add(new(value, line.Amount("seconds"), Hold: false));
            }
            else break;
        }
        if (legs.Count > 0 && every > 0) throw line.Mistake("What wanders or sways can't also go \"to\" somewhere");

        float Next()
        {
            var value = Read(line, unit, what, out var same);
            return same == ofNote ? value : throw line.Mistake("Either all pitches of a setting follow the note (x1, x2) or none");
        }
    }

    /// <summary>Takes "5", "any 3 5", "wander 3 5 every 2", "sway 3 5 every 0.2" or "3 to 5 in 0.1 hold to 0 in 2".</summary>
    public static Moving Read(RecipeLine line, Unit unit, string what) => new(line, unit, what);

    static float Read(RecipeLine line, Unit unit, string what, out bool ofNote)
    {
        ofNote = false;
        if (unit == Unit.Plain) return line.Number(what);
        var word = line.Word(what);
        if (Note.TryPitch(word, out var octave)) return octave;
        ofNote = word[0] == 'x';
        return RecipeLine.TryNumber(ofNote ? word[1..] : word, out var value) && value > 0
            ? MathF.Log2(value)
            : throw line.Mistake($"\"{word}\" is no pitch: write Hz (220), a note (A3) or a multiple of the instrument's note (x2)");
    }

    public bool IsSteady => legs.Count == 0 && every == 0;

    /// <summary>The value that the last leg of the way leads to, and when it gets there.</summary>
    public (float Value, float Seconds) EndOf(in Note note)
    {
        var time = 0f;
        foreach (var leg in legs) time = leg.Hold ? Math.Max(time, note.Held) : time + leg.Seconds;
        return (legs.Count == 0 ? from : legs[^1].Hold ? At(time, note) : legs[^1].Value, time);
    }

    public float At(float seconds, in Note note) => Raw(seconds, note) + (ofNote ? note.Octave : 0);

    /// <summary>A pitch in Hz.</summary>
    public float Hertz(float seconds, in Note note) => float.Exp2(At(seconds, note));

    float Raw(float seconds, in Note note)
    {
        switch (start)
        {
            case Start.Wander:
                var row = note.For(part).Pick * 251;
                return float.Lerp(from, to, Math.Clamp(Noise.At(seconds / every + row, row * 1.7f) * 1.6f - 0.3f, 0, 1));
            case Start.Sway:
                var period = note.Loop > 0 ? note.Loop / MathF.Max(1, MathF.Round(note.Loop / every)) : every;
                return float.Lerp(from, to, 0.5f - 0.5f * MathF.Cos(seconds / period * MathF.Tau));
        }
        var value = start == Start.Any ? float.Lerp(from, to, note.For(part).Pick) : from;
        var time = 0f;
        foreach (var leg in legs)
        {
            if (leg.Hold) time = Math.Max(time, note.Held);
            else if (seconds >= time + leg.Seconds)
            {
                time += leg.Seconds;
                value = leg.Value;
            }
            else return seconds <= time ? value : float.Lerp(value, leg.Value, (seconds - time) / leg.Seconds);
        }
        return value;
    }
}
