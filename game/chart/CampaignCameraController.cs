namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Moves the chart's camera from side to side: by hand, with a glide after it, and by itself to a level that asks for attention. It never
/// leaves what the player knows of the chart.
/// </summary>
public sealed class CampaignCameraController : Component, CursorManager.IDragListener
{
    /// <summary>Height of that part of the map which fills the band between the rows of buttons.</summary>
    const float chapterHeight = 49;

    /// <summary>Width of the map that is seen at least. On tall screens an island would fill all of it otherwise.</summary>
    const float narrowest = 52;

    /// <summary>Room above the highest island of a voyage and below the lowest one, together.</summary>
    const float voyageRim = 22;

    /// <summary>
    /// How far left of the middle the view of a chapter keeps the island that it goes to, as a part of half its width: the buttons fill the
    /// lower right, and one sees what lies ahead.
    /// </summary>
    const float beforeMiddle = 0.28f;

    /// <summary>How quickly the limits themselves follow a change, a second.</summary>
    const float limitSoftness = 3;

    /// <summary>How quickly the measured speed of a drag follows the real one, a second.</summary>
    const float measuring = 15;

    /// <summary>Units a second that keys and sticks move the chart by.</summary>
    const float keySpeed = 70, keySoftness = 9;

    /// <summary>Units that a notch of the wheel moves the chart by.</summary>
    const float wheelStep = 16;

    static readonly InputActionReference moveAction = "ChartMove", wheelAction = "CameraZoomWheel";

    /// <summary>Units that stay in sight to the left of the first level, and to the right of the last one that the player knows.</summary>
    public float leftMargin = 40, rightMargin = 60;

    public float minimumScrollDist = 25;

    /// <summary>How quickly the camera glides to a level: a second, and in units a second at least and at most.</summary>
    public float seekLerp = 5, minSeekSpeed = 3, maxSeekSpeed = 230;

    /// <summary>Parts of half the view's width: how near to the middle a glide ends, and how near no glide is needed.</summary>
    public float seekMarginMin = 0.025f, seekMarginMax = 0.3f;

    public float dragReleaseSpeedMultiplier = 0.85f, dragReleaseSpeedLimit = 220;

    /// <summary>What is left of the glide's speed after a step of the physics.</summary>
    public float freeMoveSpeedMultiplier = 0.85f;

    /// <summary>Seconds after which a finger that rests has stopped the chart.</summary>
    public float dragReleaseThresholdTime = 0.15f;

    public Camera cameraRef = null!;

    /// <summary>The band of the screen where the map is shown.</summary>
    RectTransform cameraViewport = null!;

    readonly WeakRef<Campaign> campaign = new();
    readonly WeakRef<LevelSpawner> islands = new();
    float mapHeight = chapterHeight;

    /// <summary>How much higher the view looks than the whole chart asks for, so that nothing of the next island is cut off.</summary>
    float lean;

    /// <summary>Half the width of the view that the limits are for.</summary>
    float limitedWidth;

    float smoothMin, smoothMax, velocity, seekTarget, keyVelocity;
    double lastDragTime;
    bool dragging;

    public float scrollMin { get; private set; }

    public float scrollMax { get; private set; }

    /// <summary>Whether the camera glides to a level.</summary>
    public bool seeking { get; private set; }

    /// <summary>Heard with the left and right edge of what can be looked at.</summary>
    public event Action<float, float>? LimitsChanged;

    public event Action? Dragged, PointerReleased;

    float x
    {
        get => Transform.LocalPosition.X;
        set => Transform.LocalPosition = Transform.LocalPosition with { X = value };
    }

    float halfWidth => cameraRef.OrthographicSize * cameraRef.Aspect;

    /// <param name="viewport">The band of the screen where the map is shown.</param>
    public void Connect(CursorManager cursorManager, RectTransform viewport)
    {
        cameraViewport = viewport;
        cursorManager.PushDragListener(this);
        cursorManager.PushPointerCursor(new PressReleaseCursor(Halt, () => PointerReleased?.Invoke()));
    }

    protected override void OnEnable() => ClaimableAudioListener.Claim(this, priority: false);

    protected override void OnDisable()
    {
        ClaimableAudioListener.Release(this);
        Halt();
        dragging = false;
    }

