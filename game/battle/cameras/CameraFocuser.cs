namespace Varnhold.Skerrywar;

/// <summary>Tells the shaders how the battle's camera stands, for things that have to face it or keep to its pixels.</summary>
[Order(AfterTheCameraHasMoved)]
public sealed class CameraFocuser : Component
{
    const int AfterTheCameraHasMoved = 800;

    static readonly ShaderId direction = "_CameraDir", right = "_CameraRight", upScale = "_CameraUpScale", pixelScale = "_PixelScale";

    protected override void OnLateUpdate()
    {
        Shader.Globals.Set(direction, new Vector4(Transform.Forward, 0));
        Shader.Globals.Set(right, new Vector4(Transform.Right, 0));
        Shader.Globals.Set(upScale, WorldConstants.viewStretch);
        Shader.Globals.Set(pixelScale, 2 * LevelCamera.Instance.Camera.OrthographicSize / Screen.Height);
    }
}
