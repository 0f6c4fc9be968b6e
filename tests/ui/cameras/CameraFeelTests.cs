using Varnhold.Skerrywar;

namespace Tests.UI;

/// <summary>The real program, played with real input: what the player does moves the view as far as it should, and softly.</summary>
public sealed class CameraFeelTests : IDisposable
{
    const float narrowest = 7.5f, widest = 18;

    static readonly Vector2 middle = new(320, 180);

    readonly Play play;
    readonly IslandGameplayManager manager;
    readonly LevelCamera camera;

    public CameraFeelTests()
    {
        Settings.Open(null);
        play = new("--size", "640x360") { isHidden = true };
        Screen.Samples = 0;
        Play.ClearStage();
        Scenes.Define("Test", SmallBattle.Build);
        Scenes.Load("Test");
        play.Frames(2);
        manager = SmallBattle.Begin();
        camera = manager.levelCamera;
        InputQueue.MoveMouse(middle);
        play.Frames(2);
    }

    public void Dispose() => play.Dispose();

    float Width => camera.GetViewWidth();

    float Height => camera.PanPosition.Y;

    void ZoomTo(float width)
    {
        camera.Get<CameraZoomer>()!.ZoomTo(width);
        play.Seconds(2);
        Assert.Equal(width, Width, 0.02f);
    }

    /// <summary>
    /// Does something and follows a value until it rests. The value may only go one way, and has to slow down before it stops.
    /// </summary>
    /// <returns>The last value.</returns>
    float Glide(Func<float> value, Action act, int frames = 0, Action? end = null)
    {
        var steps = new List<float>();
        var before = value();
        act();
        for (var rest = 0; frames >= 0 || rest < 15; frames--)
        {
            if (frames == 0) end?.Invoke();
            play.Frames();
            steps.Add(Maths.DeltaAngle(before, before = value()));
            rest = steps[^1] == 0 ? rest + 1 : 0;
            Assert.True(steps.Count < 600, "Never comes to rest");
        }
        steps.RemoveAll(s => s == 0);
        var fastest = steps.Max(Math.Abs);
        Assert.True(steps.TrueForAll(s => s * steps[0] > 0), "Goes back");
        Assert.True(Math.Abs(steps[^1]) < 0.12f * fastest, $"Stops with a jerk: {string.Join(" ", steps)}");
        return before;
    }

    float Hold(Func<float> value, InputControl key, int frames = 60) =>
        Glide(value, () => InputQueue.Press(key), frames, () => InputQueue.Release(key));

    [Fact]
    public void A_notch_of_the_wheel_is_a_small_step()
    {
        ZoomTo(narrowest);
        Assert.Equal(narrowest * 1.04f, Glide(() => Width, () => InputQueue.TurnWheel(new(0, -1))), 0.02f);
        ZoomTo(widest);
        Assert.Equal(widest / 1.04f, Glide(() => Width, () => InputQueue.TurnWheel(new(0, 1))), 0.02f);
        Assert.Equal(widest / MathF.Pow(1.04f, 4), Glide(() => Width, () => InputQueue.TurnWheel(new(0, 3))), 0.02f);

        // Over a menu, the wheel turns the menu.
        InputQueue.MouseLeft();
        play.Frames();
        InputQueue.TurnWheel(new(0, 3));
        play.Frames(5);
        Assert.Equal(PointerState.None, manager.pointerRationalizer.State);
        Assert.Equal(widest / MathF.Pow(1.04f, 4), Width, 0.02f);
    }

    [Theory]
    [InlineData(90)]
    [InlineData(250)]
    public void The_wheel_brings_the_height_of_the_pointer_nearer(float height)
    {
        ZoomTo(12);
        InputQueue.MoveMouse(middle with { Y = height });
        play.Frames(2);
        var before = camera.Camera.ScreenToViewport(new(middle.X, height, 100));
        var place = camera.Camera.ViewportToWorld(before);
        InputQueue.TurnWheel(new(0, 8));
        play.Seconds(2);
        var after = camera.Camera.WorldToViewport(place);
        Assert.Equal(before.X, after.X, 1e-3f);
        Assert.InRange((after.Y - 0.5f) / (before.Y - 0.5f), 0.5f, 0.99f);
    }

