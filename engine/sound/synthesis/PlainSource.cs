namespace Engine;

/// <summary>A source that has no width of its own.</summary>
abstract class PlainSource : Source
{
    public sealed override RawSound Render(in Note note, int frames)
    {
        var wave = new RawSound(frames);
        Fill(wave.Left, note);
        return wave;
    }

    /// <summary>Writes sound of about the same power whatever the source.</summary>
    protected abstract void Fill(Span<float> sound, in Note note);
}
