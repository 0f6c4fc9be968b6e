namespace Engine;

/// <summary>Where the sound of a layer comes from.</summary>
abstract class Source
{
    /// <summary>When it has died away by itself; infinite if it never does.</summary>
    public virtual float Seconds(in Note note) => float.PositiveInfinity;

    /// <summary>Seconds of written music, without the last notes' dying away.</summary>
    public virtual float Score => 0;

    public abstract Wave Render(in Note note, int frames);

    /// <summary>Reads a line below the source's own, if it is meant for the source.</summary>
    public virtual bool Takes(RecipeLine line) => false;
}

/// <summary>A source that has no width of its own.</summary>
abstract class PlainSource : Source
{
    /// <summary>Frames between two looks at a setting that moves: a third of a millisecond.</summary>
    protected const int Stride = 16;

    public sealed override Wave Render(in Note note, int frames)
    {
        var wave = new Wave(frames);
        Fill(wave.Left, note);
        return wave;
    }

    /// <summary>Writes sound of about the same power whatever the source.</summary>
    protected abstract void Fill(Span<float> sound, in Note note);
}
