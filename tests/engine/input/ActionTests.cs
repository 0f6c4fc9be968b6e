namespace Tests.Engine.Input;

public sealed class ActionTests : WorldTest
{
    readonly InputPlayer player;
    readonly Gamepad pad = new("Test pad", vendor: 0x054c, product: 0x09cc);
    readonly List<string> log = [];

    public ActionTests()
    {
        InputPlayer.DefaultMaps =
        [
            new InputMap(ControllerKind.Keyboard, "Battle")
            {
                { "Turn", Key.Q, Key.E },
                { "Rest", Key.P },
                { "Rest", Key.Space },
                { "Save", Key.S, Modifiers.Control },
                { "Step", Key.S },
                { "Free" },
            },
            new InputMap(ControllerKind.Keyboard, "Tools", enabled: false) { { "Shot", Key.P } },
            new InputMap(ControllerKind.Mouse) { { "Zoom", MouseAxis.Wheel }, { "Rest", PointerButton.Middle } },
            new InputMap(ControllerKind.Joystick, "Battle", "Classic")
            {
                { "Turn", PadAxis.LeftX },
                { "Rest", PadAxis.RightTrigger },
                { "Step", PadAxis.RightY.Negative },
            },
        ];
        player = InputPlayer.Get(0);
        Log.Written += Write;
    }

    void Write(LogKind kind, string message, string trace) => log.Add(message);

    public override void Dispose()
    {
        Log.Written -= Write;
        InputQueue.Disconnect(pad);
        Frames();
        base.Dispose();
    }

    void Plug()
    {
        InputQueue.Connect(pad);
        Frames();
        pad.Player = player;
    }

    /// <summary>What an action does in a frame: P pressed, H held on, R released; small letters for the negative side.</summary>
    string Course(string action, int frames = 1)
    {
        var course = "";
        for (var i = 0; i < frames; i++)
        {
            Frames();
            var (positive, negative) = (Letter(player[action].Positive), Letter(player[action].Negative));
            course += positive != '.' ? positive : char.ToLowerInvariant(negative);
        }
        return course;

        static char Letter(ButtonState s) => s.Pressed ? 'P' : s.Released ? 'R' : s.Held ? 'H' : '.';
    }

    [Fact]
    public void Keys_make_an_axis()
    {
        InputQueue.Press(Key.Q);
        Assert.Equal("ph", Course("Turn", 2));
        Assert.Equal(-1, player["Turn"].Value);

        InputQueue.Press(Key.E);
        Assert.Equal("P", Course("Turn"));
        Assert.Equal(0, player["Turn"].Value);

        InputQueue.Release(Key.Q);
        Frames();
        Assert.Equal(1, player["Turn"].Value);
        Assert.True(player["Turn"].Negative.Released);
    }

    [Theory]
    [InlineData(0.05f, 0f)]
    [InlineData(0.55f, 0.5f)]
    [InlineData(-1f, -1f)]
    public void A_small_tilt_is_none(float raw, float value)
    {
        Plug();
        InputQueue.Tilt(pad, PadAxis.LeftX, raw);
        Frames();
        Assert.Equal(value, player["Turn"].Value, 5);
        Assert.Equal(value > 0, player["Turn"].Pressed);
        Assert.Equal(value < 0, player["Turn"].Negative.Pressed);
        Assert.Equal(value != 0, Controllers.AnyInput);
    }

    [Fact]
    public void A_trembling_finger_pulls_a_trigger_once()
    {
        Plug();
        var course = "";
        foreach (var tilt in new[] { 0.4f, 0.6f, 0.5f, 0.6f, 0.2f, 0.6f })
        {
            InputQueue.Tilt(pad, PadAxis.RightTrigger, tilt);
            course += Course("Rest");
        }
        Assert.Equal(".PHHRP", course);
    }