    [Fact]
    public void Keys_move_the_view_and_let_it_come_to_rest()
    {
        ZoomTo(narrowest);
        var (lowest, highest) = camera.Get<CameraLimiter>()!.HeightLimits;
        Assert.Equal(lowest, Hold(() => Height, Key.S, 120), 0.01f);
        Assert.InRange(Hold(() => Height, Key.W, 30), lowest + 1, highest - 1);
        Assert.Equal(highest, Hold(() => Height, Key.Up, 120), 0.01f);
        Assert.InRange(Hold(() => Width, Key.F, 30), narrowest * 1.5f, widest * 0.9f);
        Assert.Equal(widest, Hold(() => Width, Key.Minus), 0.02f);

        var yaw = camera.Yaw;
        Assert.InRange(Maths.DeltaAngle(yaw, Hold(() => camera.Yaw, Key.A)), 120, 170);
        Assert.InRange(Maths.DeltaAngle(yaw, Hold(() => camera.Yaw, Key.Right)), -5, 5);
        Assert.InRange(Hold(() => Width, Key.R, 30), narrowest * 1.1f, widest * 0.7f);
        Assert.Equal(narrowest, Hold(() => Width, Key.Equal), 0.02f);
    }

    /// <summary>The key goes down and up between two frames.</summary>
    [Theory]
    [InlineData(Key.A)]
    [InlineData(Key.D)]
    public void The_shortest_tap_turns_the_same_way_as_a_long_one(Key key)
    {
        var yaw = camera.Yaw;
        InputQueue.Press(key);
        play.Frames(30);
        var way = Math.Sign(Maths.DeltaAngle(yaw, camera.Yaw));
        InputQueue.Release(key);
        play.Seconds(2);

        yaw = camera.Yaw;
        InputQueue.Press(key);
        InputQueue.Release(key);
        play.Seconds(2);
        Assert.Equal(way, Math.Sign(Maths.DeltaAngle(yaw, camera.Yaw)));
        Assert.InRange(Math.Abs(Maths.DeltaAngle(yaw, camera.Yaw)), 40, 140);
    }

    /// <summary>The window gets half a screen wide, then very flat, and then as it was.</summary>
    [Fact]
    public void A_window_of_any_shape_shows_the_whole_island()
    {
        var before = (Width, Height, camera.ViewHeight);
        foreach (var (width, height) in ((int, int)[])[(640, 360), (300, 360), (1200, 200), (640, 360)])
        {
            Screen.SetSize(width, height);
            play.Frames(3);
            foreach (var corner in (Vector3[])[new(4, 0, 4), new(-4, 0, -4),
                new(4, 0, -4), new(-4, 0, 4), new(3.5f, 3, 3.5f), new(-3.5f, 3, 3.5f)])
            {
                var place = camera.Camera.WorldToViewport(corner);
                Assert.True(place is { X: > 0 and < 1, Y: > 0 and < 1 }, $"{corner} at {place} in {width} x {height}");
            }
        }
        Assert.Equal(before.Item1, Width, 1e-3f);
        Assert.Equal(before.Item2, Height, 1e-3f);
        Assert.Equal(before.Item3, camera.ViewHeight, 1e-3f);
    }

