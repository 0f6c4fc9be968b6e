namespace Qel.UISystem;

/// <summary>A screen, dialog or popup. While it is the top one of the <see cref="UIManager"/>, it gets the keys and the gamepad.</summary>
public class UIMenu : Component
{
    /// <summary>The score of a control that the way doesn't lead to.</summary>
    protected const float neverChosen = float.MinValue;

    /// <summary>Real seconds in which the player sees what has come.</summary>
    const double settling = 0.6;

    /// <summary>Cosine of the angle up to which a control lies in a direction: 60 degrees, and a hair more.</summary>
    const float widestCosine = 0.49999997f;

    /// <summary>Finds what lies aside of a direction, where nothing lies in it.</summary>
    static readonly ScreenSpaceWeighter aside = new(maxAngle: 90, maxDistance: float.MaxValue);

    static readonly List<IUINavigable> found = new(32);

    /// <summary>Whether the shoulder buttons move the focus left and right.</summary>
    public bool _enableBumperNavigation;

    /// <summary>Whether the menu shows the common back button.</summary>
    public bool _wantsBackButton = true;

    /// <summary>Whether the menu can be left by key or gamepad, even without a back button on the screen.</summary>
    public bool _androidBackButton = true;

    /// <summary>Whether the menu closes those above it when it closes.</summary>
    public bool _autoCloseChildren;

    /// <summary>Whether a menu below may close this one.</summary>
    public bool _parentCloseAllowed = true;

    /// <summary>Whether the menu opens again with the focus where it was.</summary>
    public bool _rememberFocusOnClose;

    /// <summary>Whether menus that open later come in below this one.</summary>
    public bool _keepInFocus;

    /// <summary>Whether the player can still move the view of the island, which stands beside the menu.</summary>
    public bool leavesView;

    public ScrollView? scrollRect;

    /// <summary>Whether the purses are shown at the top of the screen.</summary>
    public bool TopResource;

    /// <summary>Whether only the bread is of use here, and the other purses stay away.</summary>
    public bool onlyBread;

    /// <summary>Whether the player's runes are shown beside the purses, because they are spent here.</summary>
    public bool withRunes;

    /// <summary>How far the purses keep from the right edge of the screen; 0 leaves them where they are.</summary>
    public float purseEdge;

    readonly List<WeakInterfaceReference<IUINavigable>> navigables = new(32);
    readonly List<UIActionListener> actionListeners = new(32);
    WeakInterfaceReference<IUINavigable> focused, focusedBefore;
    double settledAt;

    /// <summary>
    /// When the menu was last opened, became the top one and so on. It can tell by them that it was closed in this very frame.
    /// </summary>
    protected FrameStamp openedStamp = FrameStamp.minValue, becameTopStamp = FrameStamp.minValue,
        lostTopStamp = FrameStamp.minValue, closedStamp = FrameStamp.minValue;

    public event Action? becameTop, lostTop, opened, closed;
    public event Action<bool>? topChanged;
    public event Action<IUINavigable?>? focusChanged;

    /// <summary>Heard when a control is to be scrolled into view.</summary>
    public event Action<IUINavigable?, bool>? scrollToRequested;

    public bool isOpen { get; private set; }

    public bool isTop { get; private set; }

    /// <summary>Whether a press is meant for what the menu shows now.</summary>
    internal bool isSettled => Time.RealNow > settledAt;

    /// <summary>Whether the menu answers nothing for the moment.</summary>
    public virtual bool inputBlocked { get; protected set; }

    /// <summary>The control on which keys and gamepad act.</summary>
    public IUINavigable? focus => focused.Value;

    public IUINavigable? previousFocus => focusedBefore.Value;

    public virtual void OpenMenu()
    {
        isOpen = true;
        UIManager.Instance.PushMenu(this);
        openedStamp = FrameStamp.now;
        opened?.Invoke();
    }

    public virtual void CloseMenu()
    {
        if (UIManager.HasInstance) UIManager.Instance.TakeOffStack(this, _autoCloseChildren);
        isOpen = false;
        if (!_rememberFocusOnClose) focusedBefore = default;
        closedStamp = FrameStamp.now;
        closed?.Invoke();
    }

