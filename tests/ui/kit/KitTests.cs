using System.Reflection;
using Qel.Input;
using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;
using Varnhold.Skerrywar.UI.GridScrolling;
using Role = Varnhold.Skerrywar.UI.GraphicColorParent.Role;

namespace Tests.UI;

/// <summary>Pieces of the kit that wait for a screen.</summary>
public sealed class KitTests : MenuTest
{
    static Mesh Draw<T>(T graphic, float width, float height) where T : Graphic
    {
        _ = new SceneObject("Piece", new RectTransform { SizeDelta = new(width, height), Pivot = Vector2.Zero }) { graphic };
        var mesh = new Mesh();
        typeof(T).GetMethod("Fill", BindingFlags.Instance | BindingFlags.NonPublic)!.Invoke(graphic, [mesh]);
        return mesh;
    }

    static (float x, float y, float u, float v) Corner(Mesh mesh, int number)
    {
        var vertex = mesh.Vertices[number];
        return (vertex.Position.X, vertex.Position.Y, MathF.Round(vertex.Uv0.X, 3), MathF.Round(vertex.Uv0.Y, 3));
    }

    [Fact]
    public void A_frame_of_corners_reaches_beyond_its_panel_and_is_cut_on_a_small_one()
    {
        var frame = new CornerImage { cornerColor = Colour.Black };
        var mesh = Draw(frame, 100, 40);
        Assert.Equal([(-10, -10, 1, 1), (10, -10, 0, 1), (10, 10, 0, 0)], new[] { 0, 1, 5 }.Select(i => Corner(mesh, i)));
        Assert.Equal((Colour32)Colour.Black, mesh.Vertices[15].Colour);
        Assert.Equal((16, 18 * 3), (mesh.VertexCount, mesh.IndexCount));

        (frame = new() { leftAndRight = false, topAndBottom = false, center = false }).innerSize = 10;
        mesh = Draw(frame, 100, 12);
        Assert.Equal((16, 8 * 3, 6f, 6f), (mesh.VertexCount, mesh.IndexCount, mesh.Vertices[5].Position.Y, mesh.Vertices[9].Position.Y));
    }

    [Theory]
    [InlineData(false, 1, 0.25f)]
    [InlineData(true, 0, 0.75f)]
    public void A_corner_shows_its_picture_from_the_outside_in(bool isFlipped, float outer, float inner)
    {
        var sprite = new Sprite(new Texture(40, 20));
        var mesh = Draw(new CornerImage { sprite = sprite, flipX = isFlipped }, 10, 100);    // half as wide as two corners
        Assert.Equal((outer, inner), (Corner(mesh, 0).u, Corner(mesh, 1).u));
        Assert.Equal((5, 5), (mesh.Vertices[5].Position.X, mesh.Vertices[5].Position.Y));    // as flat as the picture
    }

    /// <summary>Where the middle of the lower edge, of the left edge and of the whole ground lie on the pattern.</summary>
    [Theory]
    [InlineData(1, "0.5 0, 0 0.25, 0.5 0.25")]
    [InlineData(0, "0 0.5, 0.25 0, 0.25 0.5")]
    [InlineData(3, "0.5 0, 1 0.25, 0.5 0.25")]
    public void A_pattern_keeps_its_size_and_is_the_same_at_all_corners(int orientation, string expected)
    {
        var mesh = Draw(new DecorImage { texture = new(256, 256) { Wrap = TextureWrap.Repeat }, orientation = orientation }, 128, 64);
        Assert.Equal(expected, string.Join(", ", new[] { 1, 3, 4 }.Select(i => FormattableString.Invariant(
            $"{mesh.Vertices[i].Uv0.X} {mesh.Vertices[i].Uv0.Y}"))));
        Assert.Single(new[] { 0, 2, 6, 8 }.Select(i => mesh.Vertices[i].Uv0).Distinct());
        Assert.Equal(8 * 3, mesh.IndexCount);
    }

