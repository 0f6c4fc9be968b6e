namespace Varnhold.Skerrywar.UI;

/// <summary>The end of a voyage: how it went, in words and numbers.</summary>
public sealed class VoyageEndMenu : UIScreen
{
    const float lineInterval = 0.25f, firstPause = 0.8f;

    /// <summary>
    /// How far east of the middle the numbers stand after a victory, so that the last island and the way there are seen. On tall screens
    /// they stand above the island.
    /// </summary>
    const float besideIsland = 640;

    /// <summary>Where the numbers begin: between the reason and the buttons there is room for twelve low lines.</summary>
    const float belowReason = 326;

    CampaignMapGameOverHeader header = null!;
    GameOverStatsUI stats = null!;
    SeedDisplay seed = null!;

    /// <summary>How far right of the middle the numbers stand, unless the screen is tall.</summary>
    float beside;

    /// <summary>Leads the player away from a voyage that has ended, or back to its last harbour.</summary>
    public Action leave = null!, goBack = null!;

    public static SceneObject Build()
    {
        var menu = new VoyageEndMenu { _wantsBackButton = false, _androidBackButton = false, beginsAtLamp = true };
        var head = CampaignMapGameOverHeader.Build(menu.Leave, menu.GoBack);
        var lines = GameOverStatsUI.Build(new()
        {
            AnchorMin = new(0.5f, 1), AnchorMax = new(0.5f, 1), Pivot = new(0.5f, 1),
            AnchoredPosition = new(0, -belowReason), SizeDelta = new(760, 560),
        });
        (menu.header, menu.stats) = (head.Get<CampaignMapGameOverHeader>()!, lines.Get<GameOverStatsUI>()!);
        var seed = SeedDisplay.Build(Place.AtRight(48, 12, 300, 40));
        menu.seed = seed.Get<SeedDisplay>()!;
        return Screens.Open("Voyage's end", Place.All(), menu, head, lines, seed);
    }

    public override void OnGameAwake()
    {
        base.OnGameAwake();
        header.Setup();
    }

    public override void OpenMenu()
    {
        base.OpenMenu();
        StartRoutine(Tell(Profile.campaign!));
    }

    IEnumerator Tell(CampaignSave save)
    {
        stats.ReturnAll();
        beside = !save.wonGame ? 0 : LocalizationHelpers.IsRightToLeft ? -besideIsland : besideIsland;    // charts aren't mirrored
        seed.Refresh();
        header.SetRootActive(false);    // forgets how another voyage has ended
        header.SetRootActive(true);
        header.SetReason(save.gameOverReason);
        header.ShowDim(save.lostGame, instant: false);
        header.ShowHeader(true, instant: false);
        yield return Wait.RealSeconds(firstPause);
        if (save.lostGame) header.ShowReason(true, instant: false);
        yield return stats.ShowStats(save, save.gameOverReason, lineInterval);
        header.ShowButtons(leave: true, checkpoint: save.canGoOn, instant: false);
        if (!save.canGoOn) Profile.ForgetVoyage();    // whoever closes the game now has heard it all
        if (InputHelpers.IsControllerType(ControllerKind.Joystick)) SelectDefaultFocus();
    }

    /// <summary>Puts the numbers where they have room, also once somebody has turned his phone.</summary>
    protected override void OnUpdate()
    {
        var place = (RectTransform)stats.Transform;
        place.AnchoredPosition = place.AnchoredPosition with { X = TallPlace.isNeeded ? 0 : beside };
    }

    void Leave()
    {
        CloseMenu();
        leave();
    }

    void GoBack()
    {
        header.ShowHeader(false, instant: false);
        header.ShowDim(false, instant: false);
        header.ShowReason(false, instant: false);
        stats.HideAll();
        CloseMenu();
        goBack();
    }

    public override void CloseMenu()
    {
        StopRoutines();
        base.CloseMenu();
    }
}
