namespace Tests.Engine.Input;

public sealed class RebindingTests : WorldTest
{
    readonly InputPlayer player;
    readonly InputMap battle;
    readonly List<string> warnings = [];

    public RebindingTests()
    {
        InputPlayer.DefaultMaps =
        [
            new InputMap(ControllerKind.Keyboard, "Battle")
            {
                { "Turn", Key.Q, Key.E },
                { "Select 1", Key.Digit1 },
                { "Pause", Key.P, Modifiers.Shift },
                { "Pause", Key.Space },
                { "Free" },
            },
            new InputMap(ControllerKind.Keyboard, "Menu") { { "Submit", Key.Enter }, { "Other turn", Key.Q, Modifiers.Alt } },
            new InputMap(ControllerKind.Keyboard, "Tools", enabled: false) { { "Shot", Key.P } },
            new InputMap(ControllerKind.Joystick, "Battle", "Classic") { { "Turn", PadAxis.LeftX }, { "Pause", PadAxis.RightY.Negative } },
        ];
        player = InputPlayer.Get(0);
        battle = player.Maps[0];
        Log.Written += Listen;
    }

    void Listen(LogKind kind, string message, string trace) => warnings.Add(message);

    public override void Dispose()
    {
        Log.Written -= Listen;
        base.Dispose();
    }

    Binding Of(string action, Pole pole = Pole.Positive) =>
        player.Maps.SelectMany(m => m).First(b => b.Action.Name == action && b.Pole == pole);

    [Theory]
    [InlineData("Turn", Key.P, "")]
    [InlineData("Turn", Key.Q, "Turn")]
    [InlineData("Turn", Key.E, "")]
    [InlineData("Turn", Key.Enter, "Submit")]
    [InlineData("Pause", Key.P, "")]
    public void Conflicts_are_other_bindings_that_the_same_key_would_set_off(string action, Key key, string expected)
    {
        var changed = Of(action) with { Control = key };
        Assert.Equal(expected, string.Join(", ", player.Conflicts(changed).Select(b => b.Action.Name)));
    }

    [Fact]
    public void The_next_key_takes_the_place_of_the_old_one()
    {
        Frames();
        Assert.Null(Controllers.Keyboard.FirstPressed);
        InputQueue.Press(Key.J);
        Frames();
        var (old, changes) = (Of("Turn", Pole.Negative), 0);
        battle.Changed += () => changes++;
        battle.Replace(old, old with { Control = Controllers.Keyboard.FirstPressed!.Value });
        Frames();
        Assert.Null(Controllers.Keyboard.FirstPressed);
        Assert.False(player["Turn"].Negative.Held);

        InputQueue.Release(Key.J);
        InputQueue.Press(Key.J);
        InputQueue.Press(Key.Q);
        Frames(2);
        Assert.Equal(-1, player["Turn"].Value);

        player.RestoreDefaults(ControllerKind.Keyboard);
        Assert.Equal(Key.Q, Of("Turn", Pole.Negative).Control);
        Assert.Equal(2, changes);
    }

    [Fact]
    public void Only_changes_are_stored_and_come_back()
    {
        battle.Replace(Of("Select 1"), Of("Select 1") with { Control = (Key)135, Modifiers = Modifiers.Shift | Modifiers.Control });
        battle.Replace(Of("Turn", Pole.Negative), Of("Turn", Pole.Negative) with { Control = Key.A });
        battle.Remove(Of("Pause"));
        battle.Remove(Of("Pause"));
        battle.Add("Free", Key.F);
        var pad = player.Maps[3];
        pad.Replace(Of("Pause"), Of("Pause") with { Control = PadAxis.LeftY.Positive });
        var expected = player.Maps.SelectMany(m => m).Select(Describe).Order().ToArray();
        var stored = player.Maps.Select(m => m.ToXml()).ToArray();
        Assert.DoesNotContain("Submit", string.Concat(stored));

        foreach (var kind in Enum.GetValues<ControllerKind>()) player.RestoreDefaults(kind);
        battle.Changed += () => Assert.Fail("Loading is no change of the player's");
        Assert.NotEqual(expected, player.Maps.SelectMany(m => m).Select(Describe).Order());
        Assert.All(stored, xml => Assert.True(player.LoadMap(xml)));
        Assert.Equal(expected, player.Maps.SelectMany(m => m).Select(Describe).Order());
        Assert.Empty(warnings);
    }

    static string Describe(Binding b) => $"{b.Map.Category} {b.Action.Name} {b.Control} {b.Pole} {b.Modifiers}";

    [Theory]
    [InlineData("<map controller='Keyboard' category='Battle' layout='Default'><action name='Dance'/>"
        + "<action name='Pause'><bind control='Nose'/></action><what/><action name='Turn'><bind control='A'/></action></map>",
        "Dance, Pause, what")]
    [InlineData("<map controller='Keyboard' category='Battle' layout='Default'>"
        + "<action name='Select 1'><bind control='99999'/></action></map>", "Select 1")]
    [InlineData("<map controller='Keyboard' category='Kitchen' layout='Default'/>", "no map")]
    [InlineData("<map", "can't be read")]
    [InlineData("", "can't be read")]
    public void What_nobody_understands_is_left_out_with_one_line(string stored, string line)
    {
        player.LoadMap(stored);
        Assert.Contains(line, Assert.Single(warnings));
        Assert.Equal(2, battle.Count(b => b.Action.Name == "Pause"));
        Assert.Equal(Key.Digit1, Of("Select 1").Control);
    }
}
