namespace Qel.UISystem;

/// <summary>Keeps the control with the focus in sight of a scroll view.</summary>
public sealed class UIMenuFocusScroller : Component
{
    /// <summary>The part of the way to a control that is left after a second.</summary>
    const float leftAfterSecond = 0.0001f;

    /// <summary>The least speed of scrolling, in parts of the whole way a second.</summary>
    const float steadySpeed = 0.2f;

    /// <summary>Frames that layouts need to settle when a menu opens.</summary>
    const int framesToSettle = 3;

    public ScrollView? scrollRect;
    public UIMenu? uiMenu;

    RectTransform viewport = null!, content = null!;
    WeakInterfaceReference<IUINavigable> target;
    int snapFrames;

    protected override void OnCreate()
    {
        scrollRect ??= GetBelow<ScrollView>(inactive: true)!;
        content = scrollRect.Content!;
        viewport = scrollRect.Viewport ?? (RectTransform)scrollRect.Transform;
        if (PlatformInfo.IsPlatform(EPlatform.PC)) scrollRect.Movement = ScrollMovement.Clamped;
        Enabled = false;
        uiMenu ??= GetAbove<UIMenu>();
        if (uiMenu is null) return;    // a list outside any menu has no focus
        uiMenu.focusChanged += FollowFocus;
        uiMenu.scrollToRequested += ScrollTo;
        uiMenu.opened += OnOpened;
        uiMenu.closed += OnClosed;
    }

    protected override void OnDestroy()
    {
        if (uiMenu is null) return;
        uiMenu.focusChanged -= FollowFocus;
        uiMenu.scrollToRequested -= ScrollTo;
        uiMenu.opened -= OnOpened;
        uiMenu.closed -= OnClosed;
    }

    bool IsInList(IUINavigable? control) => control is not null && control.transform.Object.IsDescendantOf(content.Object);

    void FollowFocus(IUINavigable? control)
    {
        Enabled = IsInList(control);
        target = new(Enabled ? control : null);
    }

    void ScrollTo(IUINavigable? control, bool instant)
    {
        if (control is not null && !IsInList(control)) return;
        target = new(control);
        if (instant) snapFrames = framesToSettle;
        Enabled = true;
    }

    void OnOpened()
    {
        if (!uiMenu!._rememberFocusOnClose) snapFrames = framesToSettle;
    }

    void OnClosed() => snapFrames = 0;

    protected override void OnRectChanged() => Enabled = true;

    protected override void OnLateUpdate()
    {
        var goal = target.Value is { } control ? PositionFor((RectTransform)control.transform) : new Vector2(0, 1);
        if (snapFrames > 0)
        {
            scrollRect!.NormalisedPosition = goal;
            snapFrames--;
            return;
        }
        if (!target.IsAlive)
        {
            Enabled = false;
            return;
        }
        var next = goal + (scrollRect!.NormalisedPosition - goal) * MathF.Pow(leftAfterSecond, Time.RealDelta);
        next = Maths.MoveTowards(next, goal, steadySpeed * Time.RealDelta);
        scrollRect.NormalisedPosition = next;
        if (next.Equals(goal)) Enabled = false;
    }

    /// <summary>Where the scroll view has to stand so that a control is in its middle, as far as the content reaches.</summary>
    Vector2 PositionFor(RectTransform control)
    {
        var centre = content.InverseTransformPoint(control.TransformPoint(control.Rect.Centre.WithZ())).XY();
        var beforeEnd = (Vector2.One - content.Pivot) * content.Size - centre - viewport.Size / 2;
        var range = content.Size - viewport.Size;
        return new(Part(beforeEnd.X, range.X), Part(beforeEnd.Y, range.Y));

        static float Part(float way, float range) => range > 0 ? 1 - Math.Clamp(way / range, 0, 1) : 0;
    }
}
