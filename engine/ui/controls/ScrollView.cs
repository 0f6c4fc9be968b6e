namespace Engine;

/// <summary>What a scroll view does at the ends of its content.</summary>
public enum ScrollMovement
{
    /// <summary>The content gives way a little and comes back.</summary>
    Elastic,

    /// <summary>The content stops.</summary>
    Clamped,
}

/// <summary>Moves a larger content behind a window: dragged, rolled by the wheel, or set by code.</summary>
public sealed class ScrollView : Component, IDragReady, IDragStart, IDrag, IDragEnd, IPointerScroll
{
    /// <summary>The part of its speed that a gliding content keeps for a second.</summary>
    const float KeptSpeed = 0.135f;

    /// <summary>Units a second below which a glide has ended.</summary>
    const float SlowestGlide = 4;

    /// <summary>How fast an overstretched content comes back, and how fast a content follows the wheel, a second.</summary>
    const float PullBack = 12, Roll = 18;

    /// <summary>
    /// How fast the measured speed of a drag follows the finger, a second. A finger that rested before it was lifted throws nothing.
    /// </summary>
    const float SpeedMemory = 20;

    /// <summary>The share of a drag beyond the end that the content follows at first.</summary>
    const float Give = 0.55f;

    /// <summary>Units a notch of the wheel.</summary>
    const float WheelStep = 120;

    Vector2 grabbedAt, contentGrabbedAt, velocity, rolling, lastPosition;
    Vector2? toldPosition, toldRoom;
    int? draggedBy;

    /// <summary>The content that moves: a child of the window. Its pivot and anchors say which end stays in place when it grows.</summary>
    public RectTransform? Content { get; set; }

    /// <summary>The window; null for the view's own rectangle.</summary>
    public RectTransform? Viewport { get; set; }

    /// <summary>Whether the player can move it sideways. Code always can.</summary>
    public bool Horizontal { get; set; } = true;

    public bool Vertical { get; set; } = true;

    public ScrollMovement Movement { get; set; }

    /// <summary>Whether the content goes on gliding after a drag.</summary>
    public bool Inertia { get; set; } = true;

    /// <summary>
    /// Told at the end of each frame in which the content moved or changed its size, or the window did, with the
    /// <see cref="NormalisedPosition"/>.
    /// </summary>
    public BoundEvent<Vector2> Scrolled { get; set; } = new();

    /// <summary>
    /// (0, 0) shows the lower left end of the content, (1, 1) the upper right one; 0 where all of it fits. Setting it ends a glide.
    /// </summary>
    public Vector2 NormalisedPosition
    {
        get => new(PositionOn(0), PositionOn(1));
        set
        {
            SetPosition(0, value.X);
            SetPosition(1, value.Y);
        }
    }

    public float HorizontalPosition
    {
        get => PositionOn(0);
        set => SetPosition(0, value);
    }

    public float VerticalPosition
    {
        get => PositionOn(1);
        set => SetPosition(1, value);
    }

    RectTransform Window => Viewport ?? (RectTransform)Transform;

    /// <summary>
    /// Where the content lies in the window. A content smaller than the window counts as filling it, with its pivot in the same place.
    /// </summary>
    Rect ContentArea
    {
        get
        {
            var size = Content!.Size * Content.LocalScale.XY();
            var missing = Vector2.Max(Window.Size - size, Vector2.Zero);
            return new(Content.LocalPosition.XY() - Content.Pivot * (size + missing), size + missing);
        }
    }

    /// <summary>For each axis 1 if the player can move the content along it, else 0.</summary>
    Vector2 Free => new(Horizontal ? 1 : 0, Vertical ? 1 : 0);

    /// <summary>How far the content has left the window's edges where the player can move it; zero in between.</summary>
    Vector2 Gap
    {
        get
        {
            var (window, content) = (Window.Rect, ContentArea);
            return (Vector2.Max(content.Min - window.Min, Vector2.Zero) + Vector2.Min(content.Max - window.Max, Vector2.Zero)) * Free;
        }
    }

    float PositionOn(int axis)
    {
        if (Content is null) return 0;
        Layout.Run();
        var (window, content) = (Window.Rect, ContentArea);
        var hidden = content.Size[axis] - window.Size[axis];
        return hidden > 0.01f ? (window.Min[axis] - content.Min[axis]) / hidden : 0;
    }

