namespace Engine;

/// <summary>Layers that sound together: a whole sound, or a note of an instrument.</summary>
sealed class Recipe
{
    /// <summary>Seconds over which the end of a loop passes into its start.</summary>
    const float Overlap = 1.5f;

    /// <summary>Seconds in which the ends of a sound fade: short enough to keep the bite of a blow, long enough not to click.</summary>
    const float Rise = 0.0005f, Fall = 0.005f;

    readonly List<SoundLayer> layers = [];

    public bool IsEmpty => layers.Count == 0;

    /// <summary>All that the recipe says, with the instruments that play in it.</summary>
    public string Text { get; private set; } = "";

    /// <param name="endless">Whether layers may go on for ever, as they do in a loop.</param>
    public void Add(RecipeLine line, IReadOnlyDictionary<string, Recipe> instruments, bool endless)
    {
        var layer = new SoundLayer(line, instruments);
        if (!endless && float.IsInfinity(layer.Seconds(new(0))))
            throw line.Mistake($"This \"{line.Subject}\" never ends: let its gain fall to -60, or make the sound a loop");
        layers.Add(layer);
        Text += line;
        foreach (var word in line.Words)
            if (instruments.TryGetValue(word, out var instrument)) Text += instrument.Text;
    }

    /// <summary>Seconds of written music in the longest melody.</summary>
    public float Score => layers.Count == 0 ? 0 : layers.Max(l => l.Score);

    /// <summary>Whether a melody is over after a half, a third or less of a loop, which then is silent until it begins anew.</summary>
    public bool FallsSilent(float loop) =>
        layers.Exists(layer => layer.Score > 0 && layer.Start(new(0)) == 0 && loop / layer.Score is > 1.5f and var times
            && Math.Abs(times - MathF.Round(times)) < 0.01f);

    /// <summary>Seconds until the last layer that ends has died away.</summary>
    public float Seconds(in Note note)
    {
        var last = 0f;
        for (var i = 0; i < layers.Count; i++)
        {
            var part = note.For(i);
            var seconds = layers[i].Seconds(part);
            if (float.IsFinite(seconds)) last = Math.Max(last, layers[i].Start(part) + seconds);
        }
        return last;
    }

    public RawSound Render(in Note note) => Render(note, Seconds(note), loop: false);

    /// <summary>Renders a sound of the given length that can begin again without a seam.</summary>
    public RawSound RenderLoop(in Note note, float seconds) => Render(note, seconds, loop: true);

    RawSound Render(in Note note, float seconds, bool loop)
    {
        var wave = new RawSound(Math.Max(RawSound.FramesIn(seconds), 1));
        for (var i = 0; i < layers.Count; i++)
        {
            var part = note.For(i);
            var own = layers[i].Seconds(part);
            RawSound sound;
            if (float.IsFinite(own))
            {
                sound = layers[i].Render(part, own);
                sound.FadeEnds(RawSound.FramesIn(Rise), RawSound.FramesIn(Fall));
            }
            else
            {
                var overlap = Math.Min(Overlap, seconds / 2);
                sound = layers[i].Render(part with { Loop = seconds }, seconds + overlap);
                sound.FitEnds(sound.Frames - wave.Frames);
            }
            wave.Add(sound, RawSound.FramesIn(layers[i].Start(part)), around: loop);
        }
        return wave;
    }
}
