namespace Varnhold.Skerrywar.UI;

/// <summary>The title: the game's name over the sea, and the way into the game.</summary>
public sealed class TitleMenu : UIScreen
{
    const float disc = 88, gap = 24, edge = 48, top = 32;

    /// <summary>Distance from the top of the name's rectangle down to the water line.</summary>
    const float waterLine = 238;

    /// <summary>On tall screens the name stands over the skerry instead of beside it.</summary>
    const float nameWidth = 1100, aboveSkerry = -330;

    static readonly ShaderId lampsId = "_Lamps";

    UIClickable start = null!, settings = null!, chooser = null!;
    PopupWidget language = null!;
    PopupWidget_Popup languages = null!;
    UIVisibilityScaleFade middle = null!;
    LegalNotice terms = null!;
    Label gameName = null!;
    readonly Label kana = Lettering.Plain(Words.Plain("スケリーウォー"), 44);

    /// <summary>Takes a press beside the open settings, which closes them.</summary>
    SceneObject besideSettings = null!;

    /// <summary>Whether the player wants to sail.</summary>
    public bool hasStarted { get; private set; }

    /// <summary>Whether the player is still at the title, which he is until the last of it has gone.</summary>
    public bool isInFront => !hasStarted || Object.Active;

    public static SceneObject Build()
    {
        var menu = new TitleMenu { _wantsBackButton = false, _androidBackButton = false, _autoCloseChildren = true };
        var name = Lettering.Name(Words.Plain("Skerrywar"), 200, alignment: TextAlignment.LowerLeft);
        name.BestFit = false;
        menu.gameName = name;
        var title = new SceneObject("Name", Place.At(92, 428 - waterLine, nameWidth, 300))
        {
            name, new NameInWater(), new TallPlace(Place.At((TallPlace.width - nameWidth) / 2, aboveSkerry, nameWidth, 300)),
        };
        var start = Controls.Button("Start", Place.At(104, 592, 400, 128), "TITLE/START", menu.Sail,
            leads: true, size: Lettering.mainButton);
        start.Add(new TallPlace(Place.At((TallPlace.width - 400) / 2, 960, 400, 128)));
        start.Add(new SimpleBouncer { period = 4, magnitude = 0.04f });
        menu.start = start.Get<UIClickable>()!;
        var settings = Controls.Disc("Settings", Place.AtRight(edge, top, disc, disc), "gear",
                () => SettingsMenu.instance.Toggle(menu.MakeRoom))
            .WithPadButton(UIAction.Tertiary);
        (menu.settings, menu.middle) = (settings.Get<UIClickable>()!, new() { hiddenScale = 1 });
        Screens.Rise(menu, title, 24, seconds: 0.6f);
        Screens.OneByOne(menu, -Vector2.UnitX, start);
        var language = Controls.Disc("Language", Place.AtRight(edge + disc + gap, top, disc, disc), "globe",
            menu.ChooseLanguage);
        language.Add(menu.language = new());
        menu.chooser = language.Get<UIClickable>()!;
        var quit = Controls.Disc("Quit", Place.AtRight(edge + 2 * (disc + gap), top, disc, disc), "cross",
            static () => GameLoop.QuitAsked = true);
        var list = PopupWidget_Popup.Build("Languages", ListPlace(), aside: -62);
        menu.languages = list.Get<PopupWidget_Popup>()!;
        menu.languages.title.words = "SETTINGS/LANGUAGE";
        var status = LaunchStatus.Build(Place.At(104, 780, 900, 104), menu.start, () =>
        {
            if (menu.focus is not null) menu.SetFocus(menu.start.navigable);
        });
        status.Add(new TallPlace(Place.At((TallPlace.width - 900) / 2, 1130, 900, 104)));
        var terms = LegalNotice.Build(Place.At(108, 900, 620, 100));
        terms.Add(new TallPlace(Place.At((TallPlace.width - 620) / 2, 1240, 620, 100)));
        menu.terms = terms.Get<LegalNotice>()!;
        var discs = Screens.OneByOne(menu, Vector2.UnitY, quit, language, settings);
        menu.besideSettings = Screens.Beside(static () => SettingsMenu.instance.CloseMenu());
        menu.besideSettings.Active = false;
        var screen = Screens.Open("Screen", Place.All(), menu, menu.besideSettings,
            new("Middle", Place.Band()) { menu.middle, new CanvasGroup(), title, menu.Reading(), start, status, terms },
            discs[0], discs[1], discs[2]);
        screen.Get<UIVisibilityScaleFade>()!.anim = new(0, 4);    // the title goes slowly, while the fog closes
        return new("Title", Place.All()) { screen, list };
    }

    /// <summary>The place for the settings: below the discs, down to the edge of the screen.</summary>
    static RectTransform ListPlace()
    {
        const float width = 420, below = top + disc + 2 * gap;
        return new()
        {
            AnchorMin = new(1, 0), AnchorMax = new(1, 1), Pivot = new(1, 1),
            AnchoredPosition = new(-edge, -below), SizeDelta = new(width, -below - edge),
        };
    }

    /// <summary>How the name is spoken, for players who read other letters.</summary>
    SceneObject Reading()
    {
        var written = new SceneObject("Kana", Place.All()) { kana };
        return new("Reading", Place.At(100, 206, 1000, 60))
        {
            new LocalizeGameObject { overrides = [new(written, UserSettings.Language.Japanese)] }, written,
            new TallPlace(Place.At((TallPlace.width - nameWidth) / 2 + 8, aboveSkerry + 16, 1000, 60)),
        };
    }

    public override void OnGameAwake()
    {
        base.OnGameAwake();
        language.SetOptions(LanguageChoice.Names, localized: false);
        language.Init("SETTINGS/LANGUAGE", LanguageChoice.Get, LanguageChoice.Set);
        language.AttachPopup(languages);
        languages.closed += () => chooser.selected = false;
    }

    public override void OpenMenu()
    {
        hasStarted = false;
        middle.SetVisible(true, instant: true);
        terms.Refresh();
        gameName.Colour = kana.Colour = Shader.Globals.GetFloat(lampsId) < 1 ? Palette.ink : Palette.paper;    // ink is lost in the night
        base.OpenMenu();
    }

    public void Sail()
    {
        hasStarted = true;
        terms.Agree();
        CloseMenu();
    }

    void ChooseLanguage()
    {
        if (SettingsMenu.instance.isOpen) SettingsMenu.instance.CloseMenu();
        languages.OpenMenu();
        chooser.selected = true;
    }

    /// <summary>Hides the name while the settings are open, since there is no room for both.</summary>
    void MakeRoom(bool on)
    {
        settings.selected = besideSettings.Active = on;
        middle.visible = !on;
    }
}
