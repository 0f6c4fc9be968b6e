namespace Varnhold.Skerrywar;

/// <summary>
/// Lets a player send the chosen squad, and aim what it can do, with keys alone: they move the cursor that a gamepad has. Until a squad is
/// chosen, the same keys turn the view.
/// </summary>
public sealed class KeySteering : Component, IslandGameplayManager.IAwake
{
    /// <summary>Name of the map of those keys while they turn the view.</summary>
    public const string viewLayout = "Arrows turn";

    static readonly InputActionReference across = "UIHorizontal", along = "UIVertical", confirm = "UISubmit";

    public int playerId;

    InputPlayer player = null!;
    SquadSelector squadSelector = null!;
    CursorManager cursorManager = null!;

    /// <summary>What the keys move now.</summary>
    CursorManager.IJoystickCursor? cursor;

    public void OnAwake(IslandGameplayManager manager) =>
        (player, squadSelector, cursorManager) = (InputPlayer.Get(playerId), manager.squadSelector, manager.cursorManager);

    protected override void OnUpdate()
    {
        var orders = squadSelector.selected?.upgradeManager;
        var turnsView = orders is null && !UIManager.leavesView;
        for (var i = 0; i < player.Maps.Count; i++)    // foreach would make garbage in each frame
            if (player.Maps[i].Layout == viewLayout) player.Maps[i].Enabled = turnsView;
        var aimed = orders is null || UIManager.takesInput || !InputHelpers.IsControllerType(ControllerKind.Keyboard) ? null
            : (orders.focusedAbility ?? orders.FindUpgrade<JoystickMoveAbility>()) is { CanActivate: true } ready
                ? ready.GetJoystickCursor() : null;
        if (aimed != cursor) Steer(null);
        if (aimed is null) return;
        var push = player.Axes(across, along);
        // What is aimed at shows at once; where to go, only to those who steer there.
        if (cursor is null && (orders!.focusedAbility is not null || !push.Equals(Vector2.Zero))) Steer(aimed);
        if (cursor is null) return;
        cursor.SetMoveInput(push);
        if (player[confirm].Pressed) cursor.OnSelectButtonDown();
    }

    void Steer(CursorManager.IJoystickCursor? next)
    {
        if (cursor == next) return;
        cursor?.SetActive(false);
        cursorManager.RestPointer(next is not null);
        cursor = next;
        cursor?.SetActive(true);
    }

    protected override void OnDisable() => Steer(null);
}
