namespace Varnhold.Skerrywar.UI;

/// <summary>Sets how the soft-edged shape on its object is drawn. All of them share one material.</summary>
public sealed class DistanceFieldSettings : MeshEffect
{
    [Cloned] float _fill = 1, _fraction = 0.5f, _pixelWidth = 1, _shadow;
    [Cloned] int _bands;

    /// <summary>How much of the inside is seen; at 0 only the edge is left.</summary>
    public float fill
    {
        get => _fill;
        set => Write(ref _fill, value);
    }

    /// <summary>Where the edge lies: at 0 the shape is largest, at 1 nothing is left of it.</summary>
    public float fraction
    {
        get => _fraction;
        set => Write(ref _fraction, value);
    }

    /// <summary>Softness of the edge, in pixels.</summary>
    public float pixelWidth
    {
        get => _pixelWidth;
        set => Write(ref _pixelWidth, value);
    }

    public float shadow
    {
        get => _shadow;
        set => Write(ref _shadow, value);
    }

    /// <summary>Number of lines inside the shape.</summary>
    public int bands
    {
        get => _bands;
        set => Write(ref _bands, value);
    }

    void Write<T>(ref T field, T value)
    {
        field = value;
        MarkVerticesDirty();
    }

    protected override void Modify(Mesh mesh)
    {
        var settings = new DFSettings(fill, fraction, pixelWidth, shadow, bands);
        foreach (ref var vertex in mesh.Vertices) settings.ApplyTo(ref vertex);
    }
}
