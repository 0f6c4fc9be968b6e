namespace Varnhold.Skerrywar;

/// <summary>Shows what a camera sees on the second display, or in a picture of the interface where there is only one.</summary>
public sealed class CinematicCameraEditorRender : Component
{
    public Camera cameraRef = null!;
    public RawImage targetImage = null!;

    RenderTexture? texture;
    SeaMirror? sea;

    protected override void OnLateUpdate()
    {
        var isBeside = SecondScreen.IsOpen;
        var (shownWidth, shownHeight) = isBeside ? (SecondScreen.Width, SecondScreen.Height) : (Screen.Width, Screen.Height);
        var (width, height) = (Maths.NextPowerOfTwo(shownWidth), Maths.NextPowerOfTwo(shownHeight));
        targetImage.Enabled = !isBeside;
        if (texture is not { } old || (old.Width, old.Height) != (width, height))
        {
            texture?.Release();
            cameraRef.Target = texture = new(width, height) { Name = "Film" };
            targetImage.Texture = texture;
        }
        cameraRef.Viewport = targetImage.UvArea = new(0, 0, shownWidth / (float)width, shownHeight / (float)height);
        sea = sea.Alive() ?? Scenes.First<SeaMirror>();
        sea?.PaintFor(cameraRef);    // or the water would show what the game's camera sees
        cameraRef.Draw();
        if (isBeside) SecondScreen.Show(texture!, shownWidth, shownHeight);
    }

    protected override void OnDestroy() => texture?.Release();
}
