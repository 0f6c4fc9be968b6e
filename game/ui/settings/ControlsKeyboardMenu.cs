namespace Varnhold.Skerrywar.UI;

/// <summary>What the keys do in a battle. Each can be changed.</summary>
public sealed class ControlsKeyboardMenu : Component
{
    const float rowHeight = 76;

    static readonly (Words words, (string action, Pole pole)[] keys)[] rows =
    [
        ("CONTROLS/KEYBOARD/TURN", [("CameraYaw", Pole.Positive), ("CameraYaw", Pole.Negative)]),
        ("CONTROLS/KEYBOARD/TILT", [("CameraPanVertical", Pole.Positive), ("CameraPanVertical", Pole.Negative)]),
        ("CONTROLS/KEYBOARD/ZOOM", [("CameraZoomDigital", Pole.Positive), ("CameraZoomDigital", Pole.Negative)]),
        ("CONTROLS/KEYBOARD/SLOW_TIME", [("ManualSlomo", Pole.Positive)]),
        ("CONTROLS/KEYBOARD/PAUSE", [("Pause", Pole.Positive)]),
        ("CONTROLS/KEYBOARD/SQUADS", Numbered("SelectSquad", 4)),
        ("CONTROLS/KEYBOARD/NEIGHBOURS", [("SelectPreviousSquad", Pole.Positive), ("SelectNextSquad", Pole.Positive)]),
        ("CONTROLS/KEYBOARD/DESELECT", [("GameplayDeselect", Pole.Positive)]),
        ("CONTROLS/KEYBOARD/SKILLS", Numbered("ActiveAbility", 6)),
    ];

    static readonly string[] pointers = ["SETTINGS/CURSOR/TWO_BUTTON", "SETTINGS/CURSOR/ONE_BUTTON", "SETTINGS/CURSOR/TOUCH"];

    static readonly AudioEventReference resetSound = "UI/Menu/ResetSettings";

    readonly List<ControlRemapWidget> caps = [];

    static (string, Pole)[] Numbered(string action, int count) =>
        [.. Enumerable.Range(1, count).Select(i => (action + i, Pole.Positive))];

    public static void Fill(SettingsMenu menu, Transform page)
    {
        var keys = page.Object.Add(new ControlsKeyboardMenu());
        foreach (var (words, actions) in rows)
            page.Object.Add(Row(words, [.. actions.Select(key => keys.AddCap(menu, key.action, key.pole))]));
        page.Object.Add(Row("CONTROLS/KEYBOARD/SEND_SQUAD", Fixed()));
        page.Object.Add(Row("CONTROLS/KEYBOARD/SEND", Fixed("UIHorizontal", "UIVertical", "UISubmit")));
        menu.AddMultiSelectWidget("SETTINGS/CURSOR", pointers, optionsAreTerms: true, static () => (int)Profile.settings.cursorBehaviour,
            static index => SettingsMenu.Apply(s => s.cursorBehaviour = (UserSettings.CursorBehaviour)index), page);
        menu.AddBoolWidget("CONTROLS/KEYBOARD/CAM_ROTATE_SNAP", static () => !Profile.settings.suppressCameraRotateSnap,
            static on => SettingsMenu.Apply(s => s.suppressCameraRotateSnap = !on), page);
        menu.AddBoolWidget("CONTROLS/KEYBOARD/ZOOM_SNAP", static () => !Profile.settings.suppressCameraZoomSnap,
            static on => SettingsMenu.Apply(s => s.suppressCameraZoomSnap = !on), page);
        menu.AddButtonRow(page, "SETTINGS/RESTORE_DEFAULTS", keys.AskToRestore);
    }

    static SceneObject Row(Words words, params SceneObject[] caps)
    {
        var line = new SceneObject("Keys", Place.All()) { new RowLayout { Spacing = 12, Alignment = new(1, 0.5f) } };
        foreach (var cap in caps) line.Add(cap);
        return new("Row", new RectTransform { SizeDelta = new(Widgets.row.X, rowHeight) })
        {
            new SceneObject("Words", Place.At(0, 0, 300, rowHeight)) { Lettering.Plain(words) }, line,
        };
    }

    static SceneObject Fixed(params string[] actions) => new("Caps", new RectTransform())
    {
        new KeyCaps { actions = actions }, new RowLayout { Spacing = 12, Alignment = new(1, 0.5f) },
    };

    SceneObject AddCap(SettingsMenu menu, string action, Pole pole)
    {
        var cap = ControlRemapWidget.Build(action, pole);
        cap.listeningChanged += menu.Block;
        cap.bindingAssigned += Refresh;
        cap.conflicted += static other =>
            TipsManagerUIMenu.Instance.ShowTip(new Words("CONTROLS/KEYBOARD/TAKEN_BY").With("NAME", NameOf(other)));
        caps.Add(cap);
        return cap.Object;
    }

    /// <summary>What the player knows an action by.</summary>
    static Words NameOf(Binding binding) =>
        Array.Find(rows, row => row.keys.Any(key => key.action == binding.Action.Name)).words is { text: not null } words
            ? words : "CONTROLS/KEYBOARD/MENUS";

    void Refresh()
    {
        foreach (var cap in caps) cap.Refresh();
    }

    bool AskToRestore()
    {
        var dialog = ModalOverlay.Get().SetText("SETTINGS/RESTORE_WARNING/TITLE", "SETTINGS/RESTORE_WARNING/MESSAGE", withCancel: true);
        dialog.AddOk(() =>
        {
            KeyAssignmentHelpers.RestoreDefaultMaps(InputPlayer.Get(0));
            Profile.SaveControllerMaps(0);
            Refresh();
            return true;
        }).WithConfirmSound(resetSound);
        return true;
    }
}
