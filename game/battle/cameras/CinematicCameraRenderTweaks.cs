namespace Varnhold.Skerrywar;

/// <summary>Lets shaders know while the camera beside it draws a film.</summary>
public sealed class CinematicCameraRenderTweaks : Component
{
    const string keyword = "_CINEMATIC_ON";

    static readonly Action begin = static () => Shader.Globals.Switch(keyword, true);
    static readonly Action end = static () => Shader.Globals.Switch(keyword, false);

    protected override void OnEnable()
    {
        Get<Camera>()!.BeforeDrawing += begin;
        Get<Camera>()!.AfterDrawing += end;
    }

    protected override void OnDisable()
    {
        Get<Camera>()!.BeforeDrawing -= begin;
        Get<Camera>()!.AfterDrawing -= end;
    }
}
