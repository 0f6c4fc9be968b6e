namespace Varnhold.Skerrywar.UI;

/// <summary>
/// What the gamepad's buttons do in a battle, written around a picture of it. Some pads have the left stick above the cross, others below.
/// </summary>
public sealed class ControlsGamepadMenu : Component
{
    const float height = 440, line = 4, letters = 34;

    /// <summary>Where the picture stands, and how large a unit of its drawing is.</summary>
    static readonly Vector2 corner = new(174, 96);

    const float scale = 1;

    static readonly string[] layouts = ["CONTROLS/GAMEPAD/LAYOUT/DEFAULT", "CONTROLS/GAMEPAD/LAYOUT/QUICK_SELECT"];

    /// <summary>Words that hold for one layout only.</summary>
    readonly List<SceneObject> classicOnlyObjects = [], quickSelectOnlyObjects = [];

    SceneObject highStick = null!, lowStick = null!;

    public static void Fill(GeneratedMenu menu, Transform page)
    {
        menu.AddMultiSelectWidget("CONTROLS/GAMEPAD/NAME", layouts, optionsAreTerms: true, static () => (int)Profile.settings.gamepadLayout,
            static index => SettingsMenu.Apply(s => s.gamepadLayout = (UserSettings.GamepadLayout)index), page)
            .ConfirmSound = UiSounds.toggle;
        var shown = new ControlsGamepadMenu();
        (shown.highStick, shown.lowStick) = (shown.Picture(isLow: false), shown.Picture(isLow: true));
        page.Object.Add(new SceneObject("Gamepad", new RectTransform { SizeDelta = new(Widgets.row.X, height) })
        {
            shown, shown.highStick, shown.lowStick,
        });
        menu.AddBoolWidget("CONTROLS/GAMEPAD/INVERT_X", static () => Profile.settings.invertGamePadCameraX,
            static on => SettingsMenu.Apply(s => s.invertGamePadCameraX = on), page);
        menu.AddBoolWidget("CONTROLS/GAMEPAD/INVERT_Y", static () => Profile.settings.invertGamePadCameraY,
            static on => SettingsMenu.Apply(s => s.invertGamePadCameraY = on), page);
    }

    /// <param name="isLow">Whether the left stick is below the cross.</param>
    SceneObject Picture(bool isLow)
    {
        var picture = new SceneObject("Picture", Place.All())
        {
            new ReadingDirection { keepsSide = true },    // a gamepad has its left stick on the left in all languages
            Marks.Icon(Place.At(corner.X, corner.Y, 400 * scale, 280 * scale), isLow ? "gamepad-low-sticks" : "gamepad"),
        };
        var (crossTop, crossPoint, stickTop, stickPoint) = isLow
            ? (192, new Vector2(92, 112), 268, new Vector2(148, 162)) : (268, new Vector2(140, 165), 192, new Vector2(92, 108));
        // Left and right of it, from the top down: the words, and the point of the drawing that they are about
        Left(40, "CONTROLS/GAMEPAD/FARTHER", new(104, 20));
        classicOnlyObjects.AddRange(Left(116, "CONTROLS/GAMEPAD/SQUADS", new(76, 48)));
        quickSelectOnlyObjects.AddRange(Left(116, "CONTROLS/KEYBOARD/SKILLS", new(76, 48)));
        Left(stickTop, "CONTROLS/GAMEPAD/POINT", stickPoint);
        classicOnlyObjects.AddRange(Left(crossTop, "CONTROLS/KEYBOARD/SKILLS", crossPoint));
        quickSelectOnlyObjects.AddRange(Left(crossTop, "CONTROLS/GAMEPAD/SQUADS", crossPoint));
        Right(40, "CONTROLS/GAMEPAD/NEARER", new(296, 20));
        classicOnlyObjects.AddRange(Right(116, "CONTROLS/GAMEPAD/SQUADS", new(324, 48)));
        quickSelectOnlyObjects.AddRange(Right(116, "CONTROLS/KEYBOARD/SKILLS", new(324, 48)));
        Right(192, "CONTROLS/GAMEPAD/DESELECT", new(346, 112));
        Right(268, "CONTROLS/GAMEPAD/SEND", new(318, 142));
        Add(Place.At(174, 24, 400, 48), TextAlignment.MiddleCentre, "CONTROLS/KEYBOARD/PAUSE", new(374, 72), new(224, 98));
        Add(Place.At(74, 384, 600, 48), TextAlignment.MiddleCentre, "CONTROLS/GAMEPAD/TURN", new(426, 382), new(252, 166));
        return picture;

        SceneObject[] Left(float top, Words words, Vector2 point) =>
            Add(Place.At(0, top, 156, 48), TextAlignment.MiddleLeft, words, new(160, top + 24), point);

        SceneObject[] Right(float top, Words words, Vector2 point) =>
            Add(Place.At(592, top, 156, 48), TextAlignment.MiddleRight, words, new(588, top + 24), point);

        SceneObject[] Add(RectTransform place, TextAlignment alignment, Words words, Vector2 from, Vector2 point)
        {
            SceneObject[] parts =
            [
                new("Words", place) { Lettering.Plain(words, letters, alignment: alignment) }, Line(from, corner + point * scale),
            ];
            foreach (var part in parts) picture.Add(part);
            return parts;
        }
    }

    /// <summary>A line between two points, measured from the upper left.</summary>
    static SceneObject Line(Vector2 from, Vector2 to)
    {
        var (middle, way) = ((from + to) / 2, to - from);
        var place = Place.At(middle.X - way.Length() / 2, middle.Y - line / 2, way.Length(), line);
        place.LocalEuler = new(0, 0, -MathF.Atan2(way.Y, way.X) * 180 / MathF.PI);
        return new("Line", place) { new RoundedBox { Colour = Palette.softInk, Radius = RoundedBox.Round, CatchesPointer = false } };
    }

    protected override void OnEnable()
    {
        UserSettings.onUpdated += ShowLayout;
        ShowLayout(Profile.settings);
    }

    protected override void OnDisable() => UserSettings.onUpdated -= ShowLayout;

    /// <summary>Shows the pad that was used last.</summary>
    protected override void OnUpdate()
    {
        var pad = InputHelpers.GetLastActiveController() as Gamepad ?? Controllers.Gamepads.FirstOrDefault();
        var manager = UIManager.Instance;
        lowStick.Active = pad is not null && manager.SelectIconSet(pad.HardwareId) == manager.playstationPadIcons;
        highStick.Active = !lowStick.Active;
    }

    void ShowLayout(UserSettings settings)
    {
        var isClassic = settings.gamepadLayout == UserSettings.GamepadLayout.Classic;
        foreach (var part in classicOnlyObjects) part.Active = isClassic;
        foreach (var part in quickSelectOnlyObjects) part.Active = !isClassic;
    }
}