    [Fact]
    public void What_belongs_together_takes_its_colours_from_one()
    {
        var red = new GraphicColorParent { color = new(1, 0, 0, 1) };
        var tint = GraphicColorParent.ColourOf(Role.Background, red);
        Assert.True(tint.Near(new(0.56f, 0.06f, 0.06f, 1)), tint.ToString());
        Assert.True(GraphicColorParent.ColourOf(Role.Dim, null).Near(new(0.2f, 0.2f, 0.2f, 0.7f)));

        var child = new GraphicColorChild { type = Role.Button };
        canvas.Add(new SceneObject("Red", new RectTransform())
        {
            red, new SceneObject("Child", new RectTransform()) { new RawImage(), child },
        });
        var mesh = new Mesh();
        mesh.Add(new(default));
        ((IMeshEffect)child).Modify(mesh);
        Assert.Equal((Colour32)red.color, mesh.Vertices[0].Colour);
    }

    [Fact]
    public void A_button_that_asks_twice_does_nothing_until_it_is_pressed_again()
    {
        List<string> heard = [];
        var button = new ConfirmButtonEvent();
        button.onAsk += () => heard.Add("asks");
        button.onAskEnd += () => heard.Add("asks no more");
        button.onConfirm += () => heard.Add("does it");
        canvas.Add(new SceneObject("Button", new RectTransform()) { new UIPointerReceiver(), button });
        button.Press();
        Assert.Equal(["asks"], heard);
        ConfirmButton.SetCurrent(null);
        button.Press();
        button.Press();
        Assert.Equal(["asks", "asks no more", "asks", "does it", "asks no more"], heard);
    }

    [Fact]
    public void A_control_on_trial_takes_the_colour_of_its_state()
    {
        var (graphic, visuals) = (new RawImage(), new UITestVisuals());
        var control = Box("Control", 100, 100, 100, 100, graphic, new UIPointerReceiver(), new UIClickable(), visuals);
        canvas.Add(control);
        Frames();
        InputQueue.MoveMouse(MiddleOf(control));
        Frames(3);
        Assert.InRange(graphic.Colour.R, 0.901f, 0.999f);    // on its way
        Frames(30);
        Assert.Equal(visuals.hoverColor, graphic.Colour);
    }

    [Fact]
    public void A_grid_changes_between_two_patterns()
    {
        var middle = new RectTransform { SizeDelta = new(50) };
        ScrollGridField row = new() { left = true, right = true }, single = new();
        var grid = new ScrollGrid { itemContainer = new("Items", new RectTransform()), trashcan = new("Bin", new RectTransform()) };
        var item = new SceneObject("Item", new RectTransform()) { new ScrollGridItem(), new RawImage() };
        grid.itemContainer.Add(item);
        var switcher = new ScrollGridSwitcher
        {
            grid = grid, def0 = new() { center = middle, fields = [row] }, def1 = new() { center = middle, fields = [single] },
        };
        grid.gridSetup = switcher.def0;
        canvas.Add(new SceneObject("Grid", new RectTransform { SizeDelta = new(260, 50) })
        {
            new ScrollGridPopulator(), switcher, grid, new SceneObject("Cell", middle) { row, single }, grid.itemContainer, grid.trashcan,
        });
        Frames(2);
        Assert.InRange(grid.Items.Count, 2, 11);
        Assert.False(item.Active);
        foreach (var expected in new[] { switcher.def1, switcher.def0 })
        {
            switcher.Toggle();
            Assert.Same(expected, grid.gridSetup);
        }
    }

    [Fact]
    public void A_row_with_a_tick_shows_its_value()
    {
        var isOn = true;
        var (widget, tick) = (new BoolWidget(), new SceneObject("Tick", new RectTransform()));
        canvas.Add(new SceneObject("Row", new RectTransform())
        {
            widget, new BoolWidget_CheckboxDecorator { widget = widget, checkmark = tick }, tick,
        });
        widget.Init("SETTINGS/SHAKE", () => isOn, on =>
        {
            isOn = on;
            return true;
        });
        Assert.True(tick.Active);
        widget.Toggle();
        Assert.False(tick.Active);
    }

