namespace Varnhold.Skerrywar;

/// <summary>Lets a player with a gamepad send the squad to a spot. With mouse or fingers the player just points at one.</summary>
public sealed class JoystickMoveAbility : ActiveAbility
{
    public WorldSpaceNavSpotCursor cursorPrefab = null!;

    WorldSpaceNavSpotCursor navSpotCursor = null!;

    public override bool IsButtonShown => base.IsButtonShown && InputHelpers.IsControllerType(ControllerKind.Joystick);

    public override bool CanActivate => !upgradeManager.IsMoveBlocked;

    public override CursorManager.IJoystickCursor? GetJoystickCursor() => navSpotCursor;

    protected override void Initialise()
    {
        base.Initialise();
        navSpotCursor = cursorPrefab.Clone(Object);
        navSpotCursor.Init(squad, island, MoveTo, spot => islandManager.Target?.navigatorNavSpotPool.SetFocusSpot(spot));
        navSpotCursor.SetCandidates(island.navSpotter.spots);
        navSpotCursor.skipLeaderSpot = false;
    }

    /// <summary>Does nothing, since the cursor does all the work.</summary>
    public override void Activate() { }

    public override string GetNotificationTerm() => "";

    internal void MoveTo(NavSpot spot)
    {
        SquadOrders.OrderMove(squad, spot);
        if (upgradeManager.activeAbility is not null) return;    // an order by mouse doesn't end another ability either
        Use();
        Finish();
    }
}
