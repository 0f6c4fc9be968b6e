namespace Qel.UISystem;

/// <summary>A screen, dialog or popup. While it is the top one of the <see cref="UIManager"/>, it gets the keys and the gamepad.</summary>
public class UIMenu : Component
{
    const float neverChosen = float.MinValue;

    /// <summary>Cosine of the angle up to which something lies in a direction: 60 degrees, and a hair.</summary>
    const float widestCosine = 0.49999997f;

    static readonly List<IUINavigable> found = new(32);

    /// <summary>The shoulder buttons move the focus left and right.</summary>
    public bool _enableBumperNavigation;

    /// <summary>Shows the common back button.</summary>
    public bool _wantsBackButton = true;

    /// <summary>Can be left by key or pad, even without a back button on the screen.</summary>
    public bool _androidBackButton = true;

    /// <summary>Takes the menus above it along when it closes.</summary>
    public bool _autoCloseChildren;

    /// <summary>May be closed by a menu below it.</summary>
    public bool _parentCloseAllowed = true;

    /// <summary>Comes back with the focus where it was.</summary>
    public bool _rememberFocusOnClose;

    /// <summary>Menus that open later come in below this one.</summary>
    public bool _keepInFocus;

    public ScrollView? scrollRect;

    /// <summary>Shows the purses at the top of the screen.</summary>
    public bool TopResource;

    readonly List<WeakInterfaceReference<IUINavigable>> navigables = new(32);
    readonly List<UIActionListener> actionListeners = new(32);
    WeakInterfaceReference<IUINavigable> focused, focusedBefore;

    /// <summary>When each of these last happened. A menu can tell by them that it was closed in this very frame.</summary>
    protected FrameStamp openedStamp = FrameStamp.minValue, becameTopStamp = FrameStamp.minValue,
        lostTopStamp = FrameStamp.minValue, closedStamp = FrameStamp.minValue;

    public event Action? becameTop, lostTop, opened, closed;
    public event Action<bool>? topChanged;
    public event Action<IUINavigable?>? focusChanged;

    /// <summary>Somebody wants a control to be seen.</summary>
    public event Action<IUINavigable?, bool>? scrollToRequested;

    public bool isOpen { get; private set; }

    public bool isTop { get; private set; }

    /// <summary>Answers nothing for the moment.</summary>
    public virtual bool inputBlocked { get; protected set; }

    /// <summary>The control on which keys and pad act.</summary>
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

    /// <summary>The player wants to leave.</summary>
    /// <returns>Whether that is possible.</returns>
    public virtual bool OnBack()
    {
        CloseMenu();
        UiSounds.Post(UiSounds.back);
        return true;
    }

    protected virtual void OnBecameTop() => becameTopStamp = FrameStamp.now;

    protected virtual void OnLostTop() => lostTopStamp = FrameStamp.now;

    /// <summary>For the <see cref="UIManager"/>.</summary>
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

    /// <summary>Lets a listener in the menu answer, or does what the action does in every menu.</summary>
    public void HandleAction(UIAction action)
    {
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

    /// <summary>One step with stick or arrow keys.</summary>
    public virtual void Navigate(Vector2 direction)
    {
        if (focus is not { } control) SelectDefaultFocus();
        else if (!control.ConsumeNavigation(direction)) MoveFocus(direction);
    }

    /// <summary>To the nearest control in a direction.</summary>
    protected void MoveFocus(Vector2 direction)
    {
        if (focus is not { } from)
        {
            SetFocus(GetDefaultFocus());
            return;
        }
        RefreshNavigables();
        var origin = from.transform.Position.XY();
        var heading = direction.Normalised();
        IUINavigable? best = null;
        var bestScore = neverChosen;
        foreach (var reference in navigables)
        {
            if (reference.Value is not { } candidate || candidate == from || !candidate.isNavigable) continue;
            var score = Score(candidate.transform.Position.XY() - origin, heading);
            if (score > bestScore) (best, bestScore) = (candidate, score);
        }
        if (best is not null) SetFocus(best);
        else if (!OnNavigationEdge(from, direction)) UiSounds.Post(UiSounds.error);
    }

    /// <summary>The straighter and nearer the way, the better.</summary>
    static float Score(Vector2 way, Vector2 heading)
    {
        var distance = way.Length();
        var cosine = Vector2.Dot(way.Normalised(), heading);
        return cosine < widestCosine || distance < 0.001f || !float.IsFinite(distance) ? neverChosen : cosine * cosine * cosine / distance;
    }

    /// <summary>Nothing lies in that direction.</summary>
    /// <returns>Whether the menu made something of it.</returns>
    protected virtual bool OnNavigationEdge(IUINavigable from, Vector2 direction) => false;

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

    /// <summary>Where the focus starts: where it is or was, or on the first control.</summary>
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
        WeakInterfaceReference<IUINavigable>.ConvertList(found, navigables);
        found.Clear();
    }

    /// <summary>Another kind of device is in use. Only pads and keys need to see where the focus is.</summary>
    public void OnControllerTypeChanged(ControllerKind kind)
    {
        if (kind is ControllerKind.Mouse or ControllerKind.Custom) SetFocus(null);
        else if (kind == ControllerKind.Joystick && !inputBlocked) SetFocus(GetDefaultFocus());
    }

    public void RequestScrollTo(IUINavigable? control, bool instant) => scrollToRequested?.Invoke(control, instant);
}
