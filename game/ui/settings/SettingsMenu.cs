namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The settings: how the game sounds, looks and speaks, what keys do, and whose account it is, on one panel with a page for each. It opens
/// beside the menu that it was opened from.
/// </summary>
public sealed class SettingsMenu : GeneratedMenu
{
    const float width = 1288, height = 880, tabWidth = 376, tabHeight = 76;

    /// <summary>Seconds for which a setting has to rest before it is stored, as sliders change theirs in each frame.</summary>
    const float rest = 0.5f;

    static double changedAt;

    readonly record struct Page(UIClickable tab, SceneObject content, Func<bool> isThere);

    readonly List<Page> pages = [];
    readonly SceneObject tabs = new("Tabs", Place.At(36, 170, tabWidth, height - 200)) { new ColumnLayout() };
    SceneObject panel = null!;
    UIClickable toTitle = null!;

    /// <summary>Heard when the player wants to see the title again.</summary>
    public event Action? titleWanted;

    public static SceneObject Build()
    {
        var menu = new SettingsMenu { _wantsBackButton = false, _enableBumperNavigation = true };
        menu.panel = new("Panel", Place.At(752, 136, width, height))
        {
            Panels.Sheet(Panels.largeRadius),
            new SceneObject("Title", Place.At(Panels.largeInset, 48, tabWidth - 36, 100))
            {
                Lettering.Name("SETTINGS/TITLE", Lettering.islandName, alignment: TextAlignment.MiddleLeft),
            },
            menu.tabs,
            Panels.Divider(Place.At(436, 60, 2.5f, height - 120)),
            new TallPlace(Place.AtBottom((TallPlace.width - width) / 2, 48, width, height)),
        };
        var sameButton = new UIActionListener { action = UIAction.Tertiary };    // which opens them at the title and on the chart
        sameButton.fired += () => menu.OnBack();
        menu.panel.Add(sameButton);
        var screen = Screens.Open("Settings", Place.Band(), menu, menu.panel);
        screen.Add(new TallPlace(Place.All()));
        return screen;
    }

    protected override void BuildWidgets()
    {
        base.BuildWidgets();
        SoundPage.Fill(this, AddPage("Sound", "SETTINGS/SOUND"));
        PicturePage.Fill(this, AddPage("Picture", "SETTINGS/PICTURE"));
        if (!PlatformInfo.IsPlatform(EPlatform.Touchscreen | EPlatform.Console))
            ControlsKeyboardMenu.Fill(this, AddPage("Keys", "CONTROLS/KEYBOARD/TITLE"));
        ControlsGamepadMenu.Fill(this, AddPage("Gamepad", "CONTROLS/GAMEPAD/NAME", static () => Controllers.Gamepads.Count > 0));
        LanguageUI.Fill(AddPage("Language", "SETTINGS/LANGUAGE"));
        PlayerSettingsUI.Fill(this, AddPage("Account", "SETTINGS/ACCOUNT/TITLE",
            static () => DataManager.Player is not null && !IsOverBattle));
        AddTab("Credits", "RESULT/CREDITS", static () => CreditsUI.instance.OpenMenu());
        toTitle = AddTab("To the title", "CHART/TO_TITLE", () =>
        {
            CloseMenu();
            titleWanted?.Invoke();
        });
        AddTab("Quit", "SETTINGS/QUIT", Quit).Object.Add(new PlatformDependent { targetPlatform = EPlatform.PC });
        Show(pages[0]);
    }

    static bool IsOverBattle => PauseUIManager.hasInstance && PauseUIManager.instance.isOpen;

    /// <summary>Adds a page, which scrolls if it has more rows than there is room.</summary>
    /// <param name="isThere">Whether the page is of any use now. Asked whenever the settings open.</param>
    /// <returns>What the rows hang on.</returns>
    RectTransform AddPage(string name, Words words, Func<bool>? isThere = null)
    {
        var list = Panels.ScrollList(Place.At(440, 48, 820, height - 96));
        var rows = list.Child("Rows")!;
        rows.Get<ColumnLayout>()!.Padding = new(36, 12, 36, 12);
        var content = new SceneObject(name, Place.All()) { list };
        panel.Add(content);
        var index = pages.Count;
        pages.Add(new(AddTab(name, words, () => Show(pages[index])), content, isThere ?? (static () => true)));
        return (RectTransform)rows.Transform;
    }

    UIClickable AddTab(string name, Words words, Action press) =>
        tabs.Add(Controls.Line(name, new(tabWidth, tabHeight), words, press)).Get<UIClickable>()!;

    /// <summary>Adds a button in the middle of a page.</summary>
    internal ButtonWidget AddButtonRow(Transform page, Words words, Func<bool> press)
    {
        var row = new SceneObject("Row", new RectTransform { SizeDelta = new(Widgets.row.X, 128) });
        page.Object.Add(row);
        return AddButton(words, press, row.Transform, Widgets.Button(440));
    }

    void Show(Page shown)
    {
        foreach (var page in pages) page.tab.selected = page.content.Active = page == shown;
    }

    public override void OpenMenu()
    {
        foreach (var page in pages) page.tab.Object.Active = page.isThere();
        toTitle.Object.Active = Stack.Instance.campaignState.IsActive;
        if (!pages.Exists(static page => page.tab.selected && page.isThere())) Show(pages[0]);
        base.OpenMenu();
    }

    public override void CloseMenu()
    {
        base.CloseMenu();
        Store();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Time.RealNow - changedAt > rest) Store();
    }

    /// <summary>Whoever leaves the game from here has not closed the menu.</summary>
    protected override void OnQuit() => Store();

    static void Store()
    {
        if (Profile.settings.dirty) Profile.SaveSettings();
    }

    /// <summary>Lets keys do nothing else while one is chosen.</summary>
    internal void Block(bool on) => inputBlocked = on;

    /// <summary>From the ends of a page, keys lead back to the list of pages.</summary>
    protected override bool OnNavigationEdge(IUINavigable from, Vector2 direction)
    {
        var tab = pages.Find(static page => page.tab.selected).tab;
        if (from.transform.Object.IsDescendantOf(tabs)) return false;
        SetFocus(tab.navigable);
        return true;
    }

    static void Quit()
    {
        if (IsOverBattle)
            ModalOverlay.Get().Confirm("SETTINGS/QUIT", "PAUSE/LEAVE_TEXT", static () => GameLoop.QuitAsked = true).FocusOnCancel();
        else GameLoop.QuitAsked = true;
    }

    /// <summary>Changes a setting at once. It is stored a moment later.</summary>
    internal static bool Apply(Action<UserSettings> change)
    {
        change(Profile.settings);
        Profile.settings.Apply(markDirty: true);
        changedAt = Time.RealNow;
        return true;
    }
}
