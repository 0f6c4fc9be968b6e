using Tests.Game;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.Battle;

/// <summary>With each device the player chooses an ability, aims it and sets it off.</summary>
public sealed class AimingTests(OpenedIsland island) : IClassFixture<OpenedIsland>, IDisposable
{
    readonly Play play = island.play;
    readonly Gamepad pad = new("Pad", 1, 2);

    static SquadSelector Squads => IslandGameplayManager.Instance.squadSelector;

    static EnglishSquad Squad =>
        Squads.squads.Cast<EnglishSquad>().First(static squad => squad.upgradeManager.FindUpgrade<MineAbility>() is not null);

    static MineAbility Ability => Squad.upgradeManager.FindUpgrade<MineAbility>()!;

    /// <summary>Number of the ability's button among those that are seen.</summary>
    static int Number =>
        Squad.upgradeManager.OfType<ActiveAbility>()
            .Where(static a => a.IsButtonShown && a is not EvacuateAbility).ToList().IndexOf(Ability);

    static Vector2 OnScreen(NavSpot spot) => LevelCamera.Instance.Camera.WorldToScreen(spot.Transform.Position).XY();

    public void Dispose()
    {
        Squads.SelectSquad(null, playSound: false);
        InputQueue.Disconnect(pad);
        play.Frames(2);
        LevelPauser.Instance.SetPaused(false);    // the pad's loss has paused the battle
    }

    void Ready()
    {
        // A hero who still stands where he has buried the last mine would be done with the next one at once
        play.Until(static () => Ability is { IsIdle: true } && Squad.HeroAgent!.orderDistance < 0.3f, frame: 0.05);
        if (Ability.chargesLeft == 0) Ability.AddCharges(1);
        Squads.SelectSquad(Squad, playSound: false);
        play.Seconds(1);    // until the camera has come to the squad
    }

    NavSpot VisibleTarget() => VisibleSpot(static spot => spot != Squad.HeroNavSpot && IsTarget(spot));

    /// <summary>Turns the island until such a spot can be seen.</summary>
    NavSpot VisibleSpot(Func<NavSpot, bool> isMeant)
    {
        for (var turn = 0; turn < 4; turn++, LevelCamera.Instance.Yaw += 90)
        {
            play.Seconds(1);    // until the view and the faces over the squads have stopped gliding: a click on one chooses its squad
            foreach (var spot in Squad.HeroNavSpot!.navSpotter.spots)
                if (isMeant(spot) && NavSpot.FindAtScreenPoint(OnScreen(spot)) == spot && !IsBehindSquad(OnScreen(spot))) return spot;
        }
        throw new InvalidOperationException("All of them hide");
    }

    /// <summary>Whether a click there would choose another squad, also one that is only near.</summary>
    static bool IsBehindSquad(Vector2 place) => Squads.PickSquad(place, out _, out _) is { } squad && squad != Squads.selected;

    static bool IsTarget(NavSpot spot)
    {
        var reason = ITargeter.noReason;
        return Ability.targeter.IsTargetable(Squad.HeroNavSpot!, spot, ref reason);
    }

    void IsUsed() => Assert.True(Ability.IsActive && Squads.selected is null && Squad.upgradeManager.focusedAbility is null);

    static Key KeyOf(int number) => ((Key[])[Key.Z, Key.C, Key.V, Key.B])[number];

    static Vector2 ButtonOnScreen => Scenes.Every<ActiveAbilityButton>().Single(static b => b.Ability == Ability).Transform.Position.XY();

    [Fact]
    public void With_keys_and_the_mouse()
    {
        Ready();
        play.Press(KeyOf(Number));
        play.Click(OnScreen(VisibleTarget()));
        IsUsed();
    }

    [Fact]
    public void With_keys_alone_and_not_again_while_it_is_under_way()
    {
        Ready();
        var charges = Ability.chargesLeft;
        Aim();
        IsUsed();
        Squads.SelectSquad(Squad, playSound: false);
        Aim();
        Assert.Equal(charges - 1, Ability.chargesLeft);

        void Aim()
        {
            play.Press(KeyOf(Number));
            foreach (var arrow in (Key[])[Key.Left, Key.Right, Key.Down, Key.Up])
            {
                if (Ability.HoveredTarget is not null) break;
                play.Press(arrow, frames: 3);
                play.Seconds(0.3);
            }
            play.Press(Key.Enter);
        }
    }

    [Fact]
    public void No_target_lies_behind_the_buttons_and_what_is_said_over_them()
    {
        const float buttons = 0.3f;
        var camera = LevelCamera.Instance;
        var (width, place) = (camera.GetViewWidth(), camera.PanPosition);
        for (var turn = 0; turn < 4; turn++, camera.Yaw += 90)
        {
            camera.SetViewWidth(8);
            camera.PanPosition = Squad.HeroAgent!.worldPosition with { X = 0, Z = 0 } + 2 * Vector3.UnitY;    // the squad is far below
            Ready();
            play.Press(KeyOf(Number));
            play.Seconds(1);
            Assert.All(Squad.HeroNavSpot!.navSpotter.spots.Where(IsTarget), static spot =>
                Assert.InRange(OnScreen(spot).Y / Screen.Height, buttons, 1));
            Squads.SelectSquad(null, playSound: false);
            play.Seconds(1);
        }
        camera.SetViewWidth(width);
        camera.PanPosition = place;
    }

