namespace Engine;

/// <summary>A graphic as its canvas sees it: where it hangs, its filled vertices, and where these stand in the canvas now.</summary>
sealed class CanvasItem
{
    readonly Action markMoved;
    readonly Mesh mesh = new();
    BatchEntry? maskMark, maskEnd;
    bool isMoved;
    Matrix4x4 matrix;
    float height;
    Vector4 colour;

    // Where it hangs, as found on the walk through the tree
    public CanvasPainter? painter;
    public CanvasGroup? group;
    public RectMask? rectMask;

    public CanvasItem(Graphic graphic)
    {
        Graphic = graphic;
        markMoved = MarkMoved;
        Picture = new(this, DrawingKind.Picture);
    }

    public Graphic Graphic { get; }

    public BatchEntry Picture { get; }

    public BatchEntry MaskMark => maskMark ??= new(this, DrawingKind.MaskMark);

    public BatchEntry MaskEnd => maskEnd ??= new(this, DrawingKind.MaskEnd);

    /// <summary>How many masks cut the graphic.</summary>
    public int StencilDepth { get; set; }

    public int VertexCount => mesh.VertexCount;

    public int IndexCount => mesh.IndexCount;

    /// <summary>The rectangle around the vertices, in the canvas.</summary>
    public Rect Reach { get; private set; }

    /// <summary>Grows when the vertices in the canvas would come out differently than before.</summary>
    public int Revision { get; private set; }

    public bool IsVisible => mesh.IndexCount > 0 && colour.W > 0;

    /// <summary>Whether nothing below it can be seen anywhere on the screen.</summary>
    public bool HidesScreen => Graphic.IsOpaque && Tint(byte.MaxValue, colour.W) == byte.MaxValue
        && StencilDepth == 0 && rectMask is null && Reach.Overlap(new(Vector2.Zero, Screen.Size)).Size.Equals(Screen.Size);

    public void Enter()
    {
        isMoved = true;
        Graphic.Transform.moved += markMoved;
        Canvases.MarkOrderDirty();
    }

    public void Leave()
    {
        painter = null;
        Graphic.Transform.moved -= markMoved;
        Canvases.MarkOrderDirty();
    }

    public void MarkChanged() => painter?.MarkChanged();

    void MarkMoved()
    {
        isMoved = true;
        MarkChanged();
    }

    /// <param name="toCanvas">From the world into the canvas; null where both are the same.</param>
    public void Refresh(Matrix4x4? toCanvas)
    {
        var isNew = FillAnew();
        if (isMoved)
        {
            isMoved = false;
            var now = toCanvas is { } to ? Graphic.Transform.WorldMatrix * to : Graphic.Transform.WorldMatrix;
            var nowHigh = Graphic.Transform.LocalScale.Z;
            isNew |= !now.Equals(matrix) || nowHigh != height;
            (matrix, height) = (now, nowHigh);
        }
        var seen = Graphic.RendererColour.Vector;
        seen.W *= group?.DrawnAlpha ?? 1;
        if (!isNew && seen.Equals(colour)) return;
        colour = seen;
        Revision++;
        var box = mesh.Bounds.Through(matrix);
        Reach = new(box.Min.XY(), box.Size.XY());
    }

    /// <summary>A graphic that fails shows nothing, and the others go on.</summary>
    bool FillAnew()
    {
        try { return Graphic.Refresh(mesh); }
        catch (Exception e)
        {
            Log.Exception(e, Graphic);
            mesh.Clear();
            return true;
        }
    }

    /// <summary>Writes the vertices as they stand in the canvas.</summary>
    /// <param name="tinted">Whether the colour of groups counts. Masks keep their shape while they fade.</param>
    public void Write(Span<Vertex> vertices, Span<int> indices, int firstVertex, bool tinted)
    {
        mesh.Vertices.CopyTo(vertices);
        var own = mesh.Indices;
        for (var i = 0; i < own.Length; i++) indices[i] = own[i] + firstVertex;

        var right = new Vector2(matrix.M11, matrix.M12).Normalised();
        var up = new Vector2(matrix.M21, matrix.M22).Normalised();
        var turned = !right.Equals(Vector2.UnitX) || !up.Equals(Vector2.UnitY) || height != 1;
        tinted &= !colour.Equals(Vector4.One);
        foreach (ref var vertex in vertices)
        {
            vertex.Position = Vector3.Transform(vertex.Position, matrix);
            if (turned)
            {
                vertex.Normal = Turn(vertex.Normal, right, up);
                vertex.Tangent = new(Turn(vertex.Tangent.AsVector3(), right, up), vertex.Tangent.W);
            }
            if (tinted) vertex.Colour = Tint(vertex.Colour);
        }
    }

    Vector3 Turn(Vector3 v, Vector2 right, Vector2 up) => new(v.X * right + v.Y * up, v.Z * height);

    Colour32 Tint(Colour32 c) => new(Tint(c.R, colour.X), Tint(c.G, colour.Y), Tint(c.B, colour.Z), Tint(c.A, colour.W));

    /// <summary>The half step makes up for rounding down, so that a colour times one stays what it is.</summary>
    static byte Tint(byte channel, float by) => (byte)Math.Clamp(channel * by + 0.5f, 0, 255);
}
