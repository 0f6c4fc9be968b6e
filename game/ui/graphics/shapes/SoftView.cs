namespace Varnhold.Skerrywar.UI;

/// <summary>Shows a soft picture of what is to be seen when it is switched on, on the image beside it.</summary>
public sealed class SoftView : Component
{
    /// <summary>Each point of the soft picture is the mean of a square with this side.</summary>
    const int softness = 4;

    static readonly Material shrinking = new Material(Shader.Named("copy")).Switch("_OPAQUE"), softening = new(Shader.Named("soften"));

    /// <summary>Whether open menus are in the picture, too. Otherwise it shows what the game's camera sees.</summary>
    public bool hasMenus;

    readonly DrawList list = new();
    RenderTexture? soft;

    protected override void OnEnable()
    {
        var image = Get<RawImage>()!;
        if (!Screen.IsOpen || Camera.Main is not { } camera) return;
        var (width, height) = (Screen.Width / softness, Screen.Height / softness);
        var half = new RenderTexture(2 * width, 2 * height);
        var quarter = new RenderTexture(width, height, depth: false);
        soft = new(width, height, depth: false);
        list.Reset();
        if (hasMenus) list.Copy(Screen.Capture(), half, shrinking);
        else camera.Draw(half);
        list.Copy(half, quarter, shrinking).Copy(quarter, soft, softening).Execute();
        half.Release();
        quarter.Release();

        Mirror.TurnBack(image);
        image.Texture = soft;
        image.Enabled = true;
        FitToScreen();
    }

    protected override void OnLateUpdate() => FitToScreen();

    void FitToScreen()
    {
        if (soft is not null && Get<RawImage>() is { } image) image.UvArea = image.RectTransform.GetUvOnScreen(soft.Size);
    }

    protected override void OnDisable()
    {
        Get<RawImage>()!.Enabled = false;
        soft?.Release();
        soft = null;
    }
}
