namespace Varnhold.Skerrywar.UI;

/// <summary>Turns the hue of a picture, greys it and darkens it. The picture becomes opaque.</summary>
public sealed class GraphicHSV : MeshEffect
{
    /// <summary>How far the hue is turned; 1 is all the way round.</summary>
    public float _hue
    {
        get;
        set => Write(ref field, value);
    }

    public float _saturation
    {
        get;
        set => Write(ref field, value);
    } = 1;

    public float _value
    {
        get;
        set => Write(ref field, value);
    } = 1;

    void Write(ref float field, float value)
    {
        if (field == value) return;
        field = value;
        MarkVerticesDirty();
    }

    protected override void Modify(Mesh mesh)
    {
        foreach (ref var vertex in mesh.Vertices)
        {
            var (hue, saturation, value) = ((Colour)vertex.Colour).ToHsv();
            hue = (hue + 1 + _hue) % 1;
            var isBox = vertex.Tangent.W > 0;    // a box has only the colours of its corners; a picture's own colours are the shader's
            if (isBox) vertex.Colour = Colour.FromHsv(hue, saturation * _saturation, value * _value);
            else (vertex.Colour, vertex.Uv3) = (Colour.FromHsv(hue, saturation, value), new(_value - 1, _saturation - 1));
        }
    }
}