    [Fact]
    public void A_tap_brings_the_next_side_or_the_nearest_view()
    {
        Assert.Equal(145, Glide(() => camera.Yaw, () => play.Press(Key.A, 3)), 0.5f);
        Assert.Equal(35, Glide(() => camera.Yaw, () => play.Press(Key.D, 3)), 0.5f);
        // The second tap goes on from the side to which the first one leads.
        Assert.Equal(235, Glide(() => camera.Yaw, () =>
        {
            play.Press(Key.A, 3);
            play.Press(Key.A, 3);
        }), 0.5f);
        Assert.Equal(narrowest, Glide(() => Width, () => play.Press(Key.R, 3)), 0.02f);
        Assert.Equal(widest, Glide(() => Width, () => play.Press(Key.F, 3)), 0.02f);

        Profile.settings.suppressCameraRotateSnap = Profile.settings.suppressCameraZoomSnap = true;
        try
        {
            play.Press(Key.A, 3);
            play.Press(Key.R, 3);
            play.Seconds(1);
            Assert.InRange(camera.Yaw, 235, 240);
            Assert.InRange(Width, widest * 0.9f, widest * 0.96f);
        }
        finally { Profile.settings.suppressCameraRotateSnap = Profile.settings.suppressCameraZoomSnap = false; }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_island_follows_mouse_and_finger(bool finger)
    {
        foreach (var width in (float[])[narrowest, widest])
        {
            ZoomTo(width);
            var yaw = camera.Yaw;
            Drag(finger, middle, middle + new Vector2(320, 0), frames: 60);
            Assert.InRange(Maths.DeltaAngle(yaw, camera.Yaw), 84, 90.1f);   // the first pixels only tell that it is a drag
            AssertStands();

            // Up and down, the island stays under the pointer as far as the limits allow.
            Drag(finger, middle, middle - new Vector2(0, 150), frames: 60);
            var before = camera.Camera.WorldToScreen(default).Y;
            Drag(finger, middle, middle + new Vector2(0, 30), frames: 10);
            Assert.InRange(camera.Camera.WorldToScreen(default).Y - before, 18, 30.1f);
            AssertStands();
        }

        var turned = camera.Yaw;
        Drag(finger, middle, middle + new Vector2(150, 0), frames: 8);
        var thrown = Glide(() => camera.Yaw, () => { });
        Assert.InRange((thrown - turned + 360) % 360, 120, 260);
    }

    /// <summary>A touch screen tells of a finger some 60 times a second, however many pictures the display shows.</summary>
    [Fact]
    public void A_fast_display_lets_the_island_be_thrown_as_well()
    {
        var yaw = camera.Yaw;
        InputQueue.BeginTouch(7, middle);
        for (var i = 1; i <= 8; i++)
        {
            InputQueue.MoveTouch(7, middle + new Vector2(19 * i, 0));
            for (var frame = 0; frame < 3; frame++) GameLoop.Frame(1 / 180.0);
        }
        InputQueue.EndTouch(7, middle + new Vector2(152, 0));
        Assert.InRange((Glide(() => camera.Yaw, () => { }) - yaw + 360) % 360, 120, 320);
    }

    void Drag(bool finger, Vector2 from, Vector2 to, int frames)
    {
        if (!finger)
        {
            play.Drag(from, to, frames);
            return;
        }
        InputQueue.BeginTouch(7, from);
        play.Frames();
        for (var i = 1; i <= frames; i++)
        {
            InputQueue.MoveTouch(7, Maths.Lerp(from, to, i / (float)frames));
            play.Frames();
        }
        InputQueue.EndTouch(7, to);
        play.Frames();
    }

    void AssertStands()
    {
        var (yaw, height, width) = (camera.Yaw, Height, Width);
        play.Frames(30);
        Assert.Equal((yaw, height, width), (camera.Yaw, Height, Width));
    }

    [Fact]
    public void Two_fingers_zoom_and_one_of_them_turns_on()
    {
        ZoomTo(widest);
        Pinch(100, 300, frames: 60);
        // the fingers' distance triples, so the width shrinks by 3 to the power of two thirds
        Assert.InRange(Width, widest * 0.48f, widest * 0.56f);
        // Slow fingers don't move in every frame.
        var width = Width;
        Pinch(300, 240, frames: 240);
        Assert.InRange(Width / width, 1.06f, 1.17f);
        Pinch(300, 20, frames: 60);
        Assert.Equal(widest, Width, 0.02f);

        // Two fingers on one point have no distance.
        Pinch(60, 0, frames: 20);
        Assert.InRange(Width, narrowest, widest + 0.01f);
        Assert.True(float.IsFinite(Height) && float.IsFinite(camera.Yaw));
        AssertStands();

        void Pinch(float from, float to, int frames)
        {
            var half = new Vector2(0.5f, 0);
            InputQueue.BeginTouch(1, middle - from * half);
            InputQueue.BeginTouch(2, middle + from * half);
            play.Frames();
            for (var i = 1; i <= frames; i++)
            {
                var distance = MathF.Round(Maths.Lerp(from, to, i / (float)frames));
                InputQueue.MoveTouch(1, middle - distance * half);
                InputQueue.MoveTouch(2, middle + distance * half);
                play.Frames();
            }
            InputQueue.EndTouch(1, middle - to * half);
            play.Frames();
            // The other finger leaves with a swing, which is no throw.
            var yaw = camera.Yaw;
            InputQueue.MoveTouch(2, middle + to * half + new Vector2(20, 0));
            play.Frames();
            InputQueue.EndTouch(2, middle + to * half + new Vector2(20, 0));
            play.Frames(2);
            Assert.InRange(Maths.DeltaAngle(yaw, camera.Yaw), 0.1f, 8);
            AssertStands();
        }
    }

    [Fact]
    public void A_gamepad_moves_the_view_and_hides_the_pointer()
    {
        var pad = new Gamepad("Pad", 1, 2);
        InputQueue.Connect(pad);
        InputQueue.Press(pad, PadButton.South);
        play.Frames();
        InputQueue.Release(pad, PadButton.South);
        play.Frames();
        Assert.True(InputHelpersSay(ControllerKind.Joystick));
        Assert.False(Cursor.Visible);

        ZoomTo(narrowest);
        Assert.InRange(Push(() => Width, PadAxis.LeftTrigger, 1, 30), narrowest * 1.4f, widest);
        Assert.Equal(widest, Push(() => Width, PadAxis.LeftTrigger, 1, 60), 0.02f);
        Assert.InRange(Push(() => Width, PadAxis.RightTrigger, 1, 30), narrowest, widest / 1.4f);
        var yaw = camera.Yaw;
        Assert.InRange(Maths.DeltaAngle(yaw, Push(() => camera.Yaw, PadAxis.RightX, -1, 60)), 120, 170);
        yaw = camera.Yaw;
        Assert.InRange(Maths.DeltaAngle(yaw, Push(() => camera.Yaw, PadAxis.RightX, 0.5f, 60)), -90, -30);
        var height = Height;
        Assert.True(Push(() => Height, PadAxis.RightY, -1, 20) < height - 0.5f);

        InputQueue.MoveMouse(middle + Vector2.One);
        play.Frames();
        Assert.True(InputHelpersSay(ControllerKind.Mouse));
        Assert.True(Cursor.Visible);
        InputQueue.Disconnect(pad);
        play.Frames();

        float Push(Func<float> value, PadAxis axis, float tilt, int frames) =>
            Glide(value, () => InputQueue.Tilt(pad, axis, tilt), frames, () => InputQueue.Tilt(pad, axis, 0));

        static bool InputHelpersSay(ControllerKind kind) => Qel.Input.InputHelpers.IsControllerType(kind);
    }

    /// <summary>The pause menu lies over a picture of the island that doesn't move.</summary>
    [Fact]
    public void A_pause_in_the_middle_of_a_drag_leaves_the_view_as_it_is()
    {
        InputQueue.Press(PointerButton.Left);
        Swing(0);
        var yaw = camera.Yaw;
        manager.levelPauser.SetPaused(true);
        Swing(150);
        InputQueue.Release(PointerButton.Left);
        play.Frames();
        manager.levelPauser.Release();
        play.Frames(30);
        Assert.Equal(yaw, camera.Yaw);

        InputQueue.BeginTouch(1, middle);
        InputQueue.BeginTouch(2, middle);
        Spread(80);
        var width = Width;
        manager.levelPauser.SetPaused(true);
        Spread(160);
        InputQueue.EndTouch(1, middle);
        InputQueue.EndTouch(2, middle);
        play.Frames();
        manager.levelPauser.Release();
        play.Frames(30);
        Assert.Equal(width, Width);

        void Spread(float distance)
        {
            for (var i = 0; i < 8; i++)
            {
                InputQueue.MoveTouch(2, middle + new Vector2(distance + i, 0));
                play.Frames();
            }
        }

        void Swing(float start)
        {
            for (var i = 1; i <= 8; i++)
            {
                InputQueue.MoveMouse(middle + new Vector2(start + 19 * i, 0));
                play.Frames();
            }
        }
    }

    [Theory]
    [InlineData(Key.D)]
    [InlineData(Key.W)]
    public void A_view_that_a_key_has_moved_does_not_go_on_after_a_pause(Key key)
    {
        ZoomTo(narrowest);
        var before = (camera.Yaw, Height);
        InputQueue.Press(key);
        play.Frames(15);
        manager.levelPauser.SetPaused(true);
        var view = (camera.Yaw, Height);
        Assert.NotEqual(before, view);
        play.Frames();
        InputQueue.Release(key);
        play.Frames();
        manager.levelPauser.Release();
        play.Frames(30);
        Assert.Equal(view, (camera.Yaw, Height));
    }

    [Fact]
    public void A_minimised_window_changes_nothing()
    {
        InputQueue.Press(Key.F);
        play.Frames(3);
        var (width, height) = (Screen.Width, Screen.Height);
        var before = Width;
        (Screen.Width, Screen.Height) = (0, 0);
        play.Frames(10);
        InputQueue.Release(Key.F);
        play.Frames(10);
        (Screen.Width, Screen.Height) = (width, height);
        play.Frames();
        Assert.InRange(Width, before, before * 1.1f);
    }

    [Fact]
    public void A_view_that_goes_off_under_the_finger_lets_go()
    {
        InputQueue.Press(PointerButton.Left);
        play.Frames();
        InputQueue.MoveMouse(middle + new Vector2(100, 0));
        play.Frames();
        Assert.True(camera.Get<CameraDragger>()!.isDragging);
        manager.pointerRationalizer.Object.Active = false;
        play.Frames();
        var yaw = camera.Yaw;
        Assert.True(Maths.DeltaAngle(yaw, Hold(() => camera.Yaw, Key.A, 30)) > 30);
    }
}