    /// <summary>Called when the player wants to leave the menu.</summary>
    /// <returns>Whether the menu can be left.</returns>
    public virtual bool OnBack()
    {
        CloseMenu();
        UiSounds.Post(UiSounds.back);
        return true;
    }

    protected virtual void OnBecameTop() => becameTopStamp = FrameStamp.now;

    protected virtual void OnLostTop() => lostTopStamp = FrameStamp.now;

    /// <summary>Tells the menu whether it is on top. Only the <see cref="UIManager"/> calls it.</summary>
    public void SetTop(bool value)
    {
        if (value)
        {
            isTop = true;
            OnBecameTop();
            becameTop?.Invoke();
        }
        else
        {
            SetFocus(null);
            isTop = false;
            OnLostTop();
            lostTop?.Invoke();
        }
        topChanged?.Invoke(value);
    }

    /// <summary>Whether a press may still be the second half of the one that has brought the menu to the top.</summary>
    internal bool hasJustCome => becameTopStamp.unscaledTimeSince < UIClickable.doublePress;

    /// <summary>Leaves buttons alone for a moment. They are meant for something else when a menu comes by itself.</summary>
    protected void Settle() => settledAt = Time.RealNow + settling;

    /// <summary>Lets a listener in the menu answer an action, or does what the action does in every menu.</summary>
    public void HandleAction(UIAction action)
    {
        if (action is UIAction.Submit or UIAction.Cancel && !isSettled) return;
        actionListeners.Clear();
        Object.AllBelow(actionListeners, inactive: true);
        foreach (var listener in actionListeners)
        {
            if (!listener.IsRunning || listener.action != action) continue;
            listener.Fire();
            return;
        }
        switch (action)
        {
            case UIAction.TabLeft when _enableBumperNavigation: MoveFocus(-Vector2.UnitX); break;
            case UIAction.TabRight when _enableBumperNavigation: MoveFocus(Vector2.UnitX); break;
            case UIAction.Cancel when _wantsBackButton || _androidBackButton: OnBack(); break;
            case UIAction.Submit when focus is { } control: control.Click(); break;
            case UIAction.Submit: SelectDefaultFocus(); break;
        }
    }

    /// <summary>Moves the focus by one step of the stick or arrow keys.</summary>
    public virtual void Navigate(Vector2 direction)
    {
        if (focus is not { } control) SelectDefaultFocus();
        else if (!control.ConsumeNavigation(direction)) MoveFocus(direction);
    }

    /// <summary>Moves the focus to the nearest control in a direction.</summary>
    protected void MoveFocus(Vector2 direction)
    {
        if (focus is not { } from)
        {
            SetFocus(GetDefaultFocus());
            return;
        }
        RefreshNavigables();
        var (origin, heading) = (MiddleOf(from), direction.Normalised());
        if (FindBest(from, control => Score(MiddleOf(control) - origin, heading)) is { } next) SetFocus(StepTo(next, from, direction));
        else if (!OnNavigationEdge(from, direction)) UiSounds.Post(UiSounds.error);
    }

    static Vector2 MiddleOf(IUINavigable control) => control.transform.Position.XY();

    /// <summary>The control with the highest score, the first of equal ones.</summary>
    protected IUINavigable? FindBest(IUINavigable from, Func<IUINavigable, float> rate)
    {
        IUINavigable? best = null;
        var bestScore = neverChosen;
        foreach (var reference in navigables)
        {
            if (reference.Value is not { isNavigable: true } candidate || candidate == from || IsScrolledAway(candidate, from)) continue;
            var score = rate(candidate);
            if (score > bestScore) (best, bestScore) = (candidate, score);
        }
        return best;
    }

