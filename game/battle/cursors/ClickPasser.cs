namespace Varnhold.Skerrywar;

/// <summary>Hands a click on the view of a battle to what lies there, when it is no order to the chosen squad.</summary>
public sealed class ClickPasser : Singleton<ClickPasser>
{
    /// <summary>The layers on which a click finds something besides squads.</summary>
    public int clickMask = GameLayers.selectionMask;

    /// <summary>Chooses the squad at a point of the screen. Anything else that is there may answer by itself.</summary>
    /// <returns>Whether another squad is chosen now.</returns>
    public bool Pass(Vector2 screenPoint)
    {
        var squads = SquadSelector.Instance;
        if (squads.PickSquad(screenPoint, out _, out _) is not { } squad)
        {
            if (Physics.Raycast(LevelCamera.Instance.Camera.ScreenRay(screenPoint), out var hit, layers: clickMask))
                hit.Object.Get<IClickReceiver>()?.OnPassedClick(this, hit);
            return false;
        }
        if (squad == squads.selected) return false;
        squads.SelectSquad(squad, playSound: false);
        return true;
    }
}
