namespace Engine;

/// <summary>Where the sound of a layer comes from.</summary>
abstract class Source
{
    /// <summary>Seconds until the source has died away by itself; infinite if it never does.</summary>
    public virtual float Seconds(in Note note) => float.PositiveInfinity;

    /// <summary>Seconds of written music, without the time in which the last notes die away.</summary>
    public virtual float Score => 0;

    public abstract RawSound Render(in Note note, int frames);

    /// <summary>Reads a line below the source's own, if it is meant for the source.</summary>
    public virtual bool Takes(RecipeLine line) => false;
}