    /// <summary>Whether a control lies out of sight in a list. The way into a list leads to what is seen of it, if anything is.</summary>
    bool IsScrolledAway(IUINavigable control, IUINavigable from)
    {
        if (control.transform.Object.GetAbove<ScrollView>() is not { } list || from.transform.Object.IsDescendantOf(list.Object))
            return false;
        var window = (list.Viewport ?? (RectTransform)list.Transform).GetWorldRect();
        return !IsSeen(control) && navigables.Exists(other =>
            other.Value is { isNavigable: true } one && one.transform.Object.IsDescendantOf(list.Object) && IsSeen(one));

        bool IsSeen(IUINavigable one) => window.Contains(((RectTransform)one.transform).GetWorldRect().Centre);
    }

    /// <summary>Rates a control as the next one: the straighter and nearer the way, the better.</summary>
    static float Score(Vector2 way, Vector2 heading)
    {
        var distance = way.Length();
        var cosine = Vector2.Dot(way.Normalised(), heading);
        return cosine < widestCosine || distance < 0.001f || !float.IsFinite(distance) ? neverChosen : cosine * cosine * cosine / distance;
    }

    /// <summary>Lets a menu lead elsewhere than to the nearest control, where that would pass by what the player looks for.</summary>
    protected virtual IUINavigable StepTo(IUINavigable nearest, IUINavigable from, Vector2 direction) => nearest;

    /// <summary>Called when no control lies in a direction.</summary>
    /// <returns>Whether the menu itself made use of the direction.</returns>
    protected virtual bool OnNavigationEdge(IUINavigable from, Vector2 direction) => false;

    /// <summary>
    /// The best control that begins where another one ends, however far aside it lies. Nothing else would lead to a lone button in a
    /// corner.
    /// </summary>
    protected IUINavigable? FindBeyond(IUINavigable from, Vector2 direction)
    {
        var (origin, heading) = (MiddleOf(from), direction.Normalised());
        var end = Reach(from, heading);
        return FindBest(from, control =>
            -Reach(control, -heading) < end ? neverChosen : aside.Weigh(origin, MiddleOf(control), heading));
    }

    /// <summary>How far a control reaches in a direction, from the corner of the screen.</summary>
    static float Reach(IUINavigable control, Vector2 heading)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        ((RectTransform)control.transform).GetWorldCorners(corners);
        var reach = float.MinValue;
        foreach (var corner in corners) reach = Math.Max(reach, Vector2.Dot(corner.XY(), heading));
        return reach;
    }

    protected void SetFocus(IUINavigable? control)
    {
        var before = focus;
        if (control == before) return;
        before?.SetFocus(false, null);
        focusedBefore = new(before);
        control?.SetFocus(true, before);
        focused = new(control);
        focusChanged?.Invoke(control);
    }

    public void SelectDefaultFocus()
    {
        if (inputBlocked) UiSounds.Post(UiSounds.error);
        else SetFocus(GetDefaultFocus());
    }

    /// <summary>The control that gets the focus when the menu opens: the one that has or had it, or the first.</summary>
    protected virtual IUINavigable? GetDefaultFocus()
    {
        RefreshNavigables();
        if (focus is { isNavigable: true } now) return now;
        return previousFocus is { isNavigable: true } before ? before : GetFirstNavigable(refresh: false);
    }

    protected IUINavigable? GetFirstNavigable(bool refresh = true)
    {
        if (refresh) RefreshNavigables();
        foreach (var reference in navigables)
            if (reference.Value is { isNavigable: true } control) return control;
        return null;
    }

    protected void RefreshNavigables()
    {
        found.Clear();
        Object.AllBelow(found, inactive: true);
        if (TopResource && !_keepInFocus) UIManager.Instance.purses?.AllBelow(found);    // what they lead to would open below this menu
        WeakInterfaceReference<IUINavigable>.ConvertList(found, navigables);
        found.Clear();
    }

    /// <summary>Called when the player takes another kind of device. Only gamepads and keys need to see where the focus is.</summary>
    public void OnControllerTypeChanged(ControllerKind kind)
    {
        if (kind is ControllerKind.Mouse or ControllerKind.Custom) SetFocus(null);
        else if (kind == ControllerKind.Joystick && !inputBlocked) SetFocus(GetDefaultFocus());
    }

    public void RequestScrollTo(IUINavigable? control, bool instant) => scrollToRequested?.Invoke(control, instant);
}
