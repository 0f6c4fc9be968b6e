namespace Varnhold.Skerrywar;

/// <summary>Fills what the camera beside it draws on with a picture. The camera itself sees nothing.</summary>
public sealed class CameraRenderImage : Component
{
    readonly DrawList showing = new();
    Camera targetCamera = null!;

    public Texture? image { get; private set; }

    protected override void OnCreate()
    {
        targetCamera = Get<Camera>()!;
        targetCamera.AfterDrawing += Show;
    }

    protected override void OnDestroy() => targetCamera.AfterDrawing -= Show;

    public void SetImage(Texture? image) => this.image = image;

    void Show()
    {
        if (image is null) return;
        showing.Reset();
        showing.Copy(image, targetCamera.Target).Execute();
    }
}
