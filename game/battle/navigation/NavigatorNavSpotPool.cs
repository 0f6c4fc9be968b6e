namespace Varnhold.Skerrywar;

/// <summary>Marks all spots of the island while the chosen squad can be sent to one of them.</summary>
public sealed class NavigatorNavSpotPool : Component,
    IslandGameplayManager.IAwake, IslandGameplayManager.ISetupIslandCoroutine, IslandGameplayManager.IWipeIsland
{
    readonly ElementPool<TargetNavSpot> pool = new();
    readonly Dictionary<NavSpot, TargetNavSpot> marks = new(64);
    readonly WeakRef<NavSpot> focusSpotRef = new();
    SquadSelector squadSelector = null!;
    bool marksVisible;

    public void OnAwake(IslandGameplayManager manager)
    {
        Enabled = false;
        pool.Init(GetBelow<TargetNavSpot>(inactive: true)!);
        squadSelector = manager.squadSelector;
        squadSelector.onSquadSelectionChanged += _ => RequestRefresh();
    }

    public IEnumerator OnSetup(Island island)
    {
        Enabled = false;
        marks.Clear();
        foreach (var spot in island.navSpotter.spots)
        {
            var mark = pool.Get();
            mark.Setup(spot);
            marks.Add(spot, mark);
            yield return null;
        }
    }

    public void OnWipe(Island island)
    {
        focusSpotRef.Target = null;
        marks.Clear();
        pool.ReturnAll();
        marksVisible = false;
        Enabled = false;
    }

    /// <summary>
    /// Marks the spots anew in the next frame. To be called when something has changed that decides whether the squad can be sent.
    /// </summary>
    public void RequestRefresh() => Enabled = true;

    protected override void OnLateUpdate()
    {
        SetMarksVisible(squadSelector.selected is { upgradeManager.ShowsMoveMarks: true });
        Enabled = false;
    }

    void SetMarksVisible(bool visible)
    {
        if (visible == marksVisible) return;
        marksVisible = visible;
        foreach (var mark in pool.inUse)
        {
            mark.SetVisible(visible);
            mark.FlashOn();
        }
    }

    /// <summary>Shows which spot the player is about to choose.</summary>
    public void SetFocusSpot(NavSpot? spot)
    {
        SetMarkHighlight(focusSpotRef.Target, false);
        SetMarkHighlight(spot, true);
        focusSpotRef.Target = spot;
    }

    void SetMarkHighlight(NavSpot? spot, bool value)
    {
        if (spot is null || !marks.TryGetValue(spot, out var mark)) return;
        mark.SetHover(value && squadSelector.selected?.navSpotController.NavSpot != spot);
    }
}
