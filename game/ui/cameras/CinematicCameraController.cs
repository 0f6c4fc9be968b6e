namespace Varnhold.Skerrywar;

/// <summary>Flies the camera for films with a gamepad.</summary>
public sealed class CinematicCameraController : LevelCameraComponent
{
    /// <summary>Name of the gamepad layout with the buttons for filming.</summary>
    public const string layout = "Film";

    /// <summary>How the camera slows down on its way back to the middle, a second, and its least speed.</summary>
    const float returnShare = 7, returnSpeed = 0.25f;

    static readonly InputActionReference panX = "CineCameraPanX", panZ = "CineCameraPanZ", snapRotate = "CineCameraSnapRotate",
        snapRotate45 = "CineCameraSnapRotate45", returnToZero = "CineCameraRTZ", pauseAction = "Pause", slomo = "Slomo";

    // Set by the scene
    public CameraRotator rotator = null!;
    public CameraZoomer zoomer = null!;
    public CameraSeeker seeker = null!;
    public int playerId = 1;

    /// <summary>Speed of the camera sideways, up and ahead, in units a second.</summary>
    public Vector3 panSpeed = new(2);

    public float slomoRatio = 0.2f, yawSpeed = 1;

    /// <summary>Steps of zoom in a second, with a trigger that is pulled all the way.</summary>
    public float zoomSpeed = 12;

    InputPlayer player = null!;
    Gamepad? pad;

    /// <summary>Whether the camera glides back to the middle of the island, and down to its foot.</summary>
    bool returning, returnHeight;

    protected override void OnEnable()
    {
        player = InputPlayer.Get(playerId);
        var pads = Controllers.Gamepads;
        if (pads.Count == 0)
        {
            LoggerHelper.Warning("Need to have a gamepad connected for cinematic camera");
            return;
        }
        pad = pads.Count == 1 ? pads[0] : pads.FirstOrDefault(static pad => pad.Player is null);
        if (pad is null) return;
        pad.Player = player;
        foreach (var map in player.Maps)
            if (map.Layout == layout) map.Enabled = true;
    }

    /// <summary>After the film, the gamepad belongs to whoever takes it up.</summary>
    protected override void OnDisable()
    {
        pad?.Player = null;
        TimeManager.ClearTimeScale(this);
    }

    protected override void Tick()
    {
        if (player[returnToZero].Pressed) returning = returnHeight = true;
        if (player[slomo].Pressed)
        {
            if (TimeManager.HasTimeScale(this)) TimeManager.ClearTimeScale(this);
            else TimeManager.SetTimeScale(this, slomoRatio);
        }
        if (player[pauseAction].Pressed) LevelPauser.Instance.PlayPauseFeedback(!LevelPauser.Instance.paused, withSound: true);
        Pan();
        if (player["CameraZoomAnalog"].Value is var zoom && zoom != 0) zoomer.StepZoom(-zoom * zoomSpeed * DeltaTime);
        Turn(player["CameraYaw"].Value);
    }

    void Pan()
    {
        var way = new Vector3(player[panX].Value, player["CameraPanVertical"].Value, player[panZ].Value) * panSpeed;
        if (way.X != 0 || way.Y != 0) returning = false;
        if (way.Y != 0) returnHeight = false;
        camera.PanPosition += Vector3.Transform(way, Maths.Euler(0, camera.Yaw, 0)) * DeltaTime;
        if (!returning) return;
        var place = camera.PanPosition;
        var middle = new Vector3(0, returnHeight ? 0 : place.Y, 0);
        place = Maths.Lerp(place, middle, Time.RealDelta * returnShare);
        camera.PanPosition = Maths.MoveTowards(place, middle, Time.RealDelta * returnSpeed);
    }

    /// <summary>Turns the camera smoothly with the stick, or by a quarter or half a quarter turn at a time.</summary>
    void Turn(float yaw)
    {
        rotator.SetRotateInput(-yaw * yawSpeed);
        if (yaw != 0)
        {
            seeker.StopSeeking();
            return;
        }
        if (player[snapRotate].Positive.Pressed) seeker.StepLatches(-1, 2);
        else if (player[snapRotate].Negative.Pressed) seeker.StepLatches(1, 2);
        else if (player[snapRotate45].Positive.Pressed) seeker.StepLatches(-1, 1);
        else if (player[snapRotate45].Negative.Pressed) seeker.StepLatches(1, 1);
    }
}
