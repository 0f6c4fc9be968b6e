namespace Varnhold.Skerrywar;

/// <summary>Lets mouse and fingers choose squads and send them to spots.</summary>
public sealed class Navigator : Component, CursorManager.IPointerCursor, IslandGameplayManager.IAwake
{
    /// <summary>Seconds after which a finger that stays on a spot is asked what it wants there.</summary>
    const float holdTime = 0.45f;

    readonly WeakRef<NavSpot> hoveredSpot = new();
    readonly WeakRef<EnglishSquad> hoveredSquad = new();
    SquadSelector squadSelector = null!;
    CursorManager cursorManager = null!;
    NavigatorNavSpotPool spotMarkers = null!;
    float heldTime;

    /// <summary>Whether the finger that is down was asked already; then it gives no order when it goes.</summary>
    bool hasAsked;

    /// <summary>Heard when a finger stays on a spot while a squad is chosen, with the place below the finger.</summary>
    public event Action<EnglishSquad, NavSpot, Vector3>? held;

    /// <summary>How the pointer behaves. The player's choice is meant for the mouse: a finger has no buttons and only taps.</summary>
    static UserSettings.CursorBehaviour Behaviour =>
        Controllers.Touches.Count > 0 ? UserSettings.CursorBehaviour.Touch : Profile.settings.cursorBehaviour;

    /// <summary>Whether the chosen squad can be sent somewhere.</summary>
    bool canOrder => squadSelector.selected is { upgradeManager.IsMoveBlocked: false };

    public void OnAwake(IslandGameplayManager manager)
    {
        (cursorManager, squadSelector) = (manager.cursorManager, manager.squadSelector);
        spotMarkers = GetBelow<NavigatorNavSpotPool>(inactive: true)!;
        if (IsRunning) cursorManager.PushPointerCursor(this);
    }

    protected override void OnEnable() => cursorManager?.PushPointerCursor(this);

    protected override void OnDisable() => cursorManager?.PopPointerCursor(this);

    public void SetActive(bool active)
    {
        if (active) return;
        SetHoveredSpot(null);
        SetHoveredSquad(null, isDirectHit: false);
    }

    public void OnButtonDown(PointerButton button, Vector2 position) => (heldTime, hasAsked) = (0, false);

    public void OverrideCursorTexture(PointerState state, ref Texture? texture, ref Vector2 hotspot) { }

    public void UpdateHoverTarget(PointerState state, Vector2 position)
    {
        if (state is PointerState.None or PointerState.Dragging
            || state == PointerState.Hover && Behaviour == UserSettings.CursorBehaviour.Touch)
        {
            SetHoveredSquad(null, isDirectHit: false);
            SetHoveredSpot(null);
            return;
        }
        if (squadSelector.selected is null || Behaviour == UserSettings.CursorBehaviour.TwoButton)
            SetHoveredSquad(squadSelector.PickSquad(position, out _, out var isDirectHit), isDirectHit);
        SetHoveredSpot(canOrder ? NavSpot.FindAtScreenPoint(position) : null);
        if (state == PointerState.ButtonDown && Behaviour == UserSettings.CursorBehaviour.Touch) Hold(position);
    }

    void Hold(Vector2 position)
    {
        heldTime += Time.RealDelta;
        if (hasAsked || heldTime < holdTime || hoveredSpot.Target is not { } spot) return;
        if (squadSelector.selected is not { } selected || spot == selected.navSpotController.NavSpot) return;
        hasAsked = true;
        squadSelector.PickSquad(position, out var hit, out _);
        held?.Invoke(selected, spot, hit.Collider is null ? spot.Transform.Position : hit.Point);
    }

    void SetHoveredSpot(NavSpot? spot)
    {
        hoveredSpot.Target = spot;
        spotMarkers.SetFocusSpot(spot);
    }

    void SetHoveredSquad(EnglishSquad? squad, bool isDirectHit)
    {
        if (hoveredSquad.Target is { } before && before != squad) before.SetHover(false);
        hoveredSquad.Target = squad;
        squad?.SetHover(isDirectHit);
    }

    public void OnButtonUp(PointerButton button, Vector2 position)
    {
        switch (Behaviour)
        {
            case UserSettings.CursorBehaviour.Touch:
                Tap(position);
                break;
            case UserSettings.CursorBehaviour.OneButton:
                Click(squadSelector.selected is null ? PointerButton.Left : PointerButton.Right);
                break;
            case UserSettings.CursorBehaviour.TwoButton:
                Click(button);
                break;
            default:
                LoggerHelper.Warning($"Unhandled Navigator.OnPointerClick() - platform '{PlatformInfo.Current}' not handled");
                break;
        }
    }

    void Click(PointerButton button)
    {
        var selected = squadSelector.selected;
        switch (button)
        {
            case PointerButton.Right when selected is null:
                PlayError();
                break;
            case PointerButton.Right when hoveredSpot.Target is { } spot:
                SquadOrders.OrderMove(selected, spot);
                break;
            case PointerButton.Left when hoveredSquad.Target is { } squad && squad != selected:
                squadSelector.SelectSquad(squad, playSound: false);
                break;
            case PointerButton.Left when selected is null:
                PlayError();
                break;
            case PointerButton.Left or PointerButton.Right:
                Deselect();
                break;
        }
    }

    void Tap(Vector2 position)
    {
        if (hasAsked) return;
        if (squadSelector.selected is { } selected)
        {
            if (canOrder && hoveredSpot.Target is { } spot && spot != selected.navSpotController.NavSpot)
                SquadOrders.OrderMove(selected, spot);
            else Deselect();
        }
        else if (!ClickPasser.Instance.Pass(position)) PlayError();
    }

    void Deselect()
    {
        squadSelector.SelectSquad(null, playSound: false);
        AudioEventWrapper.PostEvent("UI/InGame/UnitDeselect");
    }

    static void PlayError() => AudioEventWrapper.PostEvent("UI/InGame/Error");
}
