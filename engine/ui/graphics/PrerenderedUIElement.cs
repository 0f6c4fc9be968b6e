namespace Engine;

/// <summary>
/// Shows the graphic beside it as a picture that is drawn once, and not anew in each frame. What hangs below stays alive.
/// </summary>
/// <remarks>
/// For large, upright grounds of several layers, whose pixels cost more to work out than to copy. The picture holds what the screen shows
/// of them. It is drawn when the element comes into sight, when the screen changes its size, and on request.
/// </remarks>
public sealed class PrerenderedUIElement : Component
{
    const float depth = 100_000;

    static readonly int mainTexture = Shader.Id("_MainTex");
    static readonly Material premultiplied = new(Shader.Named("prerendered"), "Prerendered");

    readonly DrawList list = new();
    readonly Mesh mesh = new();
    readonly PropertyBlock properties = new();
    [NotCloned] RawImage? rawImage;
    RenderTexture? renderTexture;
    Vector2 screenSize;
    int pendingRenders;

    /// <summary>Lets the graphic be drawn anew in each of the next frames.</summary>
    public void RequestRenders(int count = 1) => pendingRenders = count;

    protected override void OnEnable() => RequestRenders();

    protected override void OnLateUpdate()
    {
        if (!screenSize.Equals(Screen.Size)) pendingRenders = Math.Max(pendingRenders, 1);
        if (pendingRenders > 0 && Screen.IsOpen && !Screen.IsMinimised && Render()) pendingRenders--;
    }

    /// <summary>False as long as nothing of the element is on the screen. Then its own graphic stays.</summary>
    bool Render()
    {
        Canvases.Refresh();    // places and sizes may have changed in this frame
        if (Get<Graphic>() is not { } graphic) return false;
        var (rect, matrix) = (graphic.RectTransform.Rect, Transform.WorldMatrix);
        var (from, to) = (matrix.TransformPoint(rect.Min.WithZ()).XY(), matrix.TransformPoint(rect.Max.WithZ()).XY());
        var seen = Rect.Between(Vector2.Min(from, to), Vector2.Max(from, to)).Overlap(new(Vector2.Zero, Screen.Size));
        var (width, height) = ((int)seen.Width, (int)seen.Height);
        if (width < 1 || height < 1) return false;

        if (renderTexture is null || renderTexture.Width != width || renderTexture.Height != height)
        {
            renderTexture?.Release();
            renderTexture = new(width, height, depth: false);
        }
        graphic.FillAnew(mesh);
        properties.Set(mainTexture, graphic.MainTexture ?? Texture.White);
        list.Reset();
        list.SetTarget(renderTexture).Clear(Colour.Clear, depth: false)
            .SetProjection(Matrix4x4.Identity, Maths.Orthographic(seen, -depth, depth))
            .Draw(mesh, matrix, graphic.Material, properties).Execute();
        screenSize = Screen.Size;

        if (rawImage is null)
        {
            rawImage = new() { Material = premultiplied, CatchesPointer = graphic.CatchesPointer, IsOpaque = graphic.IsOpaque };
            Object.Add(new SceneObject("Prerendered", new RectTransform().Fill()) { rawImage }).SiblingIndex = 0;
        }
        rawImage.Texture = renderTexture;
        rawImage.UvArea = new((from - seen.Min) / seen.Size, (to - from) / seen.Size);    // of less than no width in mirrored menus
        graphic.Enabled = false;
        return true;
    }

    protected override void OnDisable()
    {
        if (rawImage is null) return;
        Get<Graphic>()!.Enabled = true;
        rawImage.Object.Destroy();
        rawImage = null;
        renderTexture?.Release();
        renderTexture = null;
    }
}
