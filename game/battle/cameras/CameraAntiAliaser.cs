namespace Varnhold.Skerrywar;

/// <summary>
/// The costliest way to smooth edges, for players who choose it: draws the world at twice its size and shows it at half of that.
/// </summary>
/// <remarks>The component stands below the game's camera with a camera of its own, and is on only while the settings ask for it.</remarks>
public sealed class CameraAntiAliaser : Component
{
    static readonly ShaderId aaFactorId = "_AAFactor";

    public Camera gameCamera = null!;

    /// <summary>The image that shows the picture. It covers the screen, behind the menus.</summary>
    public RawImage targetImage = null!;

    readonly DrawList shrinking = new();
    readonly Material downsampleMaterial = new Material(Shader.Named("copy")).Switch("_OPAQUE");
    Camera aaCamera = null!;
    RenderTexture? hiResTexture, lowResTexture;
    int savedCullingMask;

    /// <summary>Whether the settings ask for it, and the device has room for pictures of that size.</summary>
    bool IsWanted(UserSettings settings) =>
        settings.antiAliasingLevel == UserSettings.AntiAliasing.AACamera
        && 2 * Math.Max(TextureSize.Width, TextureSize.Height) <= RenderTexture.LongestSide;

    (int Width, int Height) TextureSize
    {
        get
        {
            var size = gameCamera.PixelArea.Size;
            return (Maths.NextPowerOfTwo((int)size.X), Maths.NextPowerOfTwo((int)size.Y));
        }
    }

    protected override void OnCreate()
    {
        aaCamera = Get<Camera>()!;
        aaCamera.Layers = LevelCamera.Instance.defaultCullingMask;
        aaCamera.BeforeDrawing += FitTextures;
        aaCamera.AfterDrawing += Shrink;
        Object.Add(new BloodLayer());
        UserSettings.onUpdated += Apply;
        Apply(Profile.settings);
    }

    protected override void OnDestroy()
    {
        UserSettings.onUpdated -= Apply;
        ReleaseTextures();
    }

    void Apply(UserSettings settings) => Object.Active = IsWanted(settings);

    protected override void OnEnable()
    {
        gameCamera.BeforeDrawing += HideWorld;
        gameCamera.AfterDrawing += ShowWorld;
        targetImage.Enabled = true;
        DebugLines.Painter = aaCamera;
    }

    protected override void OnDisable()
    {
        gameCamera.BeforeDrawing -= HideWorld;
        gameCamera.AfterDrawing -= ShowWorld;
        targetImage.Enabled = false;
        DebugLines.Painter = null;
    }

    /// <summary>The game's camera has nothing to draw on the screen now.</summary>
    void HideWorld() => (savedCullingMask, gameCamera.Layers) = (gameCamera.Layers, 0);

    void ShowWorld() => gameCamera.Layers = savedCullingMask;

    void FitTextures()
    {
        var (width, height) = TextureSize;
        if (lowResTexture is not { } old || (old.Width, old.Height) != (width, height))
        {
            ReleaseTextures();
            aaCamera.Target = hiResTexture = new(2 * width, 2 * height);
            targetImage.Texture = lowResTexture = new(width, height);
        }
        aaCamera.Orthographic = gameCamera.Orthographic;
        aaCamera.OrthographicSize = gameCamera.OrthographicSize;
        aaCamera.Viewport = targetImage.UvArea = new(Vector2.Zero, gameCamera.PixelArea.Size / lowResTexture.Size);
        Shader.Globals.Set(aaFactorId, 1f);
    }

    void Shrink()
    {
        Shader.Globals.Set(aaFactorId, 0f);
        shrinking.Reset();
        shrinking.Copy(hiResTexture!, lowResTexture, downsampleMaterial).Execute();
    }

    void ReleaseTextures()
    {
        hiResTexture?.Release();
        lowResTexture?.Release();
    }
}
