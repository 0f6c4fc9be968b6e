using System.Globalization;

namespace Varnhold.Skerrywar;

/// <summary>
/// Takes a fine picture of the present island, whatever the player looks at, and keeps it beside his other files. With the interface, it
/// is a picture of what the screen shows.
/// </summary>
public sealed class CameraScreenshotter : Singleton<CameraScreenshotter>
{
    /// <summary>How much of the island's surroundings is in the picture, and how far off the camera stands: in radii of the fog.</summary>
    const float room = 1.1f, distance = 3;

    const float finest = 2;

    static readonly InputActionReference screenshotAction = "Screenshot";
    static readonly ShaderId aaFactorId = "_AAFactor";

    /// <summary>A key takes pictures.</summary>
    public bool isDebug = true;

    /// <summary>How many times larger the picture is drawn first, for smooth edges: from 1 to 2.</summary>
    public float aaFactor
    {
        get;
        set => field = Math.Clamp(value, 1, finest);
    } = finest;

    /// <summary>The camera whose view is taken; null for a view of the whole island.</summary>
    public Camera? referenceCamera;

    /// <summary>Size of the picture, in pixels.</summary>
    public int width = 4096, height = 4096;

    public bool showUi;

    readonly DrawList reducing = new();
    readonly Material reduceMaterial = new Material(Shader.Named("copy")).Switch("_OPAQUE");
    RenderTexture? renderTex, outputTex;
    Routine? taking;
    Task? storing;

    /// <summary>The last one.</summary>
    public Texture? screenshot { get; private set; }

    protected override void OnUpdate()
    {
        if (isDebug && taking is not { Done: false } && InputPlayer.Get(0)[screenshotAction.id].Pressed) taking = StartRoutine(Take());
    }

    IEnumerator Take()
    {
        if (IslandGameplayManager.Instance.currentIsland.Target is null) yield break;
        try
        {
            if (showUi) yield return Wait.EndOfFrame;    // by then all of the interface is drawn
            else
            {
                TimeManager.SetTimeScale(this, 0);    // nobody may move before the whole picture is painted
                yield return null;
            }
            yield return Paint();
        }
        finally { TimeManager.ClearTimeScale(this); }    // also if the player has just left the island
        Keep();
    }

    /// <summary>Takes the picture at once. Does nothing where there is no island.</summary>
    public void TakeScreenshot()
    {
        for (var strips = Paint(); strips.MoveNext();) { }
    }

    /// <summary>Paints a strip in each frame, with as many pixels as the screen has, so that the game goes on answering.</summary>
    IEnumerator Paint()
    {
        if (IslandGameplayManager.Instance.currentIsland.Target is not { } island) yield break;
        if (showUi)
        {
            screenshot = Screen.Capture();
            yield break;
        }
        var camera = Get<Camera>()!;
        Frame(camera, island);
        MakeTextures();
        camera.Layers = LevelCamera.Instance.defaultCullingMask & ~GameLayers.cursors.mask;
        BloodLayer.Apply(camera, Profile.settings);
        camera.Target = renderTex;
        var strips = (int)MathF.Ceiling((float)renderTex!.Width * renderTex.Height / (Screen.Width * Screen.Height));
        foreach (var (i, strip) in new Rect(0, 0, 1, 1).SplitIntoRows(strips).Index())
        {
            if (i > 0) yield return null;
            camera.Part = strip;
            PaintPart(camera);
        }
        reducing.Reset();
        reducing.Copy(renderTex, outputTex!, reduceMaterial).Execute();
        screenshot = outputTex!.ReadBack();
    }

    void PaintPart(Camera camera)
    {
        Shader.Globals.Set(aaFactorId, aaFactor - 1);
        CinematicCameraRenderTweaks.Switch(true);
        Scenes.First<SeaMirror>()?.PaintFor(camera);
        camera.Draw();
        CinematicCameraRenderTweaks.Switch(false);
        Shader.Globals.Set(aaFactorId, 0f);
    }

    void Frame(Camera camera, Island island)
    {
        var view = LevelCamera.Instance.Camera;
        if (referenceCamera is { } shown)
        {
            (width, height) = ((int)shown.PixelArea.Width, (int)shown.PixelArea.Height);
            camera.OrthographicSize = shown.OrthographicSize;
            (camera.Transform.Position, camera.Transform.Rotation) = (shown.Transform.Position, shown.Transform.Rotation);
            return;
        }
        var radius = island.fog.outerRadius;
        camera.OrthographicSize = room * radius;
        camera.Transform.Rotation = view.Transform.Rotation;
        var back = Vector3.Transform(-Vector3.UnitZ, view.Transform.Rotation);
        camera.Transform.Position = distance * radius * back + island.size.Y / 2 * Vector3.UnitY;
    }

    /// <summary>Makes the textures, which are kept for the next picture of this size. Not every device has room for the largest.</summary>
    void MakeTextures()
    {
        var longest = (int)(RenderTexture.LongestSide / aaFactor);
        (width, height) = (Math.Min(width, longest), Math.Min(height, longest));
        var (wide, high) = ((int)(aaFactor * width), (int)(aaFactor * height));
        if ((outputTex?.Width, outputTex?.Height, renderTex?.Width, renderTex?.Height) == (width, height, wide, high)) return;
        Release();
        renderTex = new(wide, high) { Name = "Screenshot, large" };
        outputTex = new(width, height, depth: false) { Name = "Screenshot" };
    }

    void Keep()
    {
        if (screenshot is not { } picture) return;
        var file = Path.Combine(UserFiles.Folder, "Screenshots",
            DateTime.Now.ToString("yyyy-MM-dd HH-mm-ss", CultureInfo.InvariantCulture) + ".png");
        storing = Workers.Run(() =>
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllBytes(file, picture.EncodePng());
            Log.Info("A picture of the island is in " + file);
            return file;
        });
    }

    void Release()
    {
        renderTex?.Release();
        outputTex?.Release();
    }

    protected override void OnQuit() => storing?.Wait();

    protected override void OnDestroy() => Release();
}
