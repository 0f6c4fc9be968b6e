namespace Varnhold.Skerrywar;

/// <summary>Widens and narrows the view: in steps, by two fingers, or all the way to a width.</summary>
/// <remarks>The component is enabled only while the view changes.</remarks>
public sealed class CameraZoomer : LevelCameraComponent
{
    /// <summary>The fastest pinch that counts, in pixels a second. Fingers that seem faster have only been reported late.</summary>
    const float fastestPinch = 1300;

    /// <summary>Two fingers on one point have no distance that could be compared with another.</summary>
    const float smallestPinch = 1;

    const float pinchExponent = 2 / 3f;

    /// <summary>The height on the screen to which a zoom leads usually.</summary>
    public const float middle = 0.5f;

    /// <summary>How far a height that the view goes to is followed. By 1 it would keep its place on the screen.</summary>
    const float pull = 1.4f;

    /// <summary>The motion, whose value is the width of the view.</summary>
    public SimpleLinearSeeker seeker = new();

    /// <summary>Factor by which one step widens the view.</summary>
    public float steppedMovementExponent = 1.04f;

    /// <summary>Width of the view where a battle begins.</summary>
    public float defaultOtrthoWidth = 16;

    /// <summary>
    /// Where on the screen the height lies that a step of zoom leads to, from 0 at the lower edge to 1. It also comes nearer to the middle.
    /// </summary>
    [NotCloned] public float towards = middle;

    /// <summary>Whether the player can't zoom, since the end of the battle is shown. Holds until the next island.</summary>
    [NotCloned] public bool zoomLocked;

    bool pinching;
    float pinchStartDistance, pinchDistance, pinchStartWidth;
    FrameStamp lastPinch = FrameStamp.minValue;
    CameraLimiter? limiter;

    public CameraZoomer() => Enabled = false;

    float MinWidth => Limiter?.MinWidth ?? float.MinValue;

    float MaxWidth => Limiter?.MaxWidth ?? float.MaxValue;

    CameraLimiter? Limiter => limiter ??= Get<CameraLimiter>();

    /// <param name="steps">Above 0 the view gets wider.</param>
    public void StepZoom(float steps)
    {
        if (zoomLocked || pinching) return;
        var factor = MathF.Pow(steppedMovementExponent, steps);
        seeker.CancelIfOpposed(factor - 1);
        var width = camera.GetViewWidth();
        // A step that comes while the view still moves adds to the last one.
        var from = seeker.IsSettled ? width : seeker.target;
        Seek(width, factor * from);
    }

    /// <summary>Glides to a width, or as near to it as the limits allow.</summary>
    public void ZoomTo(float width)
    {
        if (zoomLocked) return;
        pinching = false;
        towards = middle;
        Seek(camera.GetViewWidth(), width);
    }

    void Seek(float from, float to)
    {
        seeker.position = from;
        seeker.target = Math.Clamp(to, MinWidth, MaxWidth);
        Enabled = true;
    }

    /// <summary>
    /// Lets the width follow two fingers, given where they are on the screen. To be called each frame while they are there.
    /// </summary>
    public void Pinch(Vector2 a, Vector2 b)
    {
        if (zoomLocked) return;
        var distance = Math.Max(Vector2.Distance(a, b), smallestPinch);
        if (!pinching) BeginPinch(distance);
        else
        {
            pinchDistance = Maths.MoveTowards(pinchDistance, distance, Time.RealDelta * fastestPinch);
            var wanted = pinchStartWidth * MathF.Pow(pinchStartDistance / pinchDistance, pinchExponent);
            var width = Math.Clamp(wanted, MinWidth, MaxWidth);
            camera.SetViewWidth(width);
            // A pinch that has reached a limit is measured anew, so that the way back starts at once.
            if (width != wanted) BeginPinch(distance);
        }
        lastPinch = FrameStamp.now;
    }

    void BeginPinch(float distance)
    {
        pinchStartDistance = pinchDistance = distance;
        pinchStartWidth = camera.GetViewWidth();
        pinching = true;
        seeker.Stop();
        Enabled = true;
    }

    protected override void OnIslandSetup()
    {
        seeker.Stop();    // or it would go on to the width of the last island
        camera.SetViewWidth(defaultOtrthoWidth);
        zoomLocked = false;
    }

    protected override void Tick()
    {
        if (pinching) return;
        if (!seeker.Step(DeltaTime))
        {
            Enabled = false;
            return;
        }
        var before = camera.ViewHeight;
        camera.SetViewWidth(seeker.position);
        camera.PanBy(new(0, (before - camera.ViewHeight) * (towards - middle) * pull * WorldConstants.viewStretch, 0));
    }

    protected override void OnLateUpdate()
    {
        if (pinching && !lastPinch.isCurrentFrame) pinching = Enabled = false;
    }
}
