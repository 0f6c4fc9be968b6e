namespace Varnhold.Skerrywar;

/// <summary>
/// Spares a weak graphics device that has a large screen to fill: the camera beside it draws a smaller picture, which is then stretched.
/// </summary>
/// <remarks>Where that isn't needed, the component destroys itself.</remarks>
public sealed class SmallerRenderCamera : Component
{
    const float afterTheOthers = 50;

    public float renderScale = 0.78f;

    readonly CameraRenderImage shown = new();
    Camera mainCamera = null!;
    SceneObject? display;
    RenderTexture? texture;

    /// <summary>Size of the world's picture, as a share of the screen's.</summary>
    public static float currentRenderScale { get; private set; } = 1;

    protected override void OnStart()
    {
        if (!GraphicsTier.IsLowEndGraphics || GraphicsTier.IsSmallScreen)
        {
            Destroy();
            return;
        }
        currentRenderScale = renderScale;
        mainCamera = Get<Camera>()!;
        mainCamera.BeforeDrawing += DrawSmaller;
        mainCamera.AfterDrawing += GiveScreenBack;
        display = new("Main Camera Buffer Display")
        {
            new Camera { Layers = 0, Clear = CameraClear.Nothing, Order = mainCamera.Order + afterTheOthers }, shown,
        };
        Object.Add(display);
    }

    void DrawSmaller()
    {
        var (width, height) = (Maths.Round(renderScale * Screen.Width), Maths.Round(renderScale * Screen.Height));
        if (texture is not { } old || (old.Width, old.Height) != (width, height))
        {
            texture?.Release();
            texture = new(width, height) { Name = Name };
        }
        mainCamera.Target = texture;
        shown.SetImage(texture);
    }

    /// <summary>
    /// Gives the screen back between two drawings: pointers find their way through the camera, and they count the screen's pixels.
    /// </summary>
    void GiveScreenBack() => mainCamera.Target = null;

    protected override void OnDestroy()
    {
        if (display is null) return;
        mainCamera.BeforeDrawing -= DrawSmaller;
        mainCamera.AfterDrawing -= GiveScreenBack;
        display.Destroy();
        texture?.Release();
        currentRenderScale = 1;
    }
}
