using Varnhold.Skerrywar.UI;
using Varnhold.Skerrywar.UI.GridScrolling;
using Role = Varnhold.Skerrywar.UI.GraphicColorParent.Role;

namespace Varnhold.Skerrywar;

/// <summary>The kit: pieces that no screen uses yet, for whoever builds the next one. <c>./play screen kit</c> opens it.</summary>
public sealed class KitScreen : GeneratedMenu
{
    const float step = 430, side = 360;

    bool isOn, isTicked;

    /// <summary>Adds the screen beside the others, which have it only when somebody asks for it.</summary>
    public static KitScreen Open()
    {
        var menu = new KitScreen();
        var rows = new SceneObject("Rows", Place.At(0, 440, Widgets.row.X, 380)) { new ColumnLayout { Spacing = 6 } };
        menu.widgetParent = (RectTransform)rows.Transform;
        SettingsMenu.instance.Object.Parent!.Add(Screens.Full("Kit", menu, Words.Plain("Kit"),
            Piece(0, "Corners", new CornerImage { sprite = Corner(), innerSize = 60, outerSize = 10, Colour = Palette.ink }),
            Piece(1, "Corners without a picture", new CornerImage
            {
                innerSize = 40, centerColor = Palette.paper, sideColor = Palette.shadedPaper, cornerColor = Palette.lamp,
            }),
            Piece(2, "Pattern", new DecorImage { texture = Waves(), tiling = 0.5f, Colour = Palette.ink.WithAlpha(0.5f) }),
            Piece(3, "Colours by role", new EmptyGraphic(), Roles()), Trial(), rows, Grid()));
        menu.OnGameAwake();
        menu.OpenMenu();
        return menu;
    }

    static SceneObject Piece(int place, string name, Graphic graphic, params ReadOnlySpan<SceneObject> parts)
    {
        var piece = new SceneObject(name, Place.At(20 + place * step, 20, side, 240)) { graphic };
        piece.Add(new SceneObject("Name", Place.AtBottom(0, -70, side, 50))
        {
            Lettering.Plain(Words.Plain(name), Lettering.note, Palette.softInk, TextAlignment.MiddleCentre),
        });
        foreach (var part in parts) piece.Add(part);
        return piece;
    }

    /// <summary>A quarter of a ring with a knob, whose corner is at the upper right.</summary>
    static Sprite Corner()
    {
        const int size = 64;
        var texture = new Texture(size, size) { Name = "Corner" };
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++)
            {
                var (line, knob) = (new Vector2(x, y).Length(), Vector2.Distance(new(x, y), new(50, 50)));
                texture[x, y] = Colour.White.WithAlpha(Math.Clamp(Math.Max(5 - Math.Abs(line - 50), 9 - knob), 0, 1));
            }
        return new(texture);
    }

    static Texture Waves()
    {
        const int size = 32;
        var texture = new Texture(size, size) { Name = "Waves", Wrap = TextureWrap.Repeat };
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++)
            {
                var crest = size / 2 + 6 * MathF.Sin(x * MathF.Tau / size);
                texture[x, y] = Colour.White.WithAlpha(Math.Clamp(3 - Math.Abs(y - crest), 0.35f, 1));
            }
        return texture;
    }

    static SceneObject Roles()
    {
        var roles = new SceneObject("Roles", Place.All())
        {
            new GraphicColorParent { color = Palette.lamp }, new ColumnLayout { Spacing = 4, StretchesWidth = true },
        };
        for (var role = Role.Button; role < Role.None; role++)
            roles.Add(new SceneObject(role.ToString(), new RectTransform { SizeDelta = new(side, 44) })
            {
                new RawImage(), new GraphicColorChild { type = role },
            });
        return roles;
    }

    /// <summary>A button that has to be pressed twice, in the plainest look that there is.</summary>
    static SceneObject Trial()
    {
        var asked = new SceneObject("Asked", Place.All(-10)) { Panels.Badge(rim: 6, Palette.lamp) };
        return new("Twice", Place.At(20 + 4 * step, 80, 240, 100))
        {
            asked, new RawImage(), new UIPointerReceiver(), new UINavigable(), new UIClickable(), new UITestVisuals(),
            new ConfirmButtonEvent { askMarker = asked },
            new SceneObject("Words", Place.All()) { Lettering.Name(Words.Plain("Twice")) },
        };
    }

    /// <summary>A grid that stands in one row or in three.</summary>
    static SceneObject Grid()
    {
        const float cell = 150;
        var grid = new ScrollGrid();
        var middle = new RectTransform { SizeDelta = new(cell) };
        ScrollGridField row = new() { left = true, right = true }, all = new() { left = true, right = true, up = true, down = true };
        grid.gridSetup = new() { center = middle, fields = [row] };
        (grid.itemContainer, grid.trashcan) = (new("Items", Place.All()), new("Bin", new RectTransform()));
        grid.itemContainer.Add(new SceneObject("Item", new RectTransform { SizeDelta = new(cell - 20) })
        {
            new ScrollGridItem(), new CanvasGroup(), new RoundedBox { Radius = 22 },
        });
        var switcher = new ScrollGridSwitcher { grid = grid, def0 = grid.gridSetup, def1 = new() { center = middle, fields = [all] } };
        return new("Grid", Place.At(820, 400, 1100, 460))
        {
            new ScrollGridPopulator(), switcher, grid, new SceneObject("Cell", middle) { row, all }, grid.itemContainer, grid.trashcan,
            Controls.Button("Switch", Place.AtRight(-130, 0, 220, 88), Words.Plain("Switch"), switcher.Toggle),
        };
    }

    protected override void BuildWidgets()
    {
        base.BuildWidgets();
        AddOnOffWidget("SETTINGS/VSYNC", () => isOn, on => Set(ref isOn, on));
        AddNoYesWidget("SETTINGS/BLOOD", () => isOn, on => Set(ref isOn, on));
        boolWidgetPrefab = Tick();
        AddBoolWidget("SETTINGS/SHAKE", () => isTicked, on => Set(ref isTicked, on));
    }

    static bool Set(ref bool field, bool value)
    {
        field = value;
        return true;
    }

    /// <summary>The row with a switch, with a tick in the switch's place.</summary>
    static BoolWidget Tick()
    {
        var widget = Widgets.Switch();
        widget.Get<BoolWidget_ToggleButtonDecorator>()!.Destroy();
        widget.Object.Child("Switch")!.Destroy();
        var tick = Marks.Mark(RectTransform.At(new(1, 0.5f), new(60), new(-30, 0)), "check");
        widget.Object.Add(tick);
        widget.Object.Add(new BoolWidget_CheckboxDecorator { widget = widget, checkmark = tick });
        return widget;
    }
}
