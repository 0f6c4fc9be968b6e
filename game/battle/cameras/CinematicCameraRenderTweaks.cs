namespace Varnhold.Skerrywar;

/// <summary>Lets shaders know while the camera beside it draws a film, so that marks and rims for the player aren't in it.</summary>
/// <remarks>A number and no keyword: for that, shaders would be compiled anew in the middle of a battle.</remarks>
public sealed class CinematicCameraRenderTweaks : Component
{
    public static readonly ShaderId cinematicId = "_Cinematic";

    static readonly Action begin = static () => Shader.Globals.Set(cinematicId, 1f);
    static readonly Action end = static () => Shader.Globals.Set(cinematicId, 0f);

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