    [Fact]
    public void Styles_that_are_left_out_change_nothing()
    {
        PolygonStyle old = new(), fresh = new();
        PolygonMask ground = new() { style = old }, left = new() { style = old }, right = new() { style = old };
        var row = new MultiSelectWidgetStyleOverrider { backgroundPolygon = ground, leftArrowPolygon = left, rightArrowPolygon = right };
        canvas.Add(new SceneObject("Row", new RectTransform()) { row });
        row.ApplyStyles(null, fresh, fresh);
        Assert.Equal([old, fresh, fresh], new[] { ground.style, left.style, right.style });
    }

    [Fact]
    public void The_nearest_thing_straight_ahead_on_the_screen_is_chosen()
    {
        var weighter = new ScreenSpaceWeighter(90, 100);
        Assert.Equal(0.5f, weighter.Weigh(default, new(0, 2), new(0, 1)), 5);
        Assert.Equal(float.MinValue, weighter.Weigh(default, new(0, 0.0005f), new(0, 1)));
        var things = new[] { (60f, 10f), (0f, 30f), (5f, 20f), (0f, -5f) }.Select(place =>
        {
            var thing = scene.Add(new SceneObject("Thing"));
            thing.Transform.Position = new(place.Item1, place.Item2, 7);
            return thing.Transform;
        }).ToArray();
        Assert.Same(things[2], weighter.FindBest(default, things, Vector3.UnitY, out var score));
        Assert.InRange(score, 0.04f, 0.05f);
        Assert.Null(weighter.FindBest(new(0, 500, 0), things, Vector3.UnitY, out score));
    }

    [Fact]
    public void Two_actions_change_their_buttons()
    {
        var player = InputPlayer.Get(0);
        ControllerMapHelpers.SwapActions(player, InputAction.Mention("UISubmit").Id, InputAction.Mention("UICancel").Id);
        Assert.Equal((PadButton.East, PadButton.South), (ButtonOf("UISubmit"), ButtonOf("UICancel")));

        InputControl ButtonOf(string action) =>
            player.Maps.SelectMany(m => m).Single(b => b.Control.Kind == ControllerKind.Joystick && b.Action.Name == action).Control;
    }

    [Fact]
    public void Things_are_larger_on_the_devices_that_need_it()
    {
        var scaler = new PlatformUIScaler
        {
            platformSettings = new()
            {
                platformVariants = [new() { platform = PlatformInfo.Current, settings = new() { UIScale = 1.5f } }],
            },
        };
        canvas.Add(new SceneObject("Button", new RectTransform()) { scaler });
        Assert.Equal(new Vector3(1.5f), scaler.Transform.LocalScale);
        scaler.platformSettings.RefreshSettings(EPlatform.PS4);
        Assert.Equal(Vector3.One, scaler.Transform.LocalScale);
    }

    [Fact]
    public void Who_has_chosen_fingers_sees_his_mouse_while_it_moves()
    {
        var settings = Profile.settings;
        settings.cursorBehaviour = UserSettings.CursorBehaviour.Touch;
        settings.Apply(markDirty: false);
        Assert.False(Cursor.Visible);
        InputQueue.MoveMouse(new(200, 100));
        Frames();
        InputQueue.MoveMouse(new(220, 100));
        Frames(2);
        Assert.True(Cursor.Visible);
        InputQueue.BeginTouch(1, new(300, 100));
        Frames(2);
        InputQueue.EndTouch(1, new(300, 100));
        Frames(2);
        Assert.False(Cursor.Visible);
        settings.cursorBehaviour = UserSettings.CursorBehaviour.TwoButton;
        settings.Apply(markDirty: false);
    }
}
