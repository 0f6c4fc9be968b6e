namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The light of a <see cref="GlowEffect"/>: a copy of its picture or words that is drawn larger and soft, just below them.
/// </summary>
public sealed class GlowEffectInstance : MeshEffect
{
    /// <summary>Light weaker than this is not worth drawing.</summary>
    const float weakest = 0.001f;

    static readonly ShaderId strengthId = "_GlowStrength", pixelsId = "_GlowPixels", colorId = "_GlowColor", clipId = "_ClipValue";

    /// <summary>Vertices of the mesh that is being widened. All lights share the list.</summary>
    static readonly List<Vertex> vertexStream = [];

    [NotCloned] public GlowEffect? owner;

    Graphic? glowGraphic, followed;

    /// <summary>The size of light that the mesh has room for.</summary>
    int builtSize;

    protected override void OnLateUpdate() => Refresh();

    protected override void OnDisable() => Object.Destroy();

    protected override void OnDestroy()
    {
        if (followed is null) return;
        followed.MaterialChanged -= OnGraphicChanged;
        followed.VerticesChanged -= OnGraphicChanged;
    }

    /// <summary>Follows the owner in place and look, or goes if the owner has changed too much.</summary>
    public void Refresh()
    {
        if (owner.Alive() is not { } glow || glow.GetOrCreateInstance() != this
            || glow.Get<Graphic>() is not { } shown || IsOutdated(shown))
        {
            Object.Destroy();
            return;
        }
        Object.Active = glow.Object.Active;
        if (glowGraphic is null) CopyGraphic(shown);
        if (Object.Parent != glow.Object.Parent) Object.SetParent(glow.Object.Parent, keepWorldPose: false);
        var index = GlowlessIndex(glow.Object) + glow.siblingOffset - 1;
        if (GlowlessIndex(Object) != index) SetGlowlessIndex(index);
        FollowPlace((RectTransform)Transform, (RectTransform)glow.Transform);

        glowGraphic!.Enabled = glow.glowStrength >= weakest && glow.glowSize != 0;
        var material = glowGraphic.Material;
        material.Set(strengthId, glow.glowStrength / 25);
        material.Set(pixelsId, glow.glowSize * Transform.WorldMatrix.TransformVector(Vector3.UnitY).Length());
        material.Set(colorId, glow.glowColor);
        material.Set(clipId, 0.5f);
        if (2 * builtSize >= glow.glowSize) return;
        builtSize = glow.glowSize;
        glowGraphic.MarkVerticesDirty();
    }

    /// <summary>Whether the light still shows a picture that its owner has changed since.</summary>
    bool IsOutdated(Graphic shown) => glowGraphic is not null && (glowGraphic.MainTexture != shown.MainTexture
        || glowGraphic is Image mine && shown is Image its && mine.Sprite != its.Sprite
        || glowGraphic is Text words && shown is Text others && words.Value != others.Value);

    void CopyGraphic(Graphic shown)
    {
        glowGraphic = Object.AddCopy(shown);
        glowGraphic.CatchesPointer = false;
        glowGraphic.Material = new(Shader.Named("glow-around"), "Glow");
        followed = shown;
        shown.MaterialChanged += OnGraphicChanged;
        shown.VerticesChanged += OnGraphicChanged;
    }

    void OnGraphicChanged()
    {
        if (followed.Alive() is { } shown && IsOutdated(shown)) Object.Destroy();
    }

    static void FollowPlace(RectTransform place, RectTransform other)
    {
        (place.AnchorMin, place.AnchorMax, place.Pivot, place.SizeDelta) = (other.AnchorMin, other.AnchorMax, other.Pivot, other.SizeDelta);
        (place.LocalPosition, place.LocalRotation, place.LocalScale) = (other.LocalPosition, other.LocalRotation, other.LocalScale);
    }

    /// <summary>Place of an object among its siblings, not counting lights.</summary>
    static int GlowlessIndex(SceneObject thing)
    {
        var index = 0;
        foreach (var sibling in thing.Parent?.Children ?? [])
        {
            if (sibling == thing) break;
            if (sibling.Get<GlowEffectInstance>() is null) index++;
        }
        return index;
    }

    void SetGlowlessIndex(int index)
    {
        var (place, others) = (0, Object.Parent!.Children);
        for (; place < others.Count && index > 0; place++)
            if (others[place].Get<GlowEffectInstance>() is null) index--;
        Object.SiblingIndex = Math.Min(place, others.Count - 1);
    }

    /// <summary>Makes room for the light around each triangle, and tells the shader where the picture ends.</summary>
    protected override void Modify(Mesh mesh)
    {
        if (owner.Alive() is not { } glow) return;
        vertexStream.Clear();
        foreach (var index in mesh.Indices) vertexStream.Add(mesh.Vertices[index]);
        var triangles = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(vertexStream);
        for (var i = 0; i + 3 <= triangles.Length; i += 3) Widen(triangles.Slice(i, 3), 2 * glow.glowSize);
        mesh.Clear();
        foreach (ref readonly var vertex in triangles) mesh.Add(vertex);
        for (var i = 0; i + 3 <= triangles.Length; i += 3) mesh.AddTriangle(i, i + 1, i + 2);
    }

    /// <summary>Moves the corners of a triangle away from its middle, and what they show of the picture with them.</summary>
    internal static void Widen(Span<Vertex> corners, float by)
    {
        Vector2 min = new(float.MaxValue), max = new(float.MinValue), uvMin = min, uvMax = max;
        foreach (ref readonly var corner in corners)
        {
            (min, max) = (Vector2.Min(min, corner.Position.XY()), Vector2.Max(max, corner.Position.XY()));
            (uvMin, uvMax) = (Vector2.Min(uvMin, corner.Uv0), Vector2.Max(uvMax, corner.Uv0));
        }
        var centre = (min + max) / 2;
        // One edge of each half of a rectangle is slanting, and says nothing about either direction.
        var across = Edge(corners[0], corners[1]);
        var up = across;
        for (var i = 1; i < 3; i++)
        {
            var edge = Edge(corners[i], corners[(i + 1) % 3]);
            if (Levelness(edge.way) > Levelness(across.way)) across = edge;
            if (Levelness(edge.way) < Levelness(up.way)) up = edge;
        }
        foreach (ref var corner in corners)
        {
            var aside = new Vector2(corner.Position.X > centre.X ? by : -by, corner.Position.Y > centre.Y ? by : -by);
            corner.Position += aside.WithZ();
            corner.Uv0 += PerUnit(across) * aside.X * Sign(across.way.X) + PerUnit(up) * aside.Y * Sign(up.way.Y);
            (corner.Uv1, corner.Uv2) = (uvMin, uvMax);
        }

        static (Vector2 way, Vector2 uv) Edge(in Vertex from, in Vertex to) => ((to.Position - from.Position).XY(), to.Uv0 - from.Uv0);

        static float Levelness(Vector2 way) => Math.Abs(way.Normalised().X);

        static Vector2 PerUnit((Vector2 way, Vector2 uv) edge) => edge.way.Length() is > 0 and var length ? edge.uv / length : default;

        static float Sign(float value) => value > 0 ? 1 : -1;
    }
}
