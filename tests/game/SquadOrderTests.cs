using Tests.Battle;
using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>An island with its squads, opened once for all tests that give orders on it.</summary>
public sealed class OpenedIsland : IDisposable
{
    public readonly Play play = Play.OnIsland(level: 2);

    public void Dispose() => play.Dispose();
}

/// <summary>With each device the player chooses a squad and sends it to another place, where it arrives.</summary>
public sealed class SquadOrderTests(OpenedIsland island) : IClassFixture<OpenedIsland>, IDisposable
{
    readonly Play play = island.play;
    readonly Gamepad pad = new("Pad", 1, 2);

    static SquadSelector Squads => IslandGameplayManager.Instance.squadSelector;

    static EnglishSquad Squad(int number) => (EnglishSquad)Squads.squads[number - 1];

    static Vector2 OnScreen(Vector3 place) => LevelCamera.Instance.Camera.WorldToScreen(place).XY();

    static Vector2 HeroOnScreen(EnglishSquad squad) => OnScreen(squad.HeroAgent!.worldPosition + new Vector3(0, 0.1f, 0));

    /// <summary>Turns the view until a squad can be seen whole.</summary>
    EnglishSquad Visible()
    {
        for (var turn = 0; turn < 4; turn++)
        {
            foreach (var squad in Squads.squads.Cast<EnglishSquad>())
                if (Squads.PickSquad(HeroOnScreen(squad), out _, out _) == squad) return squad;
            LevelCamera.Instance.Yaw += 90;
            play.Frames(2);
        }
        throw new InvalidOperationException("All squads hide");
    }

    /// <summary>A free spot that can be seen, some way from the squad.</summary>
    NavSpot Elsewhere(EnglishSquad squad)
    {
        play.Seconds(1);    // until the camera has come to the chosen squad
        return IslandGameplayManager.Instance.currentIsland.Target!.navSpotter.spots.First(spot =>
            !spot.HasController() && spot.GetDistanceFrom(squad.HeroAgent!.navPos) is > 2 and < 9 && IsVisible(spot));

        static bool IsVisible(NavSpot spot)
        {
            var place = OnScreen(spot.Transform.Position);
            return new Rect(default, new(Screen.Width, Screen.Height)).Contains(place) && NavSpot.FindAtScreenPoint(place) == spot
                // a press on a house would mean the house
                && !Physics.Raycast(LevelCamera.Instance.Camera.ScreenRay(place), out _, layers: GameLayers.houses.mask);
        }
    }

    void Arrives(EnglishSquad squad, NavSpot spot)
    {
        Assert.Equal((null, spot), (Squads.selected, squad.navSpotController.NavSpot));
        play.Until(() => squad.activeAgents.All(a => Vector3.Distance(a.worldPosition, spot.Transform.Position) < 0.9f),
            seconds: 30, frame: 0.03);
    }

    void SendWithTheMouse(EnglishSquad squad)
    {
        var spot = Elsewhere(squad);
        InputQueue.MoveMouse(OnScreen(spot.Transform.Position));
        play.Frames();
        play.Press(PointerButton.Right);
        Arrives(squad, spot);
    }

    /// <summary>The arrows, which turn the view before, move a cursor from the squad on.</summary>
    [Fact]
    public void With_keys_alone()
    {
        var squad = Squad(2);
        play.Press(Key.Digit2);
        play.Seconds(1);
        var (yaw, before) = (LevelCamera.Instance.Yaw, squad.navSpotController.NavSpot);
        var spot = before;
        foreach (var arrow in (Key[])[Key.Left, Key.Right, Key.Down, Key.Up])
        {
            play.Press(arrow, frames: 3);
            play.Seconds(0.3);
            spot = Scenes.Every<WorldSpaceNavSpotCursor>().Single(static cursor => cursor.Object.ActiveInScene).HoveredSpot;
            if (spot != before && !spot!.HasController()) break;
        }
        Assert.Equal(yaw, LevelCamera.Instance.Yaw);
        play.Press(Key.Enter);
        Arrives(squad, spot!);
        play.Press(Key.Right);
        play.Seconds(1);
        Assert.NotEqual(yaw, LevelCamera.Instance.Yaw);
    }

    [Fact]
    public void With_the_mouse()
    {
        var squad = Visible();
        play.Click(HeroOnScreen(squad));
        Assert.Equal(squad, Squads.selected);
        SendWithTheMouse(squad);
    }

    /// <summary>The button goes down and up between two frames.</summary>
    [Fact]
    public void A_very_short_click_counts_once()
    {
        var (squad, chosen) = (Visible(), new List<EnglishSquad?>());
        Squads.onSquadSelectionChanged += chosen.Add;
        InputQueue.MoveMouse(HeroOnScreen(squad));
        InputQueue.Press(PointerButton.Left);
        InputQueue.Release(PointerButton.Left);
        play.Frames(10);
        Squads.onSquadSelectionChanged -= chosen.Add;
        Assert.Equal([squad], chosen);
        Squads.SelectSquad(null, playSound: false);
    }

