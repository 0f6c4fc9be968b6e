namespace Varnhold.Skerrywar;

/// <summary>The camera of a battle. It turns about the island and is raised and lowered, but never moved aside.</summary>
/// <remarks>
/// The camera hangs on a chain of objects, each of which makes one movement. The <see cref="LevelCameraComponent"/>s beside it decide how
/// it moves.
/// </remarks>
public sealed class LevelCamera : Singleton<LevelCamera>, ICameraRig,
    IslandGameplayManager.IAwake, IslandGameplayManager.ISetupIsland, IslandGameplayManager.IWipeIsland
{
    /// <summary>How quickly the locked height gets to its target.</summary>
    const float heightSpeed = 5;

    /// <summary>
    /// The part of the screen in which a chosen squad is seen well, since its banner takes the rest, and the part for what a gamepad or
    /// keys point at: over the banner stands what the order does.
    /// </summary>
    static readonly Rect besideBanner = new(0, 0.23f, 1, 0.77f), besideHint = new(0, 0.33f, 1, 0.67f);

    /// <summary>
    /// The part of the screen in which an island is framed. On a tall one it would else stand at the lower edge, below an empty sky.
    /// </summary>
    static readonly Rect usualFrame = new(0.025f, 0.05f, 0.95f, 0.85f), tallFrame = new(0.025f, 0.25f, 0.95f, 0.55f);

    /// <summary>Width by height of screens that are so tall that nothing stands beside the island.</summary>
    const float tallAspect = 0.74f;

    static readonly DebugChannelGroup debugChannel = new("LevelCamera");

    // The chain, from the outermost object on. Set by the scene.

    /// <summary>Moves the view towards the chosen squad.</summary>
    public Transform rootPanTransform = null!;

    public Transform panYTransform = null!;
    public Transform yawTransform = null!;
    public Transform pitchTransform = null!;

    /// <summary>Moves the picture, so that the island stands in the middle of the <see cref="ScreenRect"/>.</summary>
    public Transform panXTransform = null!;

    public Camera Camera { get; set; } = null!;

    /// <summary>How much smaller the view gets while a squad is chosen and time runs slowly, as a factor.</summary>
    public float squadSelectZoom = 0.975f;

    /// <summary>How far the view follows a squad that would lie behind its banner, 1 being all the way.</summary>
    public float squadSelectPullFactor = 1.04f;

    /// <summary>How quickly the view follows a chosen squad and comes back, a second.</summary>
    public float squadSelectTransitionSpeed = 11;

    public Rect DefaultScreenRect => this.HasPicture && this.Aspect < tallAspect ? tallFrame : usualFrame;

    public Rect ScreenRect { get; private set; }

    public bool HeightLocked { get; private set; }

    /// <summary>The height that a locked view goes to.</summary>
    public float targetHeight { get; private set; }

    /// <summary>The layers that the camera sees, as the scene has set them.</summary>
    public int defaultCullingMask { get; private set; }

    /// <summary>Told the width of the view, in units, whenever that is set.</summary>
    public event Action<float>? viewWidthChanged;

    [Cloned] float viewHeight = 10;
    float zoomFactor = 1;
    Vector3 pullOffset;

    /// <summary>
    /// The way of the view to the chosen squad. It is settled when the squad is chosen: if the picture moved under a pointer, the squad
    /// would be sent elsewhere. Only while the view turns or zooms, when nobody gives orders, the way is settled anew.
    /// </summary>
    Vector3 pull;

    /// <summary>What the view follows: the hero of the chosen squad, or a place that the player aims at or steers to.</summary>
    Agent? followedHero;
    Vector3? followedPlace;

    /// <summary>Direction and height of the view for which its way was settled.</summary>
    (float Yaw, float Height) followedView;

    /// <summary>Width by height of the last frame's picture.</summary>
    float shownAspect;

    SquadSelector? squadSelector;

    public LevelCamera() => ScreenRect = usualFrame;

    public float ViewHeight
    {
        get => viewHeight;
        set
        {
            viewHeight = value;
            ApplyView();
        }
    }

    public float Yaw
    {
        get => yawTransform.Euler.Y;
        set => yawTransform.Rotation = Maths.Euler(0, value, 0);
    }

    /// <summary>
    /// The point that the camera looks at, without the way to a chosen squad. Once the squad is let be, the view is back there.
    /// </summary>
    public Vector3 PanPosition
    {
        get => panYTransform.LocalPosition;
        set => panYTransform.LocalPosition = HeightLocked ? value with { Y = panYTransform.LocalPosition.Y } : value;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        defaultCullingMask = Camera.Layers;
        pitchTransform.LocalRotation = Maths.Euler(WorldConstants.viewAngle, 0, 0);
        Camera.Object.Add(new BloodLayer());
    }

    protected override void OnEnable() => ClaimableAudioListener.Claim(this, priority: false);

    protected override void OnDisable() => ClaimableAudioListener.Release(this);

    public void OnAwake(IslandGameplayManager manager)
    {
        squadSelector = manager.squadSelector;
        squadSelector.onSquadSelectionChanged += squad =>
        {
            (followedHero, followedPlace, pull) = (squad?.HeroAgent, null, default);
            SettlePull();
        };
    }

    void SettlePull()
    {
        followedView = (Yaw, ViewHeight);
        if (followedPlace is { } place) pull = PullTo(place, besideHint);
        else if (followedHero.Alive() is { } hero) pull = PullTo(hero.worldPosition, besideBanner);
    }

    /// <summary>Follows a place that the player steers to with a gamepad or keys, if the banner would hide it.</summary>
    public void KeepInSight(Vector3 point)
    {
        followedPlace = point;
        SettlePull();
    }

    /// <summary>The way that brings a point out from behind the banner. Zero for one that is seen well.</summary>
    Vector3 PullTo(Vector3 point, Rect free)
    {
        if (!this.HasPicture) return default;
        var seen = Camera.WorldToViewport(point + rootPanTransform.Position);    // where it is without the pull to another squad
        var aim = Vector2.Clamp(seen.XY(), free.Min, free.Max).WithZ(seen.Z);
        return (Camera.ViewportToWorld(seen) - Camera.ViewportToWorld(aim)) * squadSelectPullFactor;
    }

    public void OnSetup(Island island) => ResetRig();

    public void OnWipe(Island island) => ResetRig();

    void ResetRig()
    {
        HeightLocked = false;
        zoomFactor = 1;
        (followedHero, followedPlace) = (null, null);
        pull = pullOffset = default;
        rootPanTransform.Position = default;
        ScreenRect = DefaultScreenRect;
        ApplyView();
    }

    protected override void OnUpdate()
    {
        if (!this.HasPicture) return;
        KeepWidth();
        var transition = Time.RealDelta * squadSelectTransitionSpeed;
        zoomFactor = Maths.Lerp(zoomFactor, Time.Scale is > 0 and < 1 ? squadSelectZoom : 1, transition);
        ApplyView();
        OnScreenDebug.Show(debugChannel, 0, 1, DebugVerbosity.Normal,
            $"width {this.GetViewWidth():0.0}, height {ViewHeight:0.0}, turned by {Yaw:0}°, looks at {PanPosition:0.0}");

        if (followedView != (Yaw, ViewHeight)) SettlePull();
        pullOffset = Maths.Lerp(pullOffset, pull, transition);
        rootPanTransform.Position = WithinLimits(pullOffset);

        if (!HeightLocked) return;
        var place = panYTransform.LocalPosition;
        panYTransform.LocalPosition = place with { Y = Maths.Lerp(place.Y, targetHeight, Time.RealDelta * heightSpeed) };
    }

    /// <summary>
    /// Keeps the width of the view when the window changes its shape. So the view is as before when the old shape comes back.
    /// </summary>
    void KeepWidth()
    {
        if (shownAspect > 0 && shownAspect != this.Aspect) viewHeight *= shownAspect / this.Aspect;
        shownAspect = this.Aspect;
    }

    /// <summary>Shortens the way up or down to a chosen squad, so that the island does not leave the picture for it.</summary>
    Vector3 WithinLimits(Vector3 pull)
    {
        if (HeightLocked || Get<CameraLimiter>() is not { } limiter) return pull;
        var (lowest, highest) = limiter.HeightLimits;
        var height = PanPosition.Y;
        return pull with { Y = Math.Clamp(pull.Y, Math.Min(lowest - height, 0), Math.Max(highest - height, 0)) };
    }

    void ApplyView()
    {
        if (!this.HasPicture) return;
        Camera.OrthographicSize = viewHeight * 0.5f * zoomFactor;
        UpdatePanX();
        viewWidthChanged?.Invoke(this.GetViewWidth());
    }

    void UpdatePanX()
    {
        var way = (ScreenRect.Centre - new Vector2(0.5f)) * Camera.GetHalfExtents() * -2;
        var up = ScreenRect == DefaultScreenRect ? 0 : way.Y;    // the usual part has the island's height in mind already
        panXTransform.LocalPosition = panXTransform.LocalPosition with { X = way.X, Y = up };
    }

    /// <summary>Frames the island in a part of the screen, because the interface needs the rest.</summary>
    public void SetScreenRect(Rect rect)
    {
        ScreenRect = rect;
        UpdatePanX();
    }

    /// <summary>Shows a part of the view as large as the sea around it and the interface leave room for.</summary>
    /// <param name="part">In units from the island's origin: x to the right, y upwards.</param>
    /// <param name="height">The share of the screen's height that it may take.</param>
    /// <param name="rise">How far it moves up, 1 being to the upper edge, so that more is seen below it.</param>
    public void Frame(Rect part, float height, float rise = 0)
    {
        const float aboveMiddle = -0.02f;    // the heroes take more room below than the title above
        const float edge = 0.05f;
        var width = this.Aspect < tallAspect ? 0.8f : 0.74f * height;
        this.SetViewWidth(Math.Max(part.Width / width, part.Height / height * this.Aspect));
        var middle = part.Centre.Y + aboveMiddle * ViewHeight;
        var lowest = Math.Min(middle, part.Max.Y - (0.5f - edge) * ViewHeight);
        PanPosition = new(0, Maths.Lerp(middle, lowest, rise) * WorldConstants.viewStretch, 0);
    }

    /// <summary>Moves the view softly to a height, where it stays whatever the player does.</summary>
    public void FocusHeight(float height)
    {
        targetHeight = height;
        HeightLocked = true;
    }

    public void ReleaseHeight() => HeightLocked = false;

    /// <summary>Shows the whole island at the end of a battle. The player can't zoom from then on.</summary>
    /// <param name="mode">1 counts the roofs of the houses, too.</param>
    /// <param name="reservedFraction">Share of the screen's height that is kept for other things.</param>
    public void FrameIsland(int mode, float reservedFraction)
    {
        const float smallestRange = 7;
        var limiter = Get<CameraLimiter>()!;
        var zoomer = Get<CameraZoomer>()!;
        var range = limiter.GetHeightRange(mode, out var low, out var high);
        if (PlatformInfo.IsPlatform(EPlatform.PC) && Profile.settings.pcScaleMode == UserSettings.PcScaleMode.Desktop)
            range = Math.Max(range, smallestRange);
        zoomer.ZoomTo(Math.Max(limiter.FitWidth, range * this.Aspect / ((1 - reservedFraction) * WorldConstants.viewStretch)));
        zoomer.zoomLocked = true;
        FocusHeight((low + high) / 2);
    }
}