    /// <summary>Looks at the chart of a campaign, with a level in the middle.</summary>
    public void Show(Campaign campaign, LevelNode? level)
    {
        this.campaign.Target = campaign;
        mapHeight = campaign.isChapter ? chapterHeight : voyageRim
            + campaign.levels.Max(static other => other.mapPosition.Y) - campaign.levels.Min(static other => other.mapPosition.Y);
        cameraRef.Background = campaign.GetBelow<Chart>()!.sea;
        islands.Target = campaign.GetBelow<LevelSpawner>();
        lean = 0;
        FitBand();
        lean = Overhang();
        limitedWidth = halfWidth;
        RecomputeLimits();
        JumpTo(level ?? campaign.levels[0]);
    }

    /// <summary>Finds out how far the chart can be moved, from the levels that the player knows.</summary>
    public void RecomputeLimits()
    {
        if (campaign.Target is not { levels: [var first, ..] levels } shown) return;
        var frontier = shown.save.vikingFrontierPosition;
        var (low, high) = first.IsBehindFrontier ? (float.MaxValue, float.MinValue) : (first.mapPosition.X, first.mapPosition.X);
        foreach (var level in levels)
            if (level.isWithinView) (low, high) = (Math.Min(low, level.mapPosition.X), Math.Max(high, level.mapPosition.X));
        var front = levels.Where(level => level.levelState.frontierDepth == frontier).ToList();
        if (front.Count > 0) low = Math.Min(low, front.Average(static level => level.mapPosition.X));
        scrollMin = halfWidth + low - leftMargin;
        scrollMax = shown.save.wonGame ? levels[^1].mapPosition.X : Math.Max(scrollMin + minimumScrollDist, high + rightMargin - halfWidth);
        LimitsChanged?.Invoke(scrollMin - halfWidth, scrollMax + halfWidth);
    }

    /// <summary>Lets the islands fill the band between the rows of buttons, on a screen of any shape.</summary>
    void FitBand()
    {
        var band = cameraViewport.GetViewportRect();
        if (band.Height <= 0) return;
        cameraRef.OrthographicSize = Math.Max(mapHeight / band.Height, narrowest / cameraRef.Aspect) / 2;
        var rise = (0.5f - band.Centre.Y) * cameraRef.OrthographicSize * 2;
        Transform.LocalPosition = Transform.LocalPosition with { Y = Chart.place.Y + rise + lean };
    }

    /// <summary>
    /// How far the words below the next island would reach beyond the screen if the view didn't lean, or its pin under the upper buttons.
    /// </summary>
    float Overhang()
    {
        const float edge = 1;
        var next = islands.Target?.spawnedLevels.FirstOrDefault(static island => island.look.fate == IslandFate.Next);
        if (next is null) return 0;
        var bottom = Transform.LocalPosition.Y - Chart.place.Y - lean - cameraRef.OrthographicSize;
        var top = bottom + 2 * cameraRef.OrthographicSize * cameraViewport.GetViewportRect().Max.Y;
        return next.foot - edge < bottom ? next.foot - edge - bottom : Math.Max(next.head - top, 0);
    }

    public void JumpTo(LevelNode? level)
    {
        if (level is null) return;
        Halt();
        (smoothMin, smoothMax, x) = (scrollMin, scrollMax, ViewOf(level));
        ApplyLimits();
    }

    /// <summary>Where the camera stands to look at a level.</summary>
    float ViewOf(LevelNode level) => level.mapPosition.X + (level.campaign!.isChapter ? beforeMiddle * halfWidth : 0);

    /// <summary>Lets the camera glide until a level is well in sight.</summary>
    /// <param name="force">Also if it is already.</param>
    public void SeekTo(LevelNode? level, bool force)
    {
        if (level is null) return;
        var way = ViewOf(level) - x;
        var pending = seeking ? seekTarget - x : 0;
        if (way * pending <= 0 && !force && Math.Abs(way) < halfWidth * seekMarginMax) return;
        var move = Math.Max(Math.Abs(way) - halfWidth * seekMarginMin, 0);
        (seekTarget, seeking, velocity) = (Math.Clamp(x + Math.Sign(way) * move, scrollMin, scrollMax), true, 0);
    }

