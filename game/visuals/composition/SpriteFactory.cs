namespace Varnhold.Skerrywar.CanvasSprites;

/// <summary>Makes sprites of parts of a canvas: whatever the interface can draw, the world can show.</summary>
public sealed class SpriteFactory : Component
{
    /// <summary>Pixels read beyond the marked parts, so that none shows its neighbour at the edge.</summary>
    const int surplus = 2;

    public Camera? renderCamera;
    public Canvas? canvas;

    /// <summary>Size of the texture, in pixels. The width follows from the parts that are marked.</summary>
    public int height = 512, width = 512;

    public RenderTexture? renderTexture { get; private set; }

    /// <summary>The texture that all sprites are cut from.</summary>
    public Texture? texture { get; private set; }

    public Vector2 size => new(width, height);

    protected override void OnCreate()
    {
        renderCamera ??= Get<Camera>();
        canvas ??= GetBelow<Canvas>();
    }

    /// <summary>Makes the sprites. To be stepped once a frame, since the canvas has to be laid out before it is painted.</summary>
    public IEnumerator Bake()
    {
        renderCamera!.OrthographicSize = height / 2;
        yield return null;
        var marked = ListPool<FactorySprite>.Get();
        try
        {
            Object.AllBelow(marked);
            for (var steps = Bake(marked); steps.MoveNext();) yield return steps.Current;
        }
        finally { ListPool<FactorySprite>.Release(marked); }
    }

    IEnumerator Bake(List<FactorySprite> marked)
    {
        if (marked.Count == 0) yield break;
        width = (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(1, BoundsOf(marked).Max.X));
        if (renderTexture is null || !renderTexture.Size.Equals(size)) TakeTarget();
        if (texture is null) texture = new(width, height) { Name = Name };
        else if (!texture.Size.Equals(size)) texture.Resize(width, height);
        yield return null;
        var laidOut = Time.Frame;
        do yield return null;
        while (Time.Frame == laidOut);
        Capture(marked);
        yield return null;
    }

    void TakeTarget()
    {
        renderTexture?.Release();
        renderTexture = new(width, height) { Name = Name };
        renderCamera!.Target = renderTexture;
    }

    static Rect BoundsOf(List<FactorySprite> marked)
    {
        var bounds = marked[0].canvasRect;
        foreach (var sprite in marked)
        {
            var area = sprite.canvasRect;
            bounds = Rect.Between(Vector2.Min(bounds.Min, area.Min), Vector2.Max(bounds.Max, area.Max));
        }
        return bounds;
    }

    void Capture(List<FactorySprite> marked)
    {
        ReadBack(BoundsOf(marked));
        foreach (var sprite in marked) sprite.CreateSprite();
    }

    void ReadBack(Rect area)
    {
        renderCamera!.Draw();
        var read = new Rect(area.Min, area.Size + new Vector2(surplus)).Overlap(new(0, 0, width, height));
        var (left, bottom) = ((int)read.X, (int)read.Y);
        var (columns, rows) = ((int)MathF.Ceiling(read.Max.X) - left, (int)MathF.Ceiling(read.Max.Y) - bottom);
        if (columns <= 0 || rows <= 0) return;
        var painted = renderTexture!.ReadBack(new(left, bottom, columns, rows));
        for (var y = 0; y < rows; y++)
            painted.Pixels.AsSpan(y * columns, columns).CopyTo(texture!.Pixels.AsSpan((bottom + y) * width + left));
        texture!.Changed();
    }

    protected override void OnDestroy() => renderTexture?.Release();
}
