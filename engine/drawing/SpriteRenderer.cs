namespace Engine;

/// <summary>Draws a sprite. While it is disabled it still holds sprite, colour and material for those who draw it their own way.</summary>
public sealed class SpriteRenderer : Renderer
{
    static readonly int mainTexture = Shader.Id("_MainTex");

    readonly Mesh mesh = new();
    Mesh? outline;
    int outlineVersion;
    bool stale = true;

    public SpriteRenderer() => Material = Standard;

    public SpriteRenderer(Sprite sprite) : this() => Sprite = sprite;

    /// <summary>The material of sprites that got no other: texture by colour, blended.</summary>
    public static Material Standard { get; } = new Material(Shader.Named("plain"), "Sprite").Switch("_BLENDED");

    public Sprite? Sprite
    {
        get;
        set
        {
            field = value;
            stale = true;
        }
    }

    /// <summary>The colour that the vertices get. What its opacity means is up to the material's shader.</summary>
    public Colour Colour
    {
        get;
        set
        {
            field = value;
            stale = true;
        }
    } = Colour.White;

    public bool FlipX
    {
        get;
        set
        {
            field = value;
            stale = true;
        }
    }

    public bool FlipY
    {
        get;
        set
        {
            field = value;
            stale = true;
        }
    }

    public override Box Bounds
    {
        get
        {
            Refresh();
            return mesh.Bounds.Through(Transform.WorldMatrix);
        }
    }

    public override void SetProperties(PropertyBlock? block)
    {
        base.SetProperties(block);
        stale = true;
    }

    internal override void AfterCopy() => stale = true;

    internal override void Submit(DrawQueue queue)
    {
        Refresh();
        queue.Add(this, mesh, Transform);
    }

    void Refresh()
    {
        if (!stale && outline == Sprite?.Mesh && outlineVersion == (outline?.Version ?? 0)) return;
        stale = false;
        outline = Sprite?.Mesh;
        outlineVersion = outline?.Version ?? 0;
        mesh.Clear();
        if (outline is null) return;
        OwnProperties.Set(mainTexture, Sprite!.Texture);
        var flip = new Vector3(FlipX ? -1 : 1, FlipY ? -1 : 1, 1);
        outline.Vertices.CopyTo(mesh.AddVertices(outline.VertexCount));
        foreach (ref var vertex in mesh.Vertices)
        {
            vertex.Position *= flip;
            vertex.Colour = Colour;
        }
        outline.Indices.CopyTo(mesh.AddIndices(outline.IndexCount));
        if (FlipX != FlipY) Mesh.FlipWinding(mesh.Indices);
    }
}