    /// <summary>Lets the camera glide to the right end of the chart, where the way leads on.</summary>
    public void SeekToEnd() => (seekTarget, seeking, velocity) = (scrollMax, true, 0);

    public void CancelSeek() => (seeking, seekTarget) = (false, 0);

    public void SetVelocity(Vector2 value)
    {
        CancelSeek();
        velocity = value.X;
    }

    /// <summary>Stops whatever moves the chart.</summary>
    public void Halt() => SetVelocity(default);

    public void OnDragStart(PointerButton button)
    {
        CancelSeek();
        dragging = true;
    }

    public void OnDrag(PointerButton button, Vector2 delta)
    {
        var dx = -delta.X / cameraRef.PixelsPerUnit(Transform.Position);
        x += dx;
        var seconds = (float)Math.Max(Time.RealNow - lastDragTime, Time.RealDelta);
        velocity = seconds > dragReleaseThresholdTime
            ? dx / Math.Max(Time.RealDelta, 0.001f) : Maths.Lerp(velocity, dx / seconds, Math.Min(seconds * measuring, 1));
        CancelSeek();
        lastDragTime = Time.RealNow;
        Dragged?.Invoke();
    }

    public void OnDragEnd(PointerButton button)
    {
        if (Time.RealNow - lastDragTime > dragReleaseThresholdTime) Halt();
        velocity = Math.Clamp(velocity, -dragReleaseSpeedLimit, dragReleaseSpeedLimit) * dragReleaseSpeedMultiplier;
        (dragging, lastDragTime) = (false, 0);
    }

    public void OverrideCursorTexture(PointerState state, ref Texture? texture, ref Vector2 hotspot) { }

    public void SetActive(bool active) => (dragging, velocity) = (false, 0);

    protected override void OnUpdate()
    {
        if (campaign.Target is null) return;
        MoveByKeys();
        if (seeking) Seek();
        else if (!dragging) Glide();
        ApplyLimits();
    }

    void MoveByKeys()
    {
        var player = InputPlayer.Get(0);
        var isOnTop = UIManager.Instance.topMenu is CampaignMapUI;    // menus over the chart have the keys
        keyVelocity = Maths.Lerp(keyVelocity, isOnTop ? player[moveAction].Value * keySpeed : 0, Math.Min(Time.RealDelta * keySoftness, 1));
        if (Math.Abs(keyVelocity) > 0.1f)
        {
            CancelSeek();
            x += keyVelocity * Time.RealDelta;
        }
        if (isOnTop && player[wheelAction].Value is not 0 and var notches)
        {
            (seekTarget, velocity) = (Math.Clamp((seeking ? seekTarget : x) - notches * wheelStep, scrollMin, scrollMax), 0);
            seeking = true;
        }
    }

    void Seek()
    {
        var next = Maths.MoveTowards(x, seekTarget, Time.RealDelta * minSeekSpeed);
        var target = Maths.Lerp(next, seekTarget, Math.Min(Time.RealDelta * seekLerp, 1));
        x = Maths.MoveTowards(next, target, maxSeekSpeed * Time.RealDelta);
        if (Math.Abs(x - seekTarget) < 0.001f) seeking = false;
    }

    /// <summary>Moves the chart on after a drag, and slows it down just as much in a few long frames as in many short ones.</summary>
    void Glide()
    {
        var left = MathF.Pow(freeMoveSpeedMultiplier, Time.Delta / Time.PhysicsStep);
        x += velocity * MathF.Sqrt(left) * Time.Delta;    // the speed in the middle of the frame
        velocity *= left;
    }

    /// <summary>New limits push the camera gently instead of letting it jump.</summary>
    void ApplyLimits()
    {
        var part = Math.Min(Time.RealDelta * limitSoftness, 1);
        (smoothMin, smoothMax) = (Maths.Lerp(smoothMin, scrollMin, part), Maths.Lerp(smoothMax, scrollMax, part));
        x = Math.Clamp(x, smoothMin, Math.Max(smoothMin, smoothMax));
        lean = Maths.Lerp(lean, Overhang(), part);
        FitBand();
        if (halfWidth == limitedWidth) return;
        if (campaign.Target is { isChapter: true }) x += beforeMiddle * (halfWidth - limitedWidth);    // the island stays where it was seen
        limitedWidth = halfWidth;
        RecomputeLimits();
    }
}
