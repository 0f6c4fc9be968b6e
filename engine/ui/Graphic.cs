namespace Engine;

/// <summary>Something drawn in the interface. It fills its own vertices, in the space of its rectangle.</summary>
public abstract class Graphic : Component
{
    public RectTransform RectTransform => (RectTransform)Transform;

    /// <summary>Goes into the vertices.</summary>
    public Colour Colour
    {
        get;
        set
        {
            if (field.Near(value)) return;
            field = value;
            MarkVerticesDirty();
        }
    } = Colour.White;

    /// <summary>Multiplies the whole graphic without building it anew.</summary>
    public Colour RendererColour { get; set; } = Colour.White;

    /// <summary>Drawn in place of <see cref="MainTexture"/>.</summary>
    public Texture? RendererTexture { get; set; }

    public Material? Material
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            MarkMaterialDirty();
        }
    }

    /// <summary>Whether the pointer can hit it.</summary>
    public bool CatchesPointer { get; set; } = true;

    /// <summary>Whether masks above it cut it.</summary>
    public bool Maskable { get; set; } = true;

    public virtual Texture? MainTexture => null;

    /// <summary>The size, the wishes for the layout or the place in it changed.</summary>
    public void MarkLayoutDirty() { }

    /// <summary>The vertices are to be filled anew before the next drawing.</summary>
    public void MarkVerticesDirty() { }

    public void MarkMaterialDirty() { }

    public void MarkAllDirty()
    {
        MarkLayoutDirty();
        MarkVerticesDirty();
        MarkMaterialDirty();
    }

    /// <summary>Adds the vertices and triangles to an empty mesh.</summary>
    protected abstract void Fill(Mesh mesh);
}

/// <summary>Changes what a graphic on the same object has filled in. Several act in the order of the components.</summary>
public interface IMeshEffect
{
    void Modify(Mesh mesh);
}
