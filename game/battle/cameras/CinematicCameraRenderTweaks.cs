namespace Varnhold.Skerrywar;

/// <summary>Lets shaders leave out what only helps the player, while the camera beside it draws a film.</summary>
public sealed class CinematicCameraRenderTweaks : Component
{
    static readonly ShaderId cinematicId = "_Cinematic";

    static readonly Action begin = static () => Switch(true);
    static readonly Action end = static () => Switch(false);

    /// <summary>A number, since a keyword would let all shaders be made anew in the middle of a battle.</summary>
    public static void Switch(bool on) => Shader.Globals.Set(cinematicId, on ? 1f : 0f);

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
