namespace Varnhold.Skerrywar;

/// <summary>Turns what the player does into movements of the battle's camera: with keys, gamepad, mouse or fingers.</summary>
[Order(BeforeTheCamera)]
public sealed class CameraController : Component, IslandGameplayManager.IAwake, CursorManager.IDragListener
{
    const int BeforeTheCamera = -100;

    /// <summary>
    /// Seconds. A turn key that is let go sooner was only tapped, which brings the next view instead of a bit of movement.
    /// </summary>
    const float TapTime = 0.175f;

    /// <summary>Some rates below are meant for frames of this length.</summary>
    const float framesPerSecond = 60;

    /// <summary>Steps of zoom in such a frame, by key and by stick.</summary>
    const float digitalZoom = 0.5f, analogZoom = 0.4f;

    /// <summary>How fast the keys move the view up and down, in view heights a second.</summary>
    const float panSpeed = 0.75f;

    /// <summary>How quickly the view starts to move up or down, and stops.</summary>
    const float panSoftness = 15;

    /// <summary>A view that moves slower than this, in view heights a second, stands still.</summary>
    const float slowestPan = 1e-3f;

    /// <summary>View widths beyond what any limit allows: asking for them leads right to the limit.</summary>
    const float nearest = 0, farthest = 1000;

    public int playerId;

    readonly InputActionReference yawAction = "CameraYaw", panVerticalAction = "CameraPanVertical";
    readonly InputActionReference zoomWheelAction = "CameraZoomWheel",
        zoomAnalogAction = "CameraZoomAnalog", zoomDigitalAction = "CameraZoomDigital";
    readonly AudioEventReference tapLeftSound = "UI/InGame/TapLeft", tapRightSound = "UI/InGame/TapRight";
    readonly AudioEventReference zoomInSound = "UI/InGame/ZoomIn", zoomOutSound = "UI/InGame/ZoomOut", errorSound = "UI/InGame/Error";

    InputPlayer player = null!;
    PointerRationalizer pointerRationalizer = null!;
    LevelCamera levelCamera = null!;
    CameraDragger dragger = null!;
    CameraSpinner spinner = null!;
    CameraSeeker seeker = null!;
    CameraZoomer zoomer = null!;
    CameraRotator rotator = null!;
    CameraLimiter limiter = null!;

    double yawPressTime = double.NegativeInfinity, pinchTime = double.NegativeInfinity;

    /// <summary>Direction of the last key for turning. The camera itself has hardly begun to turn when a short tap is over.</summary>
    float yawPressDirection;

    /// <summary>For how many seconds the zoom key has been held; negative while it brings the island nearer.</summary>
    float zoomHoldTime;

    float panVelocity;

    static UserSettings Settings => Profile.settings;

    public void OnAwake(IslandGameplayManager manager)
    {
        player = InputPlayer.Get(playerId);
        levelCamera = manager.levelCamera;
        dragger = levelCamera.Get<CameraDragger>()!;
        spinner = levelCamera.Get<CameraSpinner>()!;
        seeker = levelCamera.Get<CameraSeeker>()!;
        zoomer = levelCamera.Get<CameraZoomer>()!;
        rotator = levelCamera.Get<CameraRotator>()!;
        limiter = levelCamera.Get<CameraLimiter>()!;
        pointerRationalizer = manager.pointerRationalizer;
        pointerRationalizer.PointerDown += (_, _) => StopTurning();
        pointerRationalizer.Click += (_, _) =>
        {
            StopTurning();
            panVelocity = 0;
        };
        manager.cursorManager.PushDragListener(this);
        manager.levelPauser.pausedChanged += paused =>
        {
            if (!paused) return;
            StopTurning();
            rotator.StopRotating();
            panVelocity = 0;
        };
    }

    void StopTurning()
    {
        spinner.StopSpinning();
        seeker.StopSeeking();
    }

    // The pointer

    public void OnDragStart(PointerButton button)
    {
        dragger.BeginDrag();
        panVelocity = 0;
    }

    public void OnDrag(PointerButton button, Vector2 delta)
    {
        if (!LevelPauser.Instance.paused && !TwoFingers(out _, out _)) dragger.OnDrag(delta);
    }

    public void OnDragEnd(PointerButton button)
    {
        var thrown = dragger.EndDrag();
        // One of two fingers always leaves first. What the other one does on its way is no throw.
        if (!LevelPauser.Instance.paused && Time.RealNow - pinchTime > TapTime) spinner.Spin(thrown.X);
    }

    public void SetActive(bool active)
    {
        if (!active) dragger.EndDrag();
    }

    public void OverrideCursorTexture(PointerState state, ref Texture? texture, ref Vector2 hotspot) { }

    static bool TwoFingers(out Vector2 a, out Vector2 b)
    {
        a = b = default;
        var count = 0;
        var touches = Controllers.Touches;
        for (var i = 0; i < touches.Count; i++)
        {
            if (!touches[i].IsDown) continue;
            if (count++ == 0) a = touches[i].Position;
            else b = touches[i].Position;
        }
        return count == 2;
    }

    // Each frame

