using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;
using static Varnhold.Skerrywar.UserSettings;

namespace Tests.Game;

/// <summary>What a pointer does on an island besides choosing and sending a squad.</summary>
public sealed class NavigatorTests : IClassFixture<OpenedIsland>, IDisposable
{
    readonly Play play;
    readonly CursorBehaviour before = Profile.settings.cursorBehaviour;
    readonly Island island = IslandGameplayManager.Instance.currentIsland.Target!;
    readonly EnglishSquad squad;

    public NavigatorTests(OpenedIsland opened)
    {
        play = opened.play;
        Squads.SelectSquad(null, playSound: false);
        // A squad that an earlier test has sent off would walk away from the pointer.
        play.Until(static () => Squads.squads.All(static s => !((EnglishSquad)s).HeroAgent!.body.moving));
        for (var turn = 0; ; turn++)
        {
            play.Seconds(0.5);
            var squads = Squads.squads.Cast<EnglishSquad>();
            if (squads.FirstOrDefault(s => s.CanTakeOrders && Squads.PickSquad(OnScreen(s), out _, out _) == s) is { } seen)
            {
                squad = seen;
                break;
            }
            Assert.True(turn < 6, "All squads hide");
            LevelCamera.Instance.Yaw += 60;
        }
    }

    static SquadSelector Squads => IslandGameplayManager.Instance.squadSelector;

    static Vector2 OnScreen(Vector3 place) => LevelCamera.Instance.Camera.WorldToScreen(place).XY();

    static Vector2 OnScreen(EnglishSquad squad) => OnScreen(squad.HeroAgent!.worldPosition + new Vector3(0, 0.1f, 0));

    static Vector2 OnScreen(NavSpot spot) => OnScreen(spot.Transform.Position);

    /// <summary>Moves the mouse or finger to a place, where it stays for a moment.</summary>
    void PointAt(Vector2 place)
    {
        InputQueue.MoveMouse(place);
        play.Frames(2);
    }

    void Choose()
    {
        Squads.SelectSquad(squad, playSound: false);
        play.Seconds(1);    // the camera leans towards the squad
    }

    NavSpot Free() => island.navSpotter.spots.First(spot => !spot.HasController() && NavSpot.FindAtScreenPoint(OnScreen(spot)) == spot);

    /// <summary>The mark on a spot.</summary>
    static TargetNavSpot Mark(NavSpot spot) =>
        IslandGameplayManager.Instance.navigatorNavSpotPool.Object.AllBelow<TargetNavSpot>(inactive: true)
            .Single(mark => mark.GetNavSpot() == spot);

    [Fact]
    public void With_one_button_a_click_chooses_and_the_next_one_sends()
    {
        Profile.settings.cursorBehaviour = CursorBehaviour.OneButton;
        play.Click(OnScreen(squad));
        Assert.Equal(squad, Squads.selected);
        play.Seconds(1);
        var spot = Free();
        play.Click(OnScreen(spot));
        Assert.Equal((null, spot), (Squads.selected, squad.navSpotController.NavSpot));
    }

    [Fact]
    public void With_two_buttons_a_click_on_the_chosen_squad_or_beside_all_lets_go()
    {
        Profile.settings.cursorBehaviour = CursorBehaviour.TwoButton;
        var home = squad.navSpotController.NavSpot;
        Choose();
        play.Click(OnScreen(squad));
        Assert.Null(Squads.selected);
        Choose();
        PointAt(new(5, 5));    // a place in the sea
        play.Press(PointerButton.Right);
        Assert.Equal((null, home), (Squads.selected, squad.navSpotController.NavSpot));
        PointAt(OnScreen(Free()));
        play.Press(PointerButton.Right);    // with no squad chosen, it does nothing
        Assert.All(Squads.squads, static s => Assert.False(((EnglishSquad)s).IsSelected));
    }

    [Fact]
    public void A_finger_on_the_squads_own_spot_lets_go()
    {
        Profile.settings.cursorBehaviour = CursorBehaviour.Touch;
        var home = squad.navSpotController.NavSpot!;
        Choose();
        PointAt(OnScreen(Free()));
        Assert.All(island.navSpotter.spots, static spot => Assert.Equal(0, Mark(spot).hover));    // fingers don't hover
        var place = OnScreen(squad);
        InputQueue.BeginTouch(1, place);
        play.Frames(3);
        InputQueue.EndTouch(1, place);
        play.Frames(2);
        Assert.Equal((null, home), (Squads.selected, squad.navSpotController.NavSpot));
    }

