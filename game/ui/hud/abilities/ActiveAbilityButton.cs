namespace Varnhold.Skerrywar.UI;

/// <summary>One ability of the chosen squad. The first press lets the player aim it, the second one sets it off or ends it.</summary>
/// <remarks>
/// An ability that needs a target waits for it instead of a second press. With a gamepad, the button that picks targets is also the second
/// press.
/// </remarks>
public sealed class ActiveAbilityButton : ConfirmButton, IPoolable, CursorManager.IJoystickCursor
{
    static readonly AudioEventReference selectSound = "UI/Menu/SelectAbility", hoverSound = "UI/Menu/Hover";

    /// <summary>Draws the eye to the button while it is switched on.</summary>
    public SceneObject m_EffectObj = null!;

    readonly WeakRef<ActiveAbility> ability = new();
    ActiveAbilityButtonVisual visual = null!;
    CursorManager? cursorManager;
    NavigatorNavSpotPool? navSpotPool;
    PointerReceiverState lastPointerState;
    int lastPointerFrame;
    Notice? notification;

    public ActiveAbility? Ability => ability.Target;

    public bool IsShown => Ability is { IsButtonShown: true };

    /// <summary>The cursor for aiming with a gamepad. An ability without one only has to be confirmed.</summary>
    CursorManager.IJoystickCursor? JoystickCursor => Ability is { } it ? it.GetJoystickCursor() ?? this : null;

    public void SetPool<T>(ElementPool<T> pool) where T : Component, IPoolable
    {
        Get<UIPointerReceiver>()!.stateChanged += OnPointerStateChanged;
        visual = Get<ActiveAbilityButtonVisual>()!;
        visual.Bind(this);
    }

    public void OnRemoved() => Object.Active = true;

    public void OnReturned()
    {
        Object.Active = false;
        if (Ability is { } before)
        {
            before.onUsed -= OnAbilityUsed;
            before.cooldownReady -= visual.ShowReady;
        }
        ShowNotification(false);
        ability.Target = null;
        cursorManager = null;
        Object.Name = "[unused]";
    }

    public void SetupButton(IslandUIManager manager, ActiveAbility ability)
    {
        this.ability.Target = ability;
        Object.Name = ability.componentName;
        ability.BindIsland(manager.GameplayManager);
        (cursorManager, navSpotPool) = (manager.GameplayManager.cursorManager, manager.GameplayManager.navigatorNavSpotPool);
        Object.Active = true;
        visual.Setup();
        ability.onUsed += OnAbilityUsed;
        ability.cooldownReady += visual.ShowReady;
        SetEffectVisible(false);
    }

    public void SetEffectVisible(bool visible) => m_EffectObj.Active = visible;

    protected override void Arm()
    {
        if (Ability is not { } ability) return;
        UiSounds.Post(selectSound);
        ability.focusState.Activate();
        if (ability.GetPointerCursor() is { } pointer) cursorManager!.PushPointerCursor(pointer);
        if (ability.CanActivate) cursorManager!.PushJoystickCursor(JoystickCursor!);
        else if (!ability.IsCancelable) visual.look.Refuse();
        ability.squad.upgradeManager.SetFocusedAbility(ability);
        navSpotPool!.RequestRefresh();
        SetEffectVisible(false);
    }

    protected override void Disarm()
    {
        if (Ability is not { } ability) return;
        ability.focusState.Deactivate();
        if (ability.GetPointerCursor() is { } pointer) cursorManager!.PopPointerCursor(pointer);
        cursorManager!.PopJoystickCursor(JoystickCursor!);
        ShowNotification(false);
        ability.squad?.upgradeManager.ClearFocusedAbility();
        navSpotPool!.RequestRefresh();
    }

    protected override void Confirm()
    {
        if (Ability is not { } ability) return;
        if (ability.IsCancelable) ability.Cancel();
        else if (ability is { CanActivate: true, NeedsTarget: false }) ability.Activate();
    }

    /// <summary>Called when the ability was used, in whatever way.</summary>
    void OnAbilityUsed()
    {
        if (IsCurrent) SetCurrent(null);
    }

    protected override void OnUpdate()
    {
        if (Ability is not { squad: { IsSelected: true, CanTakeOrders: true } } ability) return;
        ability.UpdateWhileShown();
        if (!IsCurrent) return;
        var (cursor, isOn) = (JoystickCursor!, cursorManager!.ContainsJoystickCursor(JoystickCursor!));
        if (ability.CanActivate || ability.IsCancelable)
        {
            if (!isOn) cursorManager.PushJoystickCursor(cursor);
        }
        else if (isOn) cursorManager.PopJoystickCursor(cursor);
        ShowNotification(true);
    }

    /// <summary>Tells the player why the ability can't be used, for as long as that is so.</summary>
    void ShowNotification(bool show)
    {
        var term = show ? Ability!.GetNotificationTerm() : "";
        if (notification is not null && notification.Term != term)
        {
            notification.Close();
            notification = null;
        }
        else if (notification is null && term.Length > 0)
        {
            notification = IslandUIManager.Current.NotificationManager.Show(term, IslandUINotification.NotificationKind.ActiveAbility);
            if (Ability is { blockParamName: { Length: > 0 } gap, blockParamValue: { Length: > 0 } value } it && term == it.blockTerm)
                notification.SetParameter(gap, value);
        }
    }

    /// <summary>Plays the sound of the pointer once when it comes from outside, and not for each part of the button.</summary>
    void OnPointerStateChanged(PointerReceiverState state)
    {
        var comesIn = state == PointerReceiverState.Hover && lastPointerState == PointerReceiverState.None;
        if (comesIn && lastPointerFrame != Time.Frame) UiSounds.Post(hoverSound);
        (lastPointerFrame, lastPointerState) = (Time.Frame, state);
    }

    void CursorManager.ICursor.SetActive(bool active) { }

    void CursorManager.IJoystickCursor.SetMoveInput(Vector2 stick) { }

    void CursorManager.IJoystickCursor.OnSelectButtonDown() => Press();

    void CursorManager.IJoystickCursor.OnSelectButtonUp() { }
}
