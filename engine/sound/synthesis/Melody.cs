namespace Engine;

/// <summary>Notes played on an instrument, a step after the other.</summary>
sealed class Melody : Source
{
    /// <summary>How far a player's hand is off, in seconds and decibels.</summary>
    const float Haste = 0.008f, Weight = 1.2f;

    const float Accent = 5;

    record struct Stroke(int Step, int Steps, float? Octave, float Decibels);

    readonly Recipe instrument;
    readonly float step;
    readonly List<Stroke> strokes = [];
    int steps, repeats = 1;

    public Melody(RecipeLine line, IReadOnlyDictionary<string, Recipe> instruments)
    {
        instrument = Scatter.Find(line, instruments);
        step = line.Amount("seconds a step");
    }

    public override bool Takes(RecipeLine line)
    {
        if (line.Subject == "repeat") repeats = line.Count("how often");
        else if (line.Subject == "notes") ReadNotes(line);
        else return false;
        return true;
    }

    void ReadNotes(RecipeLine line)
    {
        while (line.HasMore)
        {
            var word = line.Word("notes");
            if (word == "|") continue;
            if (word == "-")
            {
                if (strokes.Count == 0 || strokes[^1] is var held && held.Step + held.Steps != steps)
                    throw line.Mistake("There is no note to hold before this \"-\"");
                for (var i = strokes.Count - 1; i >= 0 && strokes[i].Step == held.Step; i--)
                    strokes[i] = held with { Octave = strokes[i].Octave, Steps = held.Steps + 1 };
            }
            else if (word != ".") ReadChord(line, word);
            steps++;
        }
    }

    void ReadChord(RecipeLine line, string word)
    {
        var decibels = word[^1] switch { '!' => Accent, '?' => -Accent, _ => 0 };
        var names = (decibels == 0 ? word : word[..^1]).Split('+');
        decibels -= 10 * MathF.Log10(names.Length);    // a chord is as loud as a note: the hand shares its strength
        foreach (var name in names)
        {
            float? octave = Note.TryPitch(name, out var pitch) ? pitch : name == "x" ? null
                : throw line.Mistake($"\"{name}\" is no note: write D3, F#3, Bb3 or x, \".\" for a rest, \"-\" to hold");
            strokes.Add(new(steps, 1, octave, decibels));
        }
    }

    public override float Score => steps * step * repeats;

    public override float Seconds(in Note note)
    {
        var last = Score;
        foreach (var stroke in strokes)
            last = Math.Max(last, (repeats - 1) * steps * step + stroke.Step * step + Haste + instrument.Seconds(Play(stroke, note, 0)));
        return last;
    }

    public override RawSound Render(in Note note, int frames)
    {
        var wave = new RawSound(frames);
        for (var i = 0; i < strokes.Count * repeats; i++)
        {
            var stroke = strokes[i % strokes.Count];
            var played = Play(stroke, note, i);
            var start = (stroke.Step + i / strokes.Count * steps) * step + played.Pick * Haste;
            wave.Add(instrument.Render(played), RawSound.FramesIn(start),
                Loudness.ToGain(stroke.Decibels + (played.For(1).Pick - 0.5f) * 2 * Weight));
        }
        return wave;
    }

    Note Play(Stroke stroke, in Note note, int number) =>
        note.For(number) with { Octave = stroke.Octave ?? note.Octave, Held = stroke.Steps * step, Loop = 0 };
}
