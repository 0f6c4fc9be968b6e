namespace Varnhold.Skerrywar;

/// <summary>Gives the chosen squad a cursor with which a gamepad sends it to a spot.</summary>
public sealed class SquadCursor : Component, IslandGameplayManager.IAwake
{
    public WorldSpaceNavSpotCursor template = null!;

    IslandGameplayManager manager = null!;
    WorldSpaceNavSpotCursor? cursor;

    public void OnAwake(IslandGameplayManager manager)
    {
        this.manager = manager;
        manager.squadSelector.onSquadSelectionChanged += Follow;
    }

    void Follow(EnglishSquad? squad)
    {
        if (cursor.Alive() is { } old)
        {
            manager.cursorManager.PopJoystickCursor(old);
            old.Object.Destroy();
        }
        cursor = null;
        if (squad is not { navSpotController.CanMove: true } || manager.currentIsland.Target is not { } island) return;
        cursor = template.Clone(Object);
        cursor.Init(squad, island, spot => SquadOrders.OrderMove(squad, spot), manager.navigatorNavSpotPool.SetFocusSpot);
        cursor.skipLeaderSpot = false;
        cursor.SetCandidates(island.navSpotter.spots);
        manager.cursorManager.PushJoystickCursor(cursor);
    }
}