    [Fact]
    public void Modifiers_choose_between_actions_of_one_key()
    {
        InputQueue.Press(Key.S);
        Assert.Equal("P", Course("Step"));
        // What is down already is not pressed by a modifier that comes later.
        InputQueue.Press(Key.RightControl);
        Assert.Equal("R", Course("Step"));
        Assert.False(player["Save"].Held);

        InputQueue.Release(Key.S);
        InputQueue.Press(Key.S);
        Frames(2);
        Assert.True(player["Save"].Held);
        Assert.False(player["Step"].Held);

        // A modifier without a meaning of its own is in nobody's way.
        InputQueue.Press(Key.P);
        Assert.Equal("P", Course("Rest"));
    }

    [Fact]
    public void A_map_switched_in_the_middle_of_a_press_waits_for_the_next_one()
    {
        var (battle, tools) = (player.Maps[0], player.Maps[1]);
        InputQueue.Press(Key.P);
        Assert.Equal("P", Course("Rest"));

        (battle.Enabled, tools.Enabled) = (false, true);
        Assert.Equal("R.", Course("Rest", 2));
        Assert.False(player["Shot"].Held);

        InputQueue.Release(Key.P);
        InputQueue.Press(Key.P);
        Assert.Equal(".P", Course("Shot", 2));
    }

    [Fact]
    public void Handlers_run_in_order_before_any_update()
    {
        var calls = new List<string>();
        scene.Add(new SceneObject("Updating") { new Updating { calls = calls } });
        player["Rest"].JustPressed += () => calls.Add($"rest, turn {player["Turn"].Value}");
        player["Turn"].Active += value => calls.Add($"turn {value}");
        player["Step"].JustPressed += () => throw new InvalidOperationException("broken");
        player["Save"].JustPressed += () => calls.Add("save");

        InputQueue.Press(Key.P);
        InputQueue.Press(Key.S);
        InputQueue.Press(Key.E);
        Frames(2);

        Assert.Equal(["turn 1", "rest, turn 1", "update", "turn 1", "update"], calls);
        Assert.Contains("broken", Assert.Single(TakeExceptions()));
    }

    sealed class Updating : Component
    {
        public List<string> calls = null!;

        protected override void OnUpdate() => calls.Add("update");
    }

    [Fact]
    public void The_device_used_last_is_known_at_once()
    {
        var told = new List<ControllerKind?>();
        player.LastControllerChanged += c => told.Add(c?.Kind);
        Assert.Null(player.LastController);

        InputQueue.Connect(pad);
        InputQueue.Press(pad, PadButton.South);
        Frames();
        Assert.True(pad.UsedThisFrame);
        Assert.Null(player.LastController);
        pad.Player = player;
        Assert.Equal(pad, player.LastController);

        InputQueue.MoveMouse(new(5, 5));
        Frames();
        InputQueue.MoveMouse(new(6, 5));
        Frames(2);
        InputQueue.Press(Key.A);
        Frames();
        Assert.Equal([ControllerKind.Joystick, ControllerKind.Mouse, ControllerKind.Keyboard], told);
    }

    [Fact]
    public void Losing_the_focus_lets_go_of_everything()
    {
        Plug();
        InputQueue.Press(Key.E);
        InputQueue.MoveMouse(new(5, 5));
        InputQueue.Press(PointerButton.Left);
        InputQueue.Tilt(pad, PadAxis.LeftX, 1);
        InputQueue.BeginTouch(1, new(8, 8));
        InputQueue.LoseFocus();

        Assert.Equal("PR.", Course("Turn", 3));
        Assert.False(Controllers.AnyInput);
    }

    [Fact]
    public void Input_allocates_nothing()
    {
        Plug();
        player["Turn"].Active += static _ => { };
        InputQueue.BeginTouch(1, new(3, 3));
        void Play()
        {
            for (var i = 0; i < 50; i++)
            {
                InputQueue.MoveMouse(new(i, i));
                InputQueue.MoveTouch(1, new(i, i));
                InputQueue.Tilt(pad, PadAxis.LeftX, i / 50f);
                InputQueue.Press(Key.LeftShift);
                if (i % 2 == 0) InputQueue.Press(Key.E);
                else InputQueue.Release(Key.E);
                InputQueue.Deliver();
            }
        }
        Assert.Equal(0, Allocations.Of(Play));
    }
}
