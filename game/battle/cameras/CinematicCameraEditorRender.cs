namespace Varnhold.Skerrywar;

/// <summary>Shows what a camera sees in a picture of the interface.</summary>
public sealed class CinematicCameraEditorRender : Component
{
    public Camera cameraRef = null!;
    public RawImage targetImage = null!;

    RenderTexture? texture;
    SeaMirror? sea;

    protected override void OnLateUpdate()
    {
        var (width, height) = (Maths.NextPowerOfTwo(Screen.Width), Maths.NextPowerOfTwo(Screen.Height));
        if (texture is not { } old || (old.Width, old.Height) != (width, height))
        {
            texture?.Release();
            cameraRef.Target = texture = new(width, height) { Name = "Film" };
            targetImage.Texture = texture;
        }
        cameraRef.Viewport = targetImage.UvArea = new(0, 0, Screen.Width / (float)width, Screen.Height / (float)height);
        sea = sea.Alive() ?? Scenes.First<SeaMirror>();
        sea?.PaintFor(cameraRef);    // or the water would show what the game's camera sees
        cameraRef.Draw();
    }

    protected override void OnDestroy() => texture?.Release();
}
