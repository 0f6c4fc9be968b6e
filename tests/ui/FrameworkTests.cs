using Tests.Engine.Interface;
using Varnhold.Skerrywar;

namespace Tests.UI;

public sealed class FrameworkTests : InterfaceTest
{
    readonly AgentStateRoot root = new(4);

    [Fact]
    public void A_group_answers_only_while_its_state_is_active()
    {
        CanvasGroup menu = new(), game = new();
        canvas.Add(Box("menu", 0, 0, 100, 100, menu));
        canvas.Add(Box("game", 0, 0, 100, 100, game));
        var open = new FadeState("Open", root.rootState, active: true);
        open.BindCanvasGroup(menu);
        open.BindCanvasGroupInverted(game);
        Assert.Equal((true, 1, true), (menu.BlocksPointer, menu.Alpha, menu.Object.Active));
        Assert.Equal((false, 0, false), (game.BlocksPointer, game.Alpha, game.Object.Active));

        open.Deactivate();
        Frames();
        root.UpdateStates();
        Assert.Equal((false, true), (menu.BlocksPointer, menu.Object.Active));
        Assert.Equal((true, true), (game.BlocksPointer, game.Object.Active));
        Assert.InRange(menu.Alpha, 0.7f, 0.9f);
        Assert.Equal(1, menu.Alpha + game.Alpha, 5);
        open.Snap();
        Assert.Equal((false, true), (menu.Object.Active, game.Object.Active));
        Assert.Equal((0, 1), (menu.Alpha, game.Alpha));
    }

    [Fact]
    public void An_animator_follows_a_fade_from_its_next_change_on()
    {
        var animator = new Animator();
        canvas.Add(Box("token", 0, 0, 10, 10, animator));
        var focus = new FadeState("Focus", root.rootState, active: true);
        focus.BindAnimatorFloat(animator, "Focus");
        Assert.Equal(0, animator.Parameter(Animator.Id("Focus")));
        focus.Snap();
        Assert.Equal(1, animator.Parameter(Animator.Id("Focus")));
    }

    [Fact]
    public void Coins_are_counted_up_in_a_second()
    {
        var text = new Text();
        var counter = new CoinUpAnimation();
        var label = canvas.Add(Box("coins", 0, 0, 100, 50, text, counter));
        Assert.Equal("0", text.Value);
        counter.SetTarget(250);
        Frames(30);
        Assert.Equal("150", text.Value);   // steps of 3, a hundred a second
        Frames(25);
        Assert.Equal("250", text.Value);
        counter.SetTarget(100);
        Frames(5);
        Assert.Equal("250", text.Value);
        counter.SetTarget(251);
        Frames(2);
        Assert.Equal("251", text.Value);
        label.Active = false;
        Assert.Equal("0", text.Value);
    }

    [Fact]
    public void The_tap_effect_plays_where_the_pointer_was_let_go()
    {
        var effect = new Animator(new()
        {
            new AnimatorLayer { new AnimatorState("Rest"), new AnimatorState("animation", new Clip(0.5f)) },
        });
        canvas.Add(Box("effects", 0, 0, 1000, 500, new ClickEffectManager { effect = effect })).Add(Box("burst", 0, 0, 10, 10, effect));
        InputQueue.MoveMouse(new(300, 200));
        InputQueue.Press(PointerButton.Left);
        Frames(2);
        Assert.False(effect.IsIn("animation"));
        InputQueue.Release(PointerButton.Left);
        Frames();
        Assert.True(effect.IsIn("animation"));
        Assert.True(effect.Transform.Position.Near(new(300, 200, 0)));

        InputQueue.BeginTouch(7, new(50, 60));
        InputQueue.BeginTouch(8, new(500, 60));
        Frames(30);
        InputQueue.EndTouch(8, new(500, 60));
        Frames(2);
        Assert.True(effect.Transform.Position.Near(new(300, 200, 0)));
        InputQueue.EndTouch(7, new(51, 60));
        Frames();
        Assert.True(effect.Transform.Position.Near(new(51, 60, 0)));
        Assert.InRange(effect.NormalisedTime, 0, 0.1f);
    }

    [Fact]
    public void Rectangles_are_measured_on_the_screen()
    {
        var box = canvas.Add(Box("box", 100, 50, 200, 100));
        Assert.Equal(new Rect(100, 50, 200, 100), RectOf(box).GetWorldRect());
        Assert.Equal(new Rect(0.1f, 0.1f, 0.2f, 0.2f), RectOf(box).GetViewportRect());
    }

    [Fact]
    public void Layouts_can_be_had_at_once()
    {
        var row = Box("row", 0, 0, 300, 50, new RowLayout());
        var outer = canvas.Add(Box("outer", 0, 0, 300, 200, new ColumnLayout()));
        outer.Add(row);
        foreach (var name in new[] { "a", "b" }) row.Add(Box(name, 0, 0, 40, 20));
        outer.RebuildLayoutsNow();
        Assert.Equal("40 180 40 20", Place(row.Children[1]));
    }

    [Fact]
    public void A_direction_on_the_screen_is_one_on_the_ground()
    {
        var camera = new Camera { Orthographic = true, OrthographicSize = 5 };
        scene.Add(new SceneObject("camera") { camera });
        camera.Transform.LocalEuler = new(30, 0, 0);
        Assert.True(camera.GetHalfExtents().Near(new(10, 5)));
        Assert.True(camera.ScreenToGroundDirection(new(0, 1)).Near(Vector3.UnitZ));
        camera.Transform.LocalEuler = new(30, 90, 0);
        Assert.True(camera.ScreenToGroundDirection(new(0, 1)).Near(Vector3.UnitX));
        Assert.True(camera.ScreenToGroundDirection(new(1, 0)).Near(-Vector3.UnitZ));
    }

    [Fact]
    public void Keys_have_short_names()
    {
        Assert.Equal(["", "BkSpace", "↑", "Num 9", "Num 0", "RShift", "Enter"],
            new[] { Key.None, Key.Backspace, Key.Up, Key.Keypad9, Key.Keypad0, Key.RightShift, Key.KeypadEnter }
                .Select(k => KeyDisplayNames.Get(k)));
        Assert.Equal("F1", KeyDisplayNames.Get(Key.F1));
        Assert.Equal("Mouse 1", KeyDisplayNames.Get(PointerButton.Right));
    }
}
