namespace Varnhold.Skerrywar;

/// <summary>How a battle is looked at: the camera on its rig, and what lets the player move it.</summary>
static class BattleView
{
    /// <summary>How near one may come. A phone is small, so its player may come nearer.</summary>
    static readonly PlatformVariantSettings<CameraLimiter.Settings> limits = new()
    {
        platformVariants = { new() { platform = EPlatform.Phone, settings = { orthoWidthMin = 5.5f } } },
    };

    /// <summary>The least width of an island that is seen at once, in units.</summary>
    public static float NarrowestView => limits.CurrentSettings.orthoWidthMin;

    /// <summary>Belongs below the <see cref="IslandGameplayManager"/>, which connects its parts.</summary>
    public static SceneObject Build()
    {
        const int behindEverything = -1000;
        var smooth = new RawImage { CatchesPointer = false, Enabled = false };
        return new("View")
        {
            Rig(smooth),
            Film(),
            Controls(),
            new SceneObject("Screenshots")
            {
                new Camera { Enabled = false, Orthographic = true, Near = -100, Far = 200 },
                new CameraScreenshotter { width = 2048, height = 2048 },    // 4096 would take half a gigabyte of graphics memory
            },
            new SceneObject("Smooth", new RectTransform()) { new Canvas { SortingOrder = behindEverything }, smooth },
        };
    }

    /// <param name="smooth">An image that covers the screen.</param>
    static SceneObject Rig(RawImage smooth)
    {
        // The camera stands in the middle of the island and also sees what is behind it.
        var camera = new Camera { IsMain = true, Orthographic = true, Near = -100, Far = 100, Layers = ~GameLayers.mirror.mask };
        // Each movement of the camera slows down over the last part of its way: there its speed is a fixed multiple of the way that is
        // left, ten times a second for the zoom and eight times for the turn to another side. So nothing ends with a jerk.
        var eye = new SceneObject("Camera")
        {
            camera,
            new CameraLimiter { platformSettings = limits },
            new CameraZoomer
            {
                seeker = new()
                {
                    maxSeekVelocity = 40, minSeekVelocity = 0.05f, acceleration = 200, decelerationDist = 4, maxError = 0.01f,
                },
            },
            new CameraDragger { rotationMultiplier = 180 },
            new CameraSpinner { exponentialSlowdown = 0.15f, linearSlowdown = 20 },
            new CameraRotator { mover = new() { maxSpeed = 150, acceleration = 600, deceleration = 600 } },
            new CameraSeeker
            {
                seeker = new()
                {
                    mode = SimpleLinearSeeker.SeekMode.angle, maxSeekVelocity = 360,
                    minSeekVelocity = 2, acceleration = 1500, decelerationDist = 45, maxError = 0.2f,
                },
            },
            new CameraFocuser(),
            new SmallerRenderCamera(),
        };
        eye.Add(new SceneObject("Smooth")
        {
            new Camera { Near = camera.Near, Far = camera.Far }, new CameraAntiAliaser { gameCamera = camera, targetImage = smooth },
        });
        var shake = new SceneObject("Shake") { eye };
        var aside = new SceneObject("Aside") { shake };
        var pitch = new SceneObject("Pitch") { aside };
        var yaw = new SceneObject("Yaw") { pitch };
        var height = new SceneObject("Height") { yaw };
        var rig = new SceneObject("Rig") { height, new CameraShaker { shakeTransform = shake.Transform } };
        eye.Add(new LevelCamera
        {
            Camera = camera, rootPanTransform = rig.Transform, panYTransform = height.Transform, yawTransform = yaw.Transform,
            pitchTransform = pitch.Transform, panXTransform = aside.Transform,
        });
        return rig;
    }

    /// <summary>A camera that flies freely, and covers the interface with what it sees. It is off unless somebody films.</summary>
    static SceneObject Film()
    {
        const int beforeEverything = 10000;
        var camera = new Camera
        {
            Enabled = false, Orthographic = true, Near = -100, Far = 100, Layers = ~(GameLayers.mirror.mask | GameLayers.cursors.mask),
        };
        var eye = new SceneObject("Eye") { camera, new CinematicCameraRenderTweaks() };
        var shake = new SceneObject("Shake") { eye };
        var pitch = new SceneObject("Pitch") { shake };
        pitch.Transform.LocalEuler = new(WorldConstants.viewAngle, 0, 0);
        var yaw = new SceneObject("Yaw") { pitch };
        var pan = new SceneObject("Pan") { yaw };
        var picture = new RawImage { CatchesPointer = false };
        var screen = new SceneObject("Screen", new RectTransform())
        {
            new Canvas { SortingOrder = beforeEverything }, new CinematicCameraEditorRender { cameraRef = camera, targetImage = picture },
            new SceneObject("Picture", new RectTransform().Fill()) { picture },
        };
        screen.Active = false;
        CameraRotator rotator = new() { mover = new() { maxSpeed = 90, acceleration = 120, deceleration = 120 } };
        CameraZoomer zoomer = new()
        {
            // From close by, the steps of a trigger are tiny. One that isn't larger than the error would not move the camera at all.
            seeker = new() { maxSeekVelocity = 20, minSeekVelocity = 0.02f, acceleration = 60, decelerationDist = 4, maxError = 1e-4f },
        };
        CameraSeeker seeker = new()
        {
            seeker = new()
            {
                mode = SimpleLinearSeeker.SeekMode.angle, maxSeekVelocity = 90,
                minSeekVelocity = 1, acceleration = 120, decelerationDist = 45, maxError = 0.2f,
            },
            numberOfLatches = 8,
        };
        var film = new SceneObject("Film")
        {
            new CinematicCamera
            {
                cameraReference = camera, panTransform = pan.Transform, yawTransform = yaw.Transform,
                shakeTransform = shake.Transform, editorRender = screen,
            },
            rotator, zoomer, seeker, new CinematicCameraController { rotator = rotator, zoomer = zoomer, seeker = seeker }, pan, screen,
        };
        film.Active = false;
        return film;
    }

    /// <summary>The area that takes the pointer where no menu does.</summary>
    static SceneObject Controls()
    {
        const int behindTheMenus = -100;
        var pointer = new PointerRationalizer();
        return new("Controls")
        {
            new KeySteering(),
            new CursorManager
            {
                pointerRationalizer = pointer, joystickXAxisName = "CursorHorizontal", joystickYAxisName = "CursorVertical",
                areMenusOpen = static () => UIManager.takesInput,
            },
            new CameraController(),
            new SceneObject("Pointer", new RectTransform())
            {
                new Canvas { SortingOrder = behindTheMenus }, new EmptyGraphic(), pointer, new ClickPasser(),
            },
        };
    }
}