    [Fact]
    public void With_the_mouse_alone()
    {
        Ready();
        play.Click(ButtonOnScreen);
        Assert.True(Ability.IsFocused);
        play.Click(OnScreen(VisibleTarget()));
        IsUsed();
    }

    [Fact]
    public void A_click_on_another_squad_chooses_that_squad()
    {
        Ready();
        play.Press(KeyOf(Number));
        play.Seconds(1);    // until all targets are in sight
        EnglishSquad? other;
        for (var turn = 0; (other = SquadInSight()) is null; turn++, LevelCamera.Instance.Yaw += 30, play.Seconds(0.5))
            Assert.True(turn < 12, "All other squads hide, or can be aimed at");
        play.Click(OnScreen(other.HeroNavSpot!));
        Assert.Equal((other, false), (Squads.selected, Ability.IsFocused));

        static EnglishSquad? SquadInSight() =>
            Squads.squads.Cast<EnglishSquad>().FirstOrDefault(static squad => squad != Squad && !IsTarget(squad.HeroNavSpot!)
                && Squads.PickSquad(OnScreen(squad.HeroNavSpot!), out _, out var isDirectHit) == squad && isDirectHit);
    }

    [Fact]
    public void A_click_on_a_place_that_is_no_target_says_why()
    {
        Ready();
        play.Press(KeyOf(Number));
        play.Press(Key.Enter);    // aims at nothing yet
        Assert.True(Ability.IsFocused);
        var beyond = OnScreen(VisibleSpot(static spot => spot != Squad.HeroNavSpot && !IsTarget(spot)));
        InputQueue.MoveMouse(beyond);
        play.Frames(3);
        Assert.Equal("", Ability.GetNotificationTerm());
        play.Click(beyond);
        Assert.Equal((true, ITargeter.outOfReach), (Ability.IsFocused, Ability.GetNotificationTerm()));
        InputQueue.MoveMouse(OnScreen(VisibleTarget()));
        play.Frames(3);
        Assert.Equal("", Ability.GetNotificationTerm());
    }

    [Fact]
    public void A_click_beside_the_places_for_a_leap_does_not_say_that_there_are_none()
    {
        var leap = Squads.squads.Cast<EnglishSquad>().Select(static squad => squad.upgradeManager.FindUpgrade<PlungeAttackAbility>())
            .First(static leap => leap is not null)!;
        var squad = leap.squad;
        var edge = squad.HeroNavSpot!.navSpotter.spots.First(from => from.navSpotter.spots.Exists(to => IsBelow(from, to)));
        SquadOrders.OrderMove(squad, edge);
        play.Until(() => squad.HeroNavSpot == edge, frame: 0.05);
        Squads.SelectSquad(squad, playSound: false);
        play.Seconds(1);
        play.Click(Scenes.Every<ActiveAbilityButton>().Single(button => button.Ability == leap).Transform.Position.XY());
        play.Click(OnScreen(VisibleSpot(spot => spot.IsBeside(edge) && !IsBelow(edge, spot))));
        Assert.Equal((true, true, ITargeter.outOfReach), (leap.CanActivate, leap.IsFocused, leap.GetNotificationTerm()));

        bool IsBelow(NavSpot from, NavSpot to)
        {
            var reason = ITargeter.noReason;
            return leap.targeter.IsTargetable(from, to, ref reason);
        }
    }

    [Fact]
    public void With_a_finger()
    {
        Ready();
        Tap(ButtonOnScreen);
        Assert.True(Ability.IsFocused);
        Tap(OnScreen(VisibleTarget()));
        IsUsed();

        void Tap(Vector2 place)
        {
            InputQueue.BeginTouch(1, place);
            play.Frames();
            InputQueue.EndTouch(1, place);
            play.Frames(2);
        }
    }

    [Fact]
    public void With_a_gamepad()
    {
        Ready();
        InputQueue.Connect(pad);
        for (var i = 0; i < 6 && !Ability.IsFocused; i++) Press(PadButton.Right);
        Assert.True(Ability.IsFocused);
        for (var i = 0; i < 8 && Ability.HoveredTarget is null; i++)
        {
            var (x, y) = MathF.SinCos(i * MathF.Tau / 8);
            Tilt(x, y);
            Tilt(0, 0);
            play.Seconds(0.3);
        }
        Press(PadButton.South);
        IsUsed();

        void Press(PadButton button)
        {
            InputQueue.Press(pad, button);
            play.Frames(2);
            InputQueue.Release(pad, button);
            play.Frames(2);
        }

        void Tilt(float x, float y)
        {
            InputQueue.Tilt(pad, PadAxis.LeftX, x);
            InputQueue.Tilt(pad, PadAxis.LeftY, y);
            play.Frames(2);
        }
    }
}
