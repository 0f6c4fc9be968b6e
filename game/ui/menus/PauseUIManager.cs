namespace Varnhold.Skerrywar.UI;

/// <summary>The pause menu: go on, start again, change something or leave. It is there for as long as the battle is paused.</summary>
public sealed class PauseUIManager : UIScreen
{
    const float first = 340, step = 144;

    SceneObject tie = null!, restart = null!, leave = null!;
    Label leaveWords = null!, leaveTitle = null!;
    ControlLook resume = null!;
    UIClickable[] openers = [];

    static IslandGameplayManager Battle => IslandGameplayManager.Instance;

    public static SceneObject Build()
    {
        var menu = new PauseUIManager { _wantsBackButton = false, _autoCloseChildren = true };
        var pills = Screens.OneByOne(menu, -Vector2.UnitX,
            new("Title", Place.At(120, 170, 620, 130))
            {
                Lettering.Name("PAUSE/TITLE", Lettering.title, Palette.paper, TextAlignment.MiddleLeft),
            },
            Pill("Resume", 0, "PAUSE/RESUME", menu.ContainueGame, leads: true),
            Pill("Restart", 1, "PAUSE/RESTART", () => menu.Ask(menu.openers[0], menu.restart)),
            Pill("Settings", 2, "SETTINGS/TITLE", menu.ToggleSettings),
            Pill("Leave", 3, "PAUSE/LEAVE", () => menu.Ask(menu.openers[2], menu.leave)));
        menu.resume = pills[1].Get<ControlLook>()!;
        menu.openers = [.. pills[2..].Select(static p => p.Get<UIClickable>()!)];
        menu.leaveWords = pills[4].GetBelow<Label>(inactive: true)!;
        menu.tie = Marks.Dashes(Place.At(640, 0, 112, 8));
        menu.restart = Panels.Question("Restart question", QuestionPlace(), "PAUSE/RESTART_TITLE", "PAUSE/RESTART_TEXT",
            "UI/COMMON/CANCEL", "PAUSE/RESTART", menu.CloseBeside, menu.Restart);
        menu.leave = Panels.Question("Leave question", QuestionPlace(), "PAUSE/LEAVE_TITLE", "PAUSE/LEAVE_TEXT",
            "PAUSE/STAY", "PAUSE/GO", menu.CloseBeside, menu.QuitGame);
        menu.leaveTitle = menu.leave.Child("Heading/Title")!.Get<Label>()!;
        var band = new SceneObject("Beside", Place.Band())
        {
            menu.tie, menu.restart, menu.leave, new TallPlace(Place.AcrossTop(0, 0, 1080)),
        };
        foreach (var question in (SceneObject[])[menu.restart, menu.leave]) question.Add(new TallPlace(Place.At(192, 940, 1000, 420)));
        foreach (var pill in pills) band.Add(pill);
        return Screens.OverStill("Pause", menu, band);
    }

    static SceneObject Pill(string name, int index, Words words, Action press, bool leads = false) =>
        Controls.Button(name, Place.At(120, first + step * index, 520, 112), words, press, leads, size: 50);

    /// <summary>Questions take the place of the settings, so that the two never overlap.</summary>
    static RectTransform QuestionPlace() => Place.At(752, 0, 1000, 420);

    public override void OpenMenu()
    {
        Words island = CampaignManager.Instance.GetCampaign()?.activeLevel?.levelState.title ?? "";
        leaveWords.words = new Words("PAUSE/LEAVE").With("NAME", island);
        leaveTitle.words = new Words("PAUSE/LEAVE_TITLE").With("NAME", island);
        openers[0].disabled = Profile.campaign is { isVoyage: true };    // there, nothing can be tried twice
        foreach (var question in Questions) question.SetVisible(false, instant: true);
        Open(null);
        base.OpenMenu();
    }

    IUIVisibility[] Questions => [restart.Get<IUIVisibility>()!, leave.Get<IUIVisibility>()!];

    /// <summary>Closes the menu and all that it has opened: a player who goes on wants to play.</summary>
    public override void CloseMenu()
    {
        base.CloseMenu();
        visibility.SetVisible(false, instant: true);
        SettingsMenu.instance.Get<IUIVisibility>()!.SetVisible(false, instant: true);
    }

    public void ContainueGame() => Battle.levelPauser.SetPausedWithSound(!Battle.levelPauser.paused, withSound: true);

    public void QuitGame()
    {
        UiSounds.Post(UiSounds.exitLevel);
        Battle.levelLeaver.QuitToMap();
        CloseMenu();
    }

    void Restart()
    {
        Battle.levelLeaver.RestartLevel();
        CloseMenu();
    }

    public override bool OnBack()
    {
        if (openers.Any(static button => button.selected)) CloseBeside();
        else ContainueGame();
        return true;
    }

    /// <summary>In a question, the focus starts on the answer that loses nothing.</summary>
    protected override IUINavigable? GetDefaultFocus() =>
        focus is null && Array.Find([restart, leave], static q => q.Get<IUIVisibility>()!.visible) is { } question
            ? SafeAnswer(question) : base.GetDefaultFocus();

    static IUINavigable SafeAnswer(SceneObject question) => question.Child("Stay")!.Get<IUINavigable>()!;

    void Ask(UIClickable opener, SceneObject question)
    {
        var isOpen = opener.selected;
        CloseBeside();
        if (isOpen) return;
        PutBeside(question, opener);
        question.Get<IUIVisibility>()!.visible = true;
        resume.leads = false;    // only one button has the lamp's colour, and that is the safe answer
        Open(opener);
        if (focus is not null) SetFocus(SafeAnswer(question));
    }

    void ToggleSettings()
    {
        var (isOpen, pressed) = (openers[1].selected, focus);
        CloseBeside();
        SetFocus(pressed);    // the way back doesn't lead to a question that was open
        if (!isOpen) SettingsMenu.instance.Toggle(on => Open(on ? openers[1] : null));
    }

    void CloseBeside()
    {
        if (SettingsMenu.instance.isOpen) SettingsMenu.instance.CloseMenu();
        foreach (var question in Questions) question.visible = false;
        if (focus is not null && openers.FirstOrDefault(static button => button.selected) is { } opener) SetFocus(opener.navigable);
        Open(null);
    }

    /// <summary>Draws a line from a button to what it has opened.</summary>
    void Open(UIClickable? opener)
    {
        foreach (var button in openers) button.selected = button == opener;
        tie.Active = opener is not null && !TallPlace.isNeeded;
        if (opener is null) resume.leads = true;
        else PutBeside(tie, opener);
    }

    static void PutBeside(SceneObject thing, UIClickable opener)
    {
        if (TallPlace.isNeeded) return;    // there it stands below all buttons
        var place = (RectTransform)thing.Transform;
        place.AnchoredPosition = place.AnchoredPosition with { Y = ((RectTransform)opener.Transform).AnchoredPosition.Y };
    }
}
