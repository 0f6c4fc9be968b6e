namespace Engine;

/// <summary>Something drawn in the interface. It fills its own vertices, in the space of its rectangle.</summary>
/// <remarks>
/// The canvas merges neighbours into one mesh, so shaders get positions in the world's space. Normals and tangents are
/// free for a graphic's own data: their x and y turn along with it, their z comes multiplied by its local z scale, which
/// shaders read as "height". Only boxes have their own use for the tangent; in pictures it stays zero.
/// </remarks>
public abstract class Graphic : Component
{
    static readonly Material plain = new(Shader.Named("interface"), "Interface");

    internal readonly CanvasItem item;
    bool verticesDirty, materialDirty;

    protected Graphic() => item = new(this);

    public RectTransform RectTransform => (RectTransform)Transform;

    /// <summary>The colour that the vertices get.</summary>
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

    /// <summary>A colour that the whole graphic is multiplied by, without being built anew.</summary>
    public Colour RendererColour
    {
        get;
        set
        {
            if (field.Equals(value)) return;
            field = value;
            item.MarkChanged();
        }
    } = Colour.White;

    /// <summary>
    /// The material that the graphic is drawn with. Unless set, it is the <see cref="StandardMaterial"/>, which others share: to change its
    /// values, set a <see cref="Material.Copy"/>.
    /// </summary>
    [AllowNull]
    public Material Material
    {
        get => field ?? StandardMaterial;
        set
        {
            if (field == value) return;
            field = value;
            MarkMaterialDirty();
        }
    }

    /// <summary>Shows the texture times the colour, unless a kind of graphic has a shader of its own.</summary>
    protected virtual Material StandardMaterial => plain;

    /// <summary>Whether the pointer can hit it.</summary>
    public bool CatchesPointer { get; set; } = true;

    /// <summary>Whether nothing shines through its rectangle. What lies below one that fills the screen isn't drawn.</summary>
    public bool IsOpaque
    {
        get;
        set
        {
            field = value;
            item.MarkChanged();
        }
    }

    /// <summary>Whether masks above it cut it.</summary>
    public bool Maskable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Canvases.MarkOrderDirty();
        }
    } = true;

    public virtual Texture? MainTexture => null;

    /// <summary>How many masks cut the graphic, from the nearest canvas with an order of its own on.</summary>
    public int StencilDepth => item.StencilDepth;

    /// <summary>The vertices were marked to be filled anew.</summary>
    public event Action? VerticesChanged;

    /// <summary>Material or texture were marked to be taken over anew.</summary>
    public event Action? MaterialChanged;

    /// <summary>To be called when the graphic's size, its wishes for the layout or its place in it changed.</summary>
    public void MarkLayoutDirty()
    {
        if (IsRunning) Layout.Mark(RectTransform);
    }

    /// <summary>Lets the vertices be filled anew before the next drawing.</summary>
    public void MarkVerticesDirty()
    {
        if (!IsRunning) return;
        verticesDirty = true;
        item.MarkChanged();
        VerticesChanged?.Invoke();
    }

    /// <summary>Changes a field that the vertices are made from, and marks them if it is different.</summary>
    protected void Write<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        MarkVerticesDirty();
    }

    public void MarkMaterialDirty()
    {
        if (!IsRunning) return;
        materialDirty = true;
        item.MarkChanged();
        MaterialChanged?.Invoke();
    }

    public void MarkAllDirty()
    {
        MarkLayoutDirty();
        MarkVerticesDirty();
        MarkMaterialDirty();
    }

    /// <summary>Adds the vertices and triangles to an empty mesh: unless overridden, one rectangle with the whole texture.</summary>
    protected virtual void Fill(Mesh mesh) => mesh.AddRectangle(RectTransform.Rect, new(0, 0, 1, 1), Colour);

    /// <summary>
    /// Gives the material that is drawn with in place of the graphic's own: unless overridden, one that keeps inside the masks above.
    /// </summary>
    protected virtual Material ModifyMaterial(Material material) =>
        StencilDepth == 0 ? material : material.With(Mask.Inside(StencilDepth));

    internal Texture DrawnTexture => MainTexture ?? Texture.White;

    internal Material DrawnMaterial => ModifyMaterial(Material);

    private protected override void OnEntered()
    {
        RectTransform.graphic = this;
        item.Enter();
        MarkAllDirty();
    }

    private protected override void OnLeft()
    {
        if (RectTransform.graphic == this) RectTransform.graphic = null;
        item.Leave();
        Layout.Mark(RectTransform);
    }

    internal override void AfterCopy() => MarkAllDirty();

    /// <summary>Takes over what was marked. True if the vertices are new.</summary>
    internal bool Refresh(Mesh mesh)
    {
        if (materialDirty)
        {
            materialDirty = false;
            item.Picture.ForgetMaterial();
        }
        if (!verticesDirty) return false;
        verticesDirty = false;
        FillAnew(mesh);
        return true;
    }

    internal void FillAnew(Mesh mesh)
    {
        mesh.Clear();
        Fill(mesh);
        var components = Object.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is IMeshEffect effect) effect.Modify(mesh);
    }
}
