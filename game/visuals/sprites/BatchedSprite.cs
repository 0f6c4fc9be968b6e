namespace Varnhold.Skerrywar;

/// <summary>Draws a sprite as four corners that know all about it, so that any number of sprites goes into one call.</summary>
/// <remarks>
/// The object's sprite renderer goes on holding picture, colour and material, but no longer draws. The shader puts each
/// corner at the pivot plus its offset (uv1) along the right (normal) and up (tangent) axes. The tangent's w says how far
/// the sprite reaches.
/// </remarks>
public class BatchedSprite : Component
{
    const string mirrorKeyword = "_MIRROR_ON";

    static readonly ShaderId mirrorId = "_Mirror";

    /// <summary>Meshes of sprites that are gone, to be used again.</summary>
    static readonly Stack<Mesh> freeMeshes = new(128);

    /// <summary>Added to the sprite's reach, which the tangent's w tells the shader.</summary>
    public float tangentW;

    SpriteRenderer? knownRenderer;
    PropertyBlock? ownProperties;
    SpriteBounds spriteBounds;

    /// <summary>
    /// The renderers that draw the sprite: as it stands, and as the water mirrors it if the material has a variant for that.
    /// </summary>
    MeshRenderer[] childRenderers = [];

    /// <summary>The sprite's own mesh; null before the start.</summary>
    protected Mesh? mesh { get; private set; }

    public SpriteRenderer spriteRenderer => knownRenderer.Alive() ?? (knownRenderer = Get<SpriteRenderer>()!);

    public Sprite? sprite
    {
        get => spriteRenderer.Sprite;
        set
        {
            if (value == sprite) return;
            spriteRenderer.Sprite = value;
            if (mesh is null) return;
            SetupMesh(mesh, value);
            propertyBlock.Set(ShaderId.mainTexId, value?.Texture);
            ApplyPropertyBlock();
        }
    }

    /// <summary>The sprite's colour. Some materials read from its opacity how light the ground below is.</summary>
    public Colour color
    {
        get => spriteRenderer.Colour;
        set
        {
            if (value.Near(color)) return;
            spriteRenderer.Colour = value;
            RefreshColor();
        }
    }

    public Material? material
    {
        get => spriteRenderer.Material;
        set
        {
            if (value == material || value is null) return;
            spriteRenderer.Material = value;
            for (var i = 0; i < childRenderers.Length; i++) childRenderers[i].Material = i == 0 ? value : MirrorVariantOf(value);
        }
    }

    /// <summary>The sprite's own shader values. After changing them, call <see cref="ApplyPropertyBlock"/>.</summary>
    public PropertyBlock propertyBlock
    {
        get
        {
            if (ownProperties is not null) return ownProperties;
            ownProperties = new();
            ownProperties.Set(ShaderId.mainTexId, sprite?.Texture);
            return ownProperties;
        }
    }

    protected override void OnCreate() => StartDrawing();

    /// <summary>
    /// Begins to draw, if the sprite has not yet. For sprites that are put together at run time and have to be ready at once.
    /// </summary>
    public void StartDrawing()
    {
        if (mesh is not null) return;
        mesh = TakeMesh();
        SetupMesh(mesh, sprite);
        RefreshColor();
        var source = spriteRenderer.Material!;
        childRenderers = source.Has(mirrorId)
            ? [AddChild(source, ""), AddChild(MirrorVariantOf(source), " " + mirrorKeyword)]
            : [AddChild(source, "")];
        spriteRenderer.Enabled = false;
        ApplyPropertyBlock();
    }

    MeshRenderer AddChild(Material material, string suffix)
    {
        var renderer = new MeshRenderer(mesh!, material);
        Object.Add(new SceneObject(Name + suffix, Object.Layer) { renderer });
        return renderer;
    }

    /// <summary>Writes the part of the mesh that depends on the sprite.</summary>
    protected virtual void SetupMesh(Mesh mesh, Sprite? sprite)
    {
        if (sprite is null)
        {
            foreach (ref var vertex in mesh.Vertices) vertex.Uv1 = default;
            mesh.Changed();
            return;
        }
        spriteBounds = SpriteBoundsCache.GetSpriteBounds(sprite);
        for (var i = 0; i < 4; i++) mesh.Vertices[i].Uv0 = spriteBounds.GetUvCorner(i);
        WriteScale(mesh);
    }

    void WriteScale(Mesh mesh)
    {
        var scale = Transform.WorldScale;
        var bounds = spriteBounds.vertexBounds;
        var reach = (Math.Max(bounds.Width / 2, -bounds.Y) + tangentW) * scale.Z;
        for (var i = 0; i < 4; i++)
        {
            mesh.Vertices[i].Uv1 = spriteBounds.GetCorner(i) * scale.XY();
            mesh.Vertices[i].Tangent = new(0, 1, 0, reach);
        }
        mesh.Changed();
    }

    /// <summary>To be called after the object's scale has changed.</summary>
    public void RefreshScale()
    {
        if (mesh is not null) WriteScale(mesh);
    }

    public void RefreshColor()
    {
        if (mesh is null) return;
        foreach (ref var vertex in mesh.Vertices) vertex.Colour = color;
        mesh.Changed();
    }

    public void ApplyPropertyBlock()
    {
        foreach (var renderer in childRenderers) renderer.SetProperties(propertyBlock);
    }

    /// <summary>The shader values for somebody who draws the sprite in its place.</summary>
    public virtual PropertyBlock GetDrawPropertyBlock() => propertyBlock;

    /// <summary>What the sprite is drawn with. Sprites with the same key can be drawn together.</summary>
    public virtual (Texture? texture, Texture? part, Material? material) GetBatchKey() => (sprite?.Texture, null, material);

    protected override void OnDestroy()
    {
        if (mesh is not null) freeMeshes.Push(mesh);
        mesh = null;
    }

    /// <summary>Takes a mesh of four corners on one spot. They may still look like another sprite.</summary>
    static Mesh TakeMesh()
    {
        if (freeMeshes.TryPop(out var used)) return used;
        var mesh = new Mesh { Name = "Sprite" };
        for (var i = 0; i < 4; i++) mesh.Add(new(default, Vector3.UnitX, default));
        WriteTriangles(mesh.AddIndices(6));
        mesh.Bounds = new(default, new(50));   // the shader moves the corners, and the mesh doesn't know where to
        return mesh;
    }

    /// <summary>Writes two triangles for each four corners: lower left, lower right, upper left, upper right.</summary>
    public static void WriteTriangles(Span<int> triangles)
    {
        ReadOnlySpan<int> corners = [0, 1, 2, 2, 1, 3];
        for (var i = 0; i < triangles.Length; i++) triangles[i] = i / 6 * 4 + corners[i % 6];
    }

    static Material MirrorVariantOf(Material material)
    {
        var variant = ExtraRenderers.GetMaterialVariant(material, mirrorKeyword);
        variant.Set("_Mirror", 1f);
        return variant;
    }
}
