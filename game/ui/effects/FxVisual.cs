namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Shows things of the world, such as sparks, on the image beside it: a camera of its own looks at their layers. It sees as many units from
/// top to bottom as the screen has pixels.
/// </summary>
public sealed class FxVisual : Component
{
    const float depth = 10;

    /// <summary>The layers that its camera sees.</summary>
    public int layerMask;

    Camera effectCamera = null!;
    RenderTexture? renderTexture;

    protected override void OnStart()
    {
        effectCamera = Object.GetOrAdd<Camera>();
        Fit();
    }

    protected override void OnRectChanged()
    {
        if (renderTexture is not null) Fit();
    }

    protected override void OnLateUpdate() => effectCamera.OrthographicSize = Screen.Height * 0.5f;

    void Fit()
    {
        var image = Get<RawImage>()!;
        var size = Vector2.Max(image.RectTransform.Size, Vector2.One);
        var (width, height) = ((int)size.X, (int)size.Y);
        if (renderTexture is { } old && (old.Width, old.Height) == (width, height)) return;
        renderTexture?.Release();
        effectCamera.Target = renderTexture = new(width, height);
        (effectCamera.Layers, effectCamera.Orthographic) = (layerMask, true);
        (effectCamera.Near, effectCamera.Far, effectCamera.Background) = (-depth, depth, effectCamera.Background.WithAlpha(0));
        image.Texture = renderTexture;
    }

    protected override void OnDestroy() => renderTexture?.Release();
}
