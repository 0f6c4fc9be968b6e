namespace Varnhold.Skerrywar.UI;

/// <summary>How the game sounds, looks and speaks, and what the keys do. The menu opens beside the one that it was opened from.</summary>
public sealed class SettingsMenu : GeneratedMenu
{
    /// <summary>Width of the menu without the page of keys, and with it.</summary>
    const float narrow = 660, wide = 1288;

    const float inset = Panels.largeInset, rowStep = 140, keyStep = 76;

    static readonly (Words words, string[] actions)[] keys =
    [
        ("CONTROLS/KEYBOARD/SQUADS", ["SelectSquad1", "SelectSquad4"]),
        ("UI/Guide/Move", []),
        ("CONTROLS/KEYBOARD/SEND", ["UIHorizontal", "UIVertical", "UISubmit"]),
        ("CONTROLS/KEYBOARD/SKILLS", ["ActiveAbility1", "ActiveAbility2", "ActiveAbility3"]),
        ("CONTROLS/KEYBOARD/DESELECT", ["GameplayDeselect"]),
        ("CONTROLS/KEYBOARD/TURN", ["CameraYaw"]),
        ("CONTROLS/KEYBOARD/ZOOM", ["CameraZoomDigital"]),
        ("CONTROLS/KEYBOARD/SLOW_TIME", ["ManualSlomo"]),
        ("CONTROLS/KEYBOARD/PAUSE", ["Pause"]),
    ];

    public static SceneObject Build()
    {
        var hasKeys = !PlatformInfo.IsPlatform(EPlatform.Touchscreen | EPlatform.Console);
        var menu = new SettingsMenu { _wantsBackButton = false, widgetParent = Place.At(inset, 198, Widgets.row.X, 4 * rowStep) };
        var panel = new SceneObject("Panel", Place.At(752, 90, hasKeys ? wide : narrow, 900))
        {
            Panels.Sheet(Panels.largeRadius),
            new SceneObject("Title", Place.At(inset, 48, 540, 110))
            {
                Lettering.Name("SETTINGS/TITLE", Lettering.panelTitle, alignment: TextAlignment.MiddleLeft),
            },
            new SceneObject("Rows", menu.widgetParent) { new ColumnLayout { Spacing = rowStep - Widgets.row.Y } },
        };
        if (hasKeys)
        {
            panel.Add(Panels.Divider(Place.At(641, 72, 2.5f, 756)));
            panel.Add(Keys());
        }
        return Screens.Open("Settings", Place.Band(), menu, panel);
    }

    static SceneObject Keys()
    {
        const float width = 540;
        var list = new SceneObject("Keys", Place.At(688, 50, width, 790))
        {
            new SceneObject("Title", Place.At(0, 30, width, 64))
            {
                Lettering.Name("CONTROLS/KEYBOARD/TITLE", 50, alignment: TextAlignment.MiddleLeft),
            },
        };
        for (var i = 0; i < keys.Length; i++)
            list.Add(new SceneObject("Key", Place.At(0, 108 + keyStep * i, width, 80))
            {
                new SceneObject("Words", RectTransform.At(new(0, 0.5f), new(340, 80))) { Lettering.Plain(keys[i].words) },
                new SceneObject("Caps", RectTransform.At(new(1, 0.5f), new(300, 68)))
                {
                    new KeyCaps { actions = keys[i].actions }, new RowLayout { Spacing = 12, Alignment = new(1, 0.5f) },
                },
            });
        return list;
    }

    public override void CloseMenu()
    {
        base.CloseMenu();
        if (Profile.settings.dirty) Profile.SaveSettings();
    }

    protected override void BuildWidgets()
    {
        base.BuildWidgets();
        AddIntWidget("SETTINGS/MUSIC", () => Profile.settings.musicVolume, value => Apply(s => s.musicVolume = value));
        AddIntWidget("SETTINGS/SOUND", () => Profile.settings.sfxVolume, value => Apply(s => s.sfxVolume = value));
        Stain(AddBoolWidget("SETTINGS/BLOOD", () => Profile.settings.showBlood, value => Apply(s => s.showBlood = value)));
        AddMultiSelectWidget("SETTINGS/LANGUAGE", LanguageChoice.Names, optionsAreTerms: false, LanguageChoice.Get, LanguageChoice.Set)
            .WithWrap(true);
    }

    /// <summary>Puts a blood stain beside the switch, as long as the player wants to see blood.</summary>
    static void Stain(BoolWidget blood)
    {
        var stain = Marks.Mark(RectTransform.At(new(1, 0.5f), new(72), new(-150, 0)), "splash", Palette.ember);
        stain.Add(new BloodSettingObject());
        blood.Object.Add(stain);
        stain.SiblingIndex = 0;
    }

    static bool Apply(Action<UserSettings> change)
    {
        change(Profile.settings);
        Profile.settings.Apply(markDirty: true);
        return true;
    }
}