    void SetPosition(int axis, float value)
    {
        if (Content is null) return;
        Layout.Run();   // brings the sizes up to date: the end of a list is where its newest row is
        var (window, content) = (Window.Rect, ContentArea);
        var way = Vector2.Zero;
        way[axis] = window.Min[axis] - value * (content.Size[axis] - window.Size[axis]) - content.Min[axis];
        velocity[axis] = rolling[axis] = 0;
        Move(way);
    }

    void Move(Vector2 way)
    {
        if (!way.Equals(Vector2.Zero)) Content!.AnchoredPosition += way;
    }

    void IDragReady.OnDragReady(PointerEvent e) => velocity = rolling = Vector2.Zero;

    void IDragStart.OnDragStart(PointerEvent e)
    {
        if (Content is null || draggedBy is not null || e.Button != PointerButton.Left) return;
        draggedBy = e.PointerId;
        grabbedAt = Window.ScreenToLocal(e.Position);
        contentGrabbedAt = lastPosition = Content.AnchoredPosition;
    }

    void IDrag.OnDrag(PointerEvent e)
    {
        if (draggedBy != e.PointerId || e.Button != PointerButton.Left || Content is null) return;
        var way = Window.ScreenToLocal(e.Position) - grabbedAt;
        Content.AnchoredPosition = contentGrabbedAt + way * Free;
        var gap = Gap;
        Move((Movement == ScrollMovement.Clamped ? Vector2.Zero : new(Stretch(gap.X, Window.Size.X), Stretch(gap.Y, Window.Size.Y))) - gap);
    }

    void IDragEnd.OnDragEnd(PointerEvent e)
    {
        if (draggedBy == e.PointerId && e.Button == PointerButton.Left) draggedBy = null;
    }

    void IPointerScroll.OnPointerScroll(PointerEvent e)
    {
        if (Content is null) return;
        velocity = Vector2.Zero;
        if (Vertical) rolling += new Vector2(Horizontal ? -e.Wheel.X : 0, -e.Wheel.Y) * WheelStep;
        else if (Horizontal) rolling.X += (e.Wheel.Y - e.Wheel.X) * WheelStep;
    }

    /// <summary>The farther a content is pulled over its end, the less it follows; it never leaves the window.</summary>
    static float Stretch(float gap, float length) =>
        length <= 0 ? 0 : MathF.Sign(gap) * length * (1 - 1 / (Math.Abs(gap) * Give / length + 1));

    protected override void OnLateUpdate()
    {
        if (Content is null) return;
        var time = Math.Min(Time.RealDelta, Time.LongestDelta);
        if (draggedBy is not null) MeasureSpeed(time);
        else Glide(time);
        lastPosition = Content.AnchoredPosition;
        Tell();
    }

    void MeasureSpeed(float time)
    {
        if (time <= 0) return;
        velocity = Maths.Lerp(velocity, (Content!.AnchoredPosition - lastPosition) / time, time * SpeedMemory);
    }

    void Glide(float time)
    {
        for (var axis = 0; axis < 2; axis++)
            if (!Inertia || Math.Abs(velocity[axis]) < SlowestGlide) velocity[axis] = 0;
        var rolled = rolling * (1 - MathF.Exp(-Roll * time));
        if (rolling.Length() < 0.5f) rolled = rolling;
        rolling -= rolled;
        Move(velocity * time + rolled);

        var gap = Gap;
        for (var axis = 0; axis < 2; axis++)
        {
            velocity[axis] *= gap[axis] == 0 ? MathF.Pow(KeptSpeed, time) : MathF.Exp(-PullBack * time);
            if (gap[axis] == 0) continue;
            rolling[axis] = 0;
            var isNear = Math.Abs(gap[axis]) < 0.5f && Math.Abs(velocity[axis]) < SlowestGlide;
            if (Movement == ScrollMovement.Clamped) velocity[axis] = 0;
            else if (!isNear) gap[axis] *= 1 - MathF.Exp(-PullBack * time);
        }
        Move(-gap);
    }

    void Tell()
    {
        var (position, room) = (Content!.AnchoredPosition, Content.Size - Window.Size);
        var isNews = toldPosition is { } p && toldRoom is { } r && (!p.Equals(position) || !r.Equals(room));
        (toldPosition, toldRoom) = (position, room);
        if (isNews) Scrolled.Invoke(NormalisedPosition);
    }

    protected override void OnDisable()
    {
        draggedBy = null;
        velocity = rolling = Vector2.Zero;
    }
}
