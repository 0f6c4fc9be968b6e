namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The menu of a paused battle: go on, start again, change something or leave. It is there for as long as the battle is paused.
/// </summary>
public sealed class PauseUIManager : UIScreen<PauseUIManager>
{
    const float first = 340, step = 144;

    /// <summary>Languages in which questions may need a third line.</summary>
    static readonly UserSettings.Language[] wordy =
    [
        UserSettings.Language.German, UserSettings.Language.French, UserSettings.Language.Spanish, UserSettings.Language.Portugese,
        UserSettings.Language.Russian, UserSettings.Language.Turkish,
    ];

    SceneObject question = null!, tie = null!;
    Label title = null!, text = null!, stayWords = null!, goWords = null!, leaveWords = null!;
    ControlLook resume = null!;
    UIClickable[] openers = [];
    Action? ifSure;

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
            Pill("Restart", 1, "PAUSE/RESTART", menu.AskToRestart),
            Pill("Settings", 2, "SETTINGS/TITLE", menu.ToggleSettings),
            Pill("Leave", 3, "PAUSE/LEAVE", menu.AskToLeave));
        menu.resume = pills[1].Get<ControlLook>()!;
        menu.openers = [.. pills[2..].Select(static p => p.Get<UIClickable>()!)];
        menu.leaveWords = pills[4].GetBelow<Label>(inactive: true)!;
        menu.tie = Marks.Dashes(Place.At(640, 0, 112, 8));
        menu.question = menu.Question();
        var band = new SceneObject("Beside", Place.Band()) { menu.tie, menu.question };
        foreach (var pill in pills) band.Add(pill);
        return Screens.OverStill("Pause", menu, band);
    }

    static SceneObject Pill(string name, int index, Words words, Action press, bool leads = false) =>
        Controls.Button(name, Place.At(120, first + step * index, 520, 112), words, press, leads, size: 50);

    /// <summary>The question before a battle is lost. It takes the place of the settings, so that the two never overlap.</summary>
    SceneObject Question()
    {
        const float width = 1000, height = 420, inset = Panels.largeInset;
        title = Lettering.Name(default, 60, alignment: TextAlignment.MiddleLeft);
        text = Lettering.Story(default);
        var stay = Controls.Button("Stay", Place.AtBottom(inset, inset, 320, 104), default, CloseQuestion, leads: true, size: 46);
        var go = Controls.Button("Go", Place.AtBottom(inset + 344, inset, 320, 104), default, () => ifSure?.Invoke(), size: 46);
        (stayWords, goWords) = (stay.GetBelow<Label>(inactive: true)!, go.GetBelow<Label>(inactive: true)!);
        return new("Question", Place.At(752, 0, width, height))
        {
            Panels.Sheet(Panels.largeRadius), new UIVisibilityScaleFade(), new CanvasGroup(),
            new SceneObject("Title", Place.AcrossTop(inset, 52, 80)) { title },
            new SceneObject("Text", Place.AcrossTop(inset, 146, 110)) { text, new LocalizeBestFitter { bestFitLanguages = wordy } },
            stay, go,
        };
    }

    public override void OpenMenu()
    {
        var island = IslandName;
        leaveWords.words = new Words("PAUSE/LEAVE").With("NAME", island);
        Open(null);
        question.Get<IUIVisibility>()!.SetVisible(false, instant: true);
        base.OpenMenu();
    }

    static string IslandName =>
        LocalizationHelpers.Translate(CampaignManager.Instance.GetCampaign()?.activeLevel?.levelState.nameTerm ?? "");

    /// <summary>Closes the menu and all that it has opened: a player who goes on wants to play.</summary>
    public override void CloseMenu()
    {
        base.CloseMenu();
        Get<IUIVisibility>()!.SetVisible(false, instant: true);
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
        if (question.Get<IUIVisibility>()!.visible) CloseQuestion();
        else ContainueGame();
        return true;
    }

    void AskToRestart() => Ask(0, "PAUSE/RESTART_TITLE", "PAUSE/RESTART_TEXT", "UI/COMMON/CANCEL", "PAUSE/RESTART", Restart);

    void AskToLeave() =>
        Ask(2, new Words("PAUSE/LEAVE_TITLE").With("NAME", IslandName), "PAUSE/LEAVE_TEXT", "PAUSE/STAY", "PAUSE/GO", QuitGame);

    void Ask(int opener, Words title, Words text, Words stay, Words go, Action ifSure)
    {
        var isOpen = openers[opener].selected;
        CloseBeside();
        if (isOpen) return;
        (this.title.words, this.text.words, stayWords.words, goWords.words, this.ifSure) = (title, text, stay, go, ifSure);
        PutBeside(question, openers[opener]);
        question.Get<IUIVisibility>()!.SetVisible(true, instant: false);
        resume.leads = false;    // only one button has the lamp's colour, and that is the safe answer
        Open(openers[opener]);
    }

    void ToggleSettings()
    {
        var isOpen = openers[1].selected;
        CloseBeside();
        if (isOpen) return;
        Open(openers[1]);
        SettingsMenu.instance.closed += OnSettingsClosed;
        SettingsMenu.instance.OpenMenu();
    }

    void OnSettingsClosed()
    {
        SettingsMenu.instance.closed -= OnSettingsClosed;
        Open(null);
    }

    void CloseBeside()
    {
        if (SettingsMenu.instance.isOpen) SettingsMenu.instance.CloseMenu();
        CloseQuestion();
    }

    void CloseQuestion()
    {
        question.Get<IUIVisibility>()!.SetVisible(false, instant: false);
        Open(null);
    }

    /// <summary>Draws a line from a button to what it has opened.</summary>
    void Open(UIClickable? opener)
    {
        foreach (var button in openers) button.selected = button == opener;
        tie.Active = opener is not null;
        if (opener is null) resume.leads = true;
        else PutBeside(tie, opener);
    }

    static void PutBeside(SceneObject thing, UIClickable opener)
    {
        var place = (RectTransform)thing.Transform;
        place.AnchoredPosition = place.AnchoredPosition with { Y = ((RectTransform)opener.Transform).AnchoredPosition.Y };
    }
}
