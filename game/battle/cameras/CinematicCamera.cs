namespace Varnhold.Skerrywar;

/// <summary>A second camera that flies freely, for films of a battle without the interface: <c>./play film</c>.</summary>
public sealed class CinematicCamera : Component, ICameraRig, IslandGameplayManager.IAwake
{
    static readonly Rect wholeScreen = new(0, 0, 1, 1);

    static bool cinematicActive;

    // Set by the scene
    public Camera cameraReference = null!;
    public Transform panTransform = null!, yawTransform = null!, shakeTransform = null!;

    /// <summary>Shows the film on the screen of the game.</summary>
    public SceneObject editorRender = null!;

    /// <summary>Nothing that helps the player should get into the picture, or be heard.</summary>
    public static bool IsCinematicActive => cinematicActive;

    public Camera Camera => cameraReference;

    public float ViewHeight
    {
        get => 2 * cameraReference.OrthographicSize;
        set => cameraReference.OrthographicSize = value / 2;
    }

    public float Yaw
    {
        get => yawTransform.Euler.Y;
        set => yawTransform.Rotation = Maths.Euler(0, value, 0);
    }

    public Vector3 PanPosition
    {
        get => panTransform.Position;
        set => panTransform.Position = value;
    }

    public Rect ScreenRect => wholeScreen;

    public Rect DefaultScreenRect => wholeScreen;

    public bool HeightLocked => false;

    /// <summary>Also one that is off.</summary>
    public static CinematicCamera? FindInScenes() => Scenes.First<CinematicCamera>(inactive: true);

    public void OnAwake(IslandGameplayManager manager)
    {
        if (CommandLine.Has("film")) manager.islandStateTree.islandState.Activated += EnterCinematicMode;
    }

    /// <summary>From then on until <see cref="LeaveCinematicMode"/>, or until the game ends.</summary>
    public static void EnterCinematicMode()
    {
        if (FindInScenes() is not { } film) return;
        film.Object.Active = true;
        SecondScreen.Open();    // there the player at the first display isn't disturbed
        film.editorRender.Active = true;
        if (LevelCamera.HasInstance) (film.Yaw, film.ViewHeight) = (LevelCamera.Instance.Yaw, LevelCamera.Instance.ViewHeight);
        ClaimableAudioListener.Claim(film, priority: true);
        Mixer.MoveTo("NoUI", 0);
        cinematicActive = true;
    }

    public static void LeaveCinematicMode()
    {
        if (FindInScenes() is not { } film) return;
        film.Object.Active = film.editorRender.Active = cinematicActive = false;
        SecondScreen.Close();
        ClaimableAudioListener.Release(film);    // the next island has its own mix
    }

    protected override void OnLateUpdate() => CameraShaker.Instance.CopyShakeTo(shakeTransform);

    protected override void OnDestroy()
    {
        ClaimableAudioListener.Release(this);
        cinematicActive = false;
    }
}