    [Fact]
    public void A_finger_that_stays_on_a_spot_is_asked_what_it_wants()
    {
        Screen.SetSize(1280, 720);
        Profile.settings.cursorBehaviour = CursorBehaviour.Touch;
        var confirmer = IslandUIManager.Current.GetBelow<TouchMoveConfirmer>(inactive: true)!;
        var (home, confirming) = (squad.navSpotController.NavSpot!, IslandGameplayManager.Instance.islandStateTree.confirmState);
        Choose();
        var free = Free();
        Hold(free);
        Assert.Equal((squad, home, true), (Squads.selected, squad.navSpotController.NavSpot, confirming.IsActive));
        Assert.Equal((true, false, false), Choices());
        Assert.Equal(free, confirmer.targetSpot);
        play.Click(OnScreen(free) + new Vector2(0, -2));    // an order by a tap closes the question
        Assert.Equal((null, free, false), (Squads.selected, squad.navSpotController.NavSpot, confirming.IsActive));

        var other = Squads.squads.Cast<EnglishSquad>().First(s => s != squad && s.CanTakeOrders
            && NavSpot.FindAtScreenPoint(OnScreen(s.navSpotController.NavSpot!)) == s.navSpotController.NavSpot);
        var taken = other.navSpotController.NavSpot!;
        Choose();
        Hold(taken);
        Assert.Equal((true, true, true), Choices());
        play.Save("menus/touch-confirmation");
        Press(confirmer.swapButton);
        Assert.Equal((taken, free, false), (squad.navSpotController.NavSpot, other.navSpotController.NavSpot, confirming.IsActive));

        Choose();
        Hold(free);
        Press(confirmer.selectButton);
        Assert.Equal((other, false), (Squads.selected, confirming.IsActive));

        // A squad that has lost its hero can make room, but nobody leads it any more.
        Choose();
        free = Free();
        var lost = Battle.BattlefieldTest.Recruit(island.playerFaction, free, size: 3);
        Hold(free);
        Assert.Equal((true, true, true), Choices());
        lost.HeroAgent!.alive.Deactivate();
        play.Frames(2);
        Assert.Equal((true, true, false), Choices());
        lost.Object.Destroy();
        Screen.SetSize(320, 180);

        (bool, bool, bool) Choices() => (confirmer.moveButton.Active, confirmer.swapButton.Active, confirmer.selectButton.Active);

        void Press(SceneObject button)
        {
            play.Click(button.Transform.Position.XY());
            play.Seconds(0.3);
        }

        void Hold(NavSpot spot)
        {
            InputQueue.BeginTouch(1, OnScreen(spot));
            play.Seconds(0.8);
            InputQueue.EndTouch(1, OnScreen(spot));
            play.Frames(2);
        }
    }

    [Fact]
    public void The_spots_light_up_while_a_squad_is_chosen_and_most_below_the_pointer()
    {
        Profile.settings.cursorBehaviour = CursorBehaviour.TwoButton;
        var spot = Free();
        Assert.Equal(0, spot.GetHighlightColor().A);
        Choose();
        spot = Free();
        PointAt(new(5, 5));
        play.Seconds(1);
        var calm = spot.GetHighlightColor().A;
        Assert.InRange(calm, 0.1f, 0.5f);
        PointAt(OnScreen(spot));
        play.Seconds(1);
        Assert.InRange(spot.GetHighlightColor().A, calm * 2, 1);

        // A press that turns the camera gives no order.
        InputQueue.Press(PointerButton.Left);
        play.Frames();
        for (var i = 0; i < 30; i++) PointAt(OnScreen(spot) + new Vector2(2 * i, 0));
        Assert.Equal(0, Mark(spot).hover, 0.05f);
        InputQueue.Release(PointerButton.Left);
        play.Frames(2);
        Assert.Equal(squad, Squads.selected);

        Squads.SelectSquad(null, playSound: false);
        play.Seconds(2);
        Assert.All(island.navSpotter.spots, static s => Assert.False(Mark(s).Object.Active));
    }

    [Fact]
    public void The_ground_does_not_hide_the_ring_below_the_pointer()
    {
        Screen.SetSize(1280, 720);
        Choose();
        var seen = new List<int>();
        foreach (var spot in island.navSpotter.spots.Where(s => !s.HasController()
            && Ring(s).All(place => NavSpot.FindAtScreenPoint(OnScreen(place)) == s)).Take(8))
        {
            PointAt(OnScreen(spot));
            for (var i = 0; i < 4; i++) GameLoop.Frame(0.1);
            var picture = play.Picture;
            seen.Add(Ring(spot).Count(place => IsOrange(picture, OnScreen(place))));
        }
        Screen.SetSize(320, 180);
        Assert.Contains(16, seen);    // houses and people hide parts of some

        static Vector3[] Ring(NavSpot spot) =>
            [.. Enumerable.Range(0, 16)
                .Select(i => spot.Transform.Position + Vector3.Transform(new(0, 0.05f, 0.39f), Maths.Euler(0, i * 22.5f, 0)))];

        // Looks around the pixel as well, because the line is thin.
        static bool IsOrange(Texture picture, Vector2 place)
        {
            for (var i = 0; i < 9; i++)
            {
                var colour = picture.Pixels[((int)place.Y + i / 3 - 1) * picture.Width + (int)place.X + i % 3 - 1];
                if (colour.R - colour.B > 130) return true;
            }
            return false;
        }
    }

    [Fact]
    public void A_squad_may_go_while_it_is_pointed_at()
    {
        Profile.settings.cursorBehaviour = CursorBehaviour.TwoButton;
        PointAt(OnScreen(squad));
        Assert.True(squad.hoverState.isActive);
        var place = OnScreen(squad);
        squad.Object.Destroy();
        play.Frames(3);
        play.Click(place);
        Assert.NotEqual(squad, Squads.selected);
    }

    public void Dispose() => Profile.settings.cursorBehaviour = before;
}