    protected override void OnUpdate()
    {
        if (!levelCamera.HasPicture || LevelPauser.Instance.paused) return;
        // A view that is switched off in the middle of a drag does not tell its end.
        var isDragged = pointerRationalizer.IsState(PointerState.Dragging);
        if (dragger.isDragging && !isDragged) dragger.EndDrag();
        // Checked in every frame and not only when a finger moves: slow fingers don't move in each.
        if (dragger.isDragging && TwoFingers(out var a, out var b))
        {
            zoomer.Pinch(a, b);
            pinchTime = Time.RealNow;
        }
        if (UIManager.takesInput && !UIManager.leavesView) return;
        if (!dragger.isDragging)
        {
            UpdateYaw();
            UpdateVerticalPan();
        }
        // A wheel is turned for what is under the pointer, which may be a menu.
        if (InputHelpers.IsNotUsingMouse() || !pointerRationalizer.IsState(PointerState.None)) UpdateZoom();
    }

    /// <summary>Billboards turn to the camera once it has moved.</summary>
    protected override void OnLateUpdate() => Billboard.UpdateCameraRotation(LevelCamera.Instance.Camera.Transform.Forward);

    void UpdateYaw()
    {
        var yaw = player[yawAction];
        var value = Settings.invertGamePadCameraX ? -yaw.Value : yaw.Value;
        if (yaw.Positive.Pressed || yaw.Negative.Pressed)
        {
            spinner.StopSpinning();
            seeker.CancelIfOpposite(value);
            yawPressTime = Time.RealNow;
            yawPressDirection = value;
        }
        var wasTapped = Time.RealNow - yawPressTime < TapTime;
        if (!yaw.Positive.Held && !yaw.Negative.Held)
        {
            var wasReleased = yaw.Positive.Released || yaw.Negative.Released;
            if (!wasReleased || InputHelpers.IsControllerType(ControllerKind.Joystick) || Settings.suppressCameraRotateSnap) return;
            spinner.StopSpinning();
            if (wasTapped) TurnToNextView(yawPressDirection);
            return;
        }
        if (!wasTapped) seeker.StopSeeking();
        rotator.SetRotateInput(ApplyDeadZone(value, CrossAxisDeadZone(player[panVerticalAction].Value)));
    }

    void TurnToNextView(float direction)
    {
        seeker.StepLatches(direction, 1);
        AudioEventWrapper.PostEvent(direction > 0 ? tapLeftSound : tapRightSound);
        rotator.StopRotating();
    }

    void UpdateVerticalPan()
    {
        var value = ApplyDeadZone(player[panVerticalAction].Value, CrossAxisDeadZone(player[yawAction].Value));
        panVelocity = Maths.Lerp(panVelocity, Settings.invertGamePadCameraY ? -value : value, Time.RealDelta * panSoftness);
        if (Math.Abs(panVelocity) < slowestPan) panVelocity = 0;
        var way = panVelocity * levelCamera.ViewHeight * panSpeed * Time.RealDelta;
        // Near its limits the view slows down instead of hitting them.
        var (lowest, highest) = limiter.HeightLimits;
        var height = levelCamera.PanPosition.Y;
        var part = Math.Min(Time.RealDelta * panSoftness, 1);
        levelCamera.PanBy(new(0, Math.Clamp(way, Math.Min(lowest - height, 0) * part, Math.Max(highest - height, 0) * part), 0));
    }

    void UpdateZoom()
    {
        var frames = Time.RealDelta * framesPerSecond;
        var digital = -player[zoomDigitalAction].Value;
        if (digital != 0)
        {
            StepZoom(frames * digital * digitalZoom);
            zoomHoldTime = digital * zoomHoldTime < 0 ? 0 : zoomHoldTime + Math.Sign(digital) * Time.RealDelta;
            return;
        }
        if (zoomHoldTime != 0 && Math.Abs(zoomHoldTime) < TapTime && !Settings.suppressCameraZoomSnap) ZoomAllTheWay(zoomHoldTime < 0);
        zoomHoldTime = 0;

        if (player[zoomAnalogAction].Value is not 0 and var analog) StepZoom(frames * -analog * analogZoom);
        else if (player[zoomWheelAction].Value is not 0 and var wheel)
            StepZoom(-wheel, Math.Clamp(Controllers.Mouse.Position.Y / Screen.Height, 0, 1));
    }

    /// <param name="towards">The height on the screen that the player looks at. A wheel is turned for what the pointer is at.</param>
    void StepZoom(float steps, float towards = CameraZoomer.middle)
    {
        zoomer.towards = towards;
        zoomer.StepZoom(steps);
    }

    void ZoomAllTheWay(bool closer)
    {
        var before = zoomer.seeker.target;
        zoomer.ZoomTo(closer ? nearest : farthest);
        AudioEventWrapper.PostEvent(zoomer.seeker.target == before ? errorSound : closer ? zoomInSound : zoomOutSound);
    }

    /// <summary>Makes 0 of values in the dead zone, and stretches the rest from 0 to 1.</summary>
    static float ApplyDeadZone(float value, float deadZone) =>
        Math.Abs(value) < deadZone ? 0 : Math.Sign(value) * Maths.InverseLerp(deadZone, 1, Math.Abs(value));

    /// <summary>
    /// The further a stick is pushed along one axis, the more the other one needs to count: nobody pushes quite straight.
    /// </summary>
    static float CrossAxisDeadZone(float other)
    {
        const float smallest = 0.15f, largest = 0.275f;
        return Maths.Lerp(smallest, largest, Math.Abs(ApplyDeadZone(other, smallest)));
    }
}
