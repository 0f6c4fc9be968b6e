namespace Engine;

/// <summary>A line of even width around every letter of the text on the same object, below all letters.</summary>
public sealed class TextOutline : MeshEffect
{
    /// <summary>In units.</summary>
    public float Width
    {
        get;
        set
        {
            field = value;
            MarkVerticesDirty();
        }
    } = 4;

    public Colour Colour
    {
        get;
        set
        {
            field = value;
            MarkVerticesDirty();
        }
    } = Colour.Black;

    protected override void Modify(Mesh mesh) => (Graphic as Text)?.AddOutline(mesh, Width, Colour);
}
