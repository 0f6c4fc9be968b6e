namespace Engine;

/// <summary>One of the sounds that lie over each other in a recipe: a source and what happens to it on its way.</summary>
sealed class SoundLayer
{
    readonly Source source;
    readonly List<Effect> effects = [];
    readonly Moving? pan, start;
    readonly float width;

    public SoundLayer(RecipeLine line, IReadOnlyDictionary<string, Recipe> instruments)
    {
        source = line.Subject switch
        {
            "tone" => new Tone(line),
            "noise" => new Hiss(line),
            "crackle" => new Crackle(line),
            "pluck" => new Pluck(line),
            "strike" => new Strike(line),
            "melody" => new Melody(line, instruments),
            "scatter" => new Scatter(line, instruments),
            _ => throw line.Mistake($"\"{line.Subject}\" is no setting and no source of sound"),
        };
        line.End();
        foreach (var below in line.Below)
        {
            if (!source.Takes(below))
            {
                switch (below.Subject)
                {
                    case "gain": effects.Add(new Gain(below)); break;
                    case "lowpass": effects.Add(new Filter(Filter.Kind.Lowpass, below)); break;
                    case "highpass": effects.Add(new Filter(Filter.Kind.Highpass, below)); break;
                    case "bandpass": effects.Add(new Filter(Filter.Kind.Bandpass, below)); break;
                    case "hollow": effects.Add(new Hollow(below)); break;
                    case "drive": effects.Add(new Drive(below)); break;
                    case "pan": pan = Moving.Read(below, Unit.Plain, "-1 (left) to 1 (right)"); break;
                    case "wide" when source is PlainSource: width = below.Amount("width"); break;
                    case "after": start = Moving.Read(below, Unit.Plain, "seconds"); break;
                    default: throw below.Mistake($"\"{below.Subject}\" is nothing that can be done to \"{line.Subject}\"");
                }
            }
            below.End();
        }
    }

    public float Score => source.Score;

    /// <summary>When the layer begins, in seconds into the recipe.</summary>
    public float Start(in Note note) => start?.At(0, note) ?? 0;

    /// <summary>Seconds from the layer's start until it has died away; infinite if it never does.</summary>
    public float Seconds(in Note note)
    {
        var seconds = source.Seconds(note);
        foreach (var effect in effects)
            if (effect is Gain gain) seconds = Math.Min(seconds, gain.Seconds(note));
        return seconds;
    }

    public RawSound Render(in Note note, float seconds)
    {
        var frames = RawSound.FramesIn(seconds);
        var wave = Shape(source.Render(note, frames), note);
        if (width > 0)
        {
            var other = note.For(1);
            wave = RawSound.Wide(wave, Shape(source.Render(other, frames), other), width);
        }
        if (pan is null) return wave;
        var placed = new RawSound(frames);
        placed.Add(wave, 0, 1, pan.At(0, note));
        return placed;
    }

    RawSound Shape(RawSound wave, in Note note)
    {
        foreach (var effect in effects)
        {
            effect.Apply(wave.Left, note);
            if (!wave.IsMono) effect.Apply(wave.Right, note);
        }
        return wave;
    }
}