    [Fact]
    public void With_a_finger()
    {
        var squad = Visible();
        Tap(HeroOnScreen(squad));
        Assert.Equal(squad, Squads.selected);
        var spot = Elsewhere(squad);
        Tap(OnScreen(spot.Transform.Position));
        Arrives(squad, spot);

        void Tap(Vector2 place)
        {
            InputQueue.BeginTouch(1, place);
            play.Frames(3);
            InputQueue.EndTouch(1, place);
            play.Frames(2);
        }
    }

    /// <summary>The squad's banner, with its buttons, is still seen for a moment.</summary>
    [Fact]
    public void No_key_or_gamepad_reaches_the_abilities_of_a_squad_that_was_let_be()
    {
        InputQueue.Connect(pad);
        LetBe();
        play.Press(Key.Z);
        play.Seconds(1);
        Assert.False(Squad(2).selectedState.isActive);
        LetBe();
        InputQueue.Tilt(pad, PadAxis.LeftX, 1);
        play.Frames(2);
        InputQueue.Tilt(pad, PadAxis.LeftX, 0);
        play.Seconds(1);
        Assert.False(Squad(2).selectedState.isActive);

        void LetBe()
        {
            play.Press(Key.Digit2);
            play.Seconds(1);
            play.Press(Key.X);
        }
    }

    [Fact]
    public void With_keys_and_the_pointer()
    {
        play.Press(Key.Digit3);
        Assert.Equal(Squad(3), Squads.selected);
        play.Press(Key.Digit3);
        Assert.Null(Squads.selected);
        play.Press(Key.Q);
        play.Press(Key.E);
        SendWithTheMouse(Squads.selected!);
    }

    [Fact]
    public void The_key_that_lets_a_squad_be_first_calls_off_what_is_aimed()
    {
        play.Press(Key.Digit1);
        play.Press(Key.Z);
        play.Frames(2);
        Assert.NotNull(Squad(1).upgradeManager.focusedAbility);
        play.Press(Key.X);
        Assert.Equal((Squad(1), null), (Squads.selected, Squad(1).upgradeManager.focusedAbility));
        play.Press(Key.X);
        Assert.Null(Squads.selected);
    }

    [Theory]
    [InlineData(100, 0)]
    [InlineData(24, 1)]
    [InlineData(3, 2)]
    public void A_hero_of_low_morale_finds_fewer_people(int morale, int fewer)
    {
        var (squad, before) = (Squad(1), Squad(1).hero!.battleVitality);
        squad.hero!.battleVitality = morale;
        Assert.Equal(squad.baseSize - fewer, squad.SquadSize);
        squad.hero.battleVitality = before;
    }

    [Fact]
    public void With_a_gamepad()
    {
        InputQueue.Connect(pad);
        Press(PadButton.RightShoulder);
        var squad = Squads.selected!;
        Assert.Equal(squad.navSpotController.NavSpot, Cursor.HoveredSpot);
        // A short push leads to the next spot, a long one goes on until the stick is let go.
        var first = Push(0.01);
        Assert.InRange(Vector3.Distance(squad.navSpotController.NavSpot!.Transform.Position, first.Transform.Position), 0.9f, 2.4f);
        var second = Push(0.6);
        Assert.NotEqual(first, second);
        Press(PadButton.South);
        Arrives(squad, second);

        NavSpot Push(double seconds)
        {
            var right = LevelCamera.Instance.Transform.Right;
            var before = Cursor.HoveredSpot!.Transform.Position;
            // The stick goes towards most of the island: there is land, wherever the squad stands.
            var spots = IslandGameplayManager.Instance.currentIsland.Target!.navSpotter.spots;
            var way = MathF.Sign(spots.Sum(spot => Vector3.Dot(spot.Transform.Position - before, right)));
            InputQueue.Tilt(pad, PadAxis.LeftX, way);
            play.Seconds(seconds);
            InputQueue.Tilt(pad, PadAxis.LeftX, 0);
            play.Seconds(0.3);
            var spot = Cursor.HoveredSpot!;
            Assert.True(Vector3.Dot(spot.Transform.Position - before, right * way) > 0.5f);
            return spot;
        }
    }

    [Fact]
    public void The_cross_of_a_gamepad_goes_through_abilities_or_chooses_squads()
    {
        InputQueue.Connect(pad);
        Press(PadButton.LeftShoulder);
        Squads.SelectSquad(Squad(1), playSound: false);
        play.Frames(2);
        var manager = Squad(1).upgradeManager;
        Assert.IsType<JoystickMoveAbility>(manager.focusedAbility);
        Press(PadButton.Right);
        Assert.IsNotType<JoystickMoveAbility>(manager.focusedAbility);
        Press(PadButton.Left);
        Assert.IsType<JoystickMoveAbility>(manager.focusedAbility);
        SetLayout(UserSettings.GamepadLayout.QuickSelect);
        foreach (var (button, number) in ((PadButton, int)[])[(PadButton.Left, 1), (PadButton.Up, 2), (PadButton.Right, 3)])
        {
            if (Squads.selectedIndex == number - 1) Press(PadButton.East);
            Press(button);
            Assert.Equal((Squad(number), Squad(number).navSpotController.NavSpot), (Squads.selected, Cursor.HoveredSpot));
        }
        SetLayout(UserSettings.GamepadLayout.Classic);
        Press(PadButton.East);
        Assert.Null(Squads.selected);

        static void SetLayout(UserSettings.GamepadLayout layout)
        {
            Profile.settings.gamepadLayout = layout;
            Profile.settings.Apply(markDirty: false);
        }
    }

    [Fact]
    public void Time_runs_slowly_while_a_key_is_held()
    {
        InputQueue.Press(Key.LeftShift);
        play.Frames(2);
        Assert.Equal(0.1f, Time.Scale);
        InputQueue.Release(Key.LeftShift);
        play.Frames(2);
        Assert.Equal(1, Time.Scale);
    }

    [Fact]
    public void A_squad_that_is_lost_takes_its_cursor_along()
    {
        var land = IslandGameplayManager.Instance.currentIsland.Target!;
        var spot = land.navSpotter.spots.First(s => !s.HasController());
        var squad = BattlefieldTest.Recruit(land.playerFaction, spot, size: 1);
        InputQueue.Connect(pad);
        Squads.SelectSquad(squad, playSound: false);
        InputQueue.Tilt(pad, PadAxis.LeftX, 1);
        play.Frames(10);
        var (cursor, cursors) = (Cursor, IslandGameplayManager.Instance.cursorManager);
        Assert.True(cursors.ContainsJoystickCursor(cursor));
        squad.HeroAgent!.Despawn();
        play.Frames(10);
        Assert.Equal((null, false, 1), (Squads.selected, cursors.ContainsJoystickCursor(cursor), Time.Scale));
        InputQueue.Tilt(pad, PadAxis.LeftX, 0);
    }

    /// <summary>A picture that moves when a squad is chosen makes the next order go to another place.</summary>
    [Fact]
    public void The_view_only_comes_to_a_chosen_squad_that_lies_behind_its_banner()
    {
        play.Seconds(1);    // until the camera has come back from the squad that was chosen before
        var (camera, squad) = (LevelCamera.Instance, Visible());
        var (middle, height, width) = (OnScreen(default), camera.PanPosition.Y, camera.GetViewWidth());
        Assert.InRange(Choose(), 0, 0.01f);
        camera.Get<CameraZoomer>()!.ZoomTo(width / 2);
        play.Seconds(2);
        camera.PanBy(new(0, (HeroOnScreen(squad).Y / Screen.Height - 0.1f) * camera.ViewHeight * WorldConstants.viewStretch, 0));
        play.Frames(2);
        Assert.InRange(Choose(), 0.02f, 0.5f);
        camera.Get<CameraZoomer>()!.ZoomTo(width);
        camera.PanPosition = camera.PanPosition with { Y = height };
        play.Seconds(3);
        Assert.Equal(middle, OnScreen(default), static (a, b) => Vector2.Distance(a, b) < 0.5f);

        // By how much of the screen's height the chosen squad comes up
        float Choose()
        {
            var before = HeroOnScreen(squad).Y;
            Squads.SelectSquad(squad, playSound: false);
            play.Seconds(1);
            var way = HeroOnScreen(squad).Y - before;
            Squads.SelectSquad(null, playSound: false);
            play.Seconds(1);
            return Math.Abs(way) / Screen.Height;
        }
    }

    static WorldSpaceNavSpotCursor Cursor =>
        Squads.selected!.GetBelow<JoystickMoveAbility>(inactive: true)!.GetBelow<WorldSpaceNavSpotCursor>(inactive: true)!;

    void Press(params ReadOnlySpan<PadButton> buttons)
    {
        foreach (var button in buttons)
        {
            InputQueue.Press(pad, button);
            play.Frames(2);
            InputQueue.Release(pad, button);
            play.Frames(2);
        }
    }

    public void Dispose()
    {
        InputQueue.Disconnect(pad);
        play.Frames(2);
        LevelPauser.Instance.SetPaused(false);    // the pad's loss has paused the battle
        play.Seconds(1);
    }
}
