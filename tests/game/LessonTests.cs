using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Tutorial;
using Varnhold.Skerrywar.UI;

namespace Tests.Game;

/// <summary>A new player's first battle, which teaches him what he has not done yet.</summary>
public sealed class LessonTests : IDisposable
{
    readonly Gamepad pad = new("Pad", 1, 2);
    readonly Play play;
    double? landedAt;

    static IslandGameplayManager Battle => IslandGameplayManager.Instance;

    static Island Island => Battle.currentIsland.Target!;

    static EnglishSquad Squad => (EnglishSquad)Battle.squadSelector.squads[0];

    static string Hint => IslandUIManager.Current.NotificationManager.GetBelow<IslandUINotification>()?.Term ?? "";

    public LessonTests()
    {
        Settings.Open(null);
        play = new("--size", "960x480") { isHidden = true };
        AllScenes.hasPlayer = false;    // the title sails on by itself
        play.WaitForBattle(() =>
        {
            AllScenes.hasPlayer = true;
            if (ChartRoad.hasLanded) landedAt ??= Time.RealNow;
        });
        play.Frames(3);
        InputQueue.Connect(pad);
    }

    public void Dispose()
    {
        AllScenes.hasPlayer = true;
        play.Dispose();
    }

    static Vector2 OnScreen(Vector3 place) => LevelCamera.Instance.Camera.WorldToScreen(place).XY();

    static Vector2 HeroOnScreen => OnScreen(Squad.HeroAgent!.worldPosition + new Vector3(0, 0.1f, 0));

    static Vector3 Halo => Scenes.First<TutorialHalo>()!.GetBelow<Billboard>()!.Transform.Parent!.Position;

    static Vector2 HaloOnScreen => OnScreen(Halo);

    static bool AreRaidersAshore => Island.enemyFaction.agents.Exists(static raider => raider.navPos.hasIsland);

    static void CloseCard()
    {
        if (BattleNewEnemyUIMenu.instance.isOpen) BattleNewEnemyUIMenu.instance.OnSureBtnClick();
    }

    /// <summary>Waits until the first ship lies offshore. Its raiders are introduced on their way. No other one follows.</summary>
    void WaitForShip()
    {
        play.Until(static () => BattleNewEnemyUIMenu.instance.isOpen, seconds: 60, frame: 0.05);
        Assert.Contains(Island.raid.waves[0].landings, static landing => landing.ship is { IsRunning: true });
        Scenes.First<RaidDriver>()!.Destroy();    // hints wait while a ship is near, and the next one may come at any time
        CloseCard();
        play.Until(static () => Island.raidsPaused, seconds: 60, frame: 0.05);
    }

    [Fact]
    public void A_new_player_sees_his_island_before_anything_covers_it_and_the_glide_of_the_view_teaches_nothing()
    {
        Assert.InRange(Time.RealNow - landedAt!.Value, 2.7, 10);
        Use("mouse");
        play.Seconds(1);
        Assert.Equal((false, "UI/Guide/RotateMouse"), (BattleNewEnemyUIMenu.instance.isOpen, Hint));
        Assert.Equal(0, StoredPreferences.GetInt(PlayerPrefKey.FirstSteps));
    }

    /// <summary>The same lesson with each device, in a strip of pictures.</summary>
    [Theory]
    [InlineData("mouse")]
    [InlineData("touch")]
    [InlineData("pad")]
    public void Each_device_has_its_own_signs_and_one_order_ends_the_lesson(string device)
    {
        List<Texture> strip = [];
        Use(device);
        play.Seconds(1);
        Keep();
        Assert.Equal(device switch { "mouse" => "UI/Guide/RotateMouse", "touch" => "UI/Guide/RotateTouch", _ => "UI/Guide/Rotate" }, Hint);
        LevelCamera.Instance.Yaw += 25;
        play.Seconds(2);
        Keep();
        Assert.Equal(device switch { "mouse" => "UI/Guide/ZoomMouse", "touch" => "UI/Guide/ZoomTouch", _ => "UI/Guide/Zoom" }, Hint);

        WaitForShip();
        var ships = Island.raid.waves[0].landings.Select(static landing => landing.ship!).ToArray();
        var raiders = ships.SelectMany(static ship => ship.PassengerSquad!.agents).ToArray();
        play.Seconds(1);
        Keep();
        Assert.Equal(device switch { "mouse" => "UI/Guide/SelectMouse", "touch" => "UI/Guide/SelectTouch", _ => "UI/Guide/Select" }, Hint);
        Choose();
        play.Seconds(1.5);
        Keep();
        Assert.Equal(device switch { "mouse" => "UI/Guide/MoveMouse", "touch" => "UI/Guide/MoveTouch", _ => "UI/Guide/MovePad" }, Hint);
        Assert.Equal((Squad, 1f), (Battle.squadSelector.selected, Time.Scale));
        Send();
        play.Seconds(0.7);
        Keep();
        Artifacts.Save(Artifacts.Sheet(strip, columns: 1), "lesson/" + device);
        Assert.Equal("UI/Guide/Defend", Hint);
        Assert.False(Island.raidsPaused || Battle.islandStateTree.tutorialState.IsActive);
        Assert.True(FirstSteps.AreLearnt(FirstStep.Orders | FirstStep.Turning) && !FirstSteps.AreLearnt(FirstStep.Nearing));
        var isTaughtToZoom = false;
        WatchUntil(() => Hint != "UI/Guide/Defend" && ships[0].TimeToLanding < 2.5f);
        Assert.Equal("", Hint);    // the beach is what matters
        foreach (var raider in raiders) raider.Despawn();
        WatchUntil(() => isTaughtToZoom);    // that is still to be learnt

        void WatchUntil(Func<bool> condition) => play.Until(() =>
        {
            isTaughtToZoom |= Hint.StartsWith("UI/Guide/Zoom", StringComparison.Ordinal);
            return condition();
        }, frame: 0.05);

        void Keep() => strip.Add(play.Picture);

        void Choose()
        {
            if (device == "mouse") play.Click(HeroOnScreen);
            else if (device == "touch") Tap(HeroOnScreen);
            else Press(PadButton.RightShoulder);
        }

        void Send()
        {
            var place = HaloOnScreen;
            if (device == "touch") Tap(place);
            else if (device == "mouse")
            {
                InputQueue.MoveMouse(place);
                play.Frames(2);
                play.Press(PointerButton.Right);
            }
            else
            {
                InputQueue.Tilt(pad, PadAxis.LeftY, 1);
                play.Seconds(0.4);
                InputQueue.Tilt(pad, PadAxis.LeftY, 0);
                play.Frames(3);
                Press(PadButton.South);
            }
        }
    }

    [Fact]
    public void The_first_ship_is_seen_coming_and_the_lesson_marks_its_beach()
    {
        Use("mouse");
        WaitForShip();
        var landing = Island.raid.waves[0].landings[0];
        Assert.True(new Rect(0, 0.05f, 1, 0.9f).Contains(Seen(landing.ship!.Transform.Position)), "The first ship is out of sight");
        play.Click(HeroOnScreen);
        play.Seconds(1.5);
        Assert.InRange(Vector3.Distance(Halo, landing.spot.worldPosition), 0, 1);

        static Vector2 Seen(Vector3 place) => LevelCamera.Instance.Camera.WorldToViewport(place).XY();
    }

    [Fact]
    public void Who_chooses_a_squad_by_himself_is_told_how_to_send_it_and_then_goes_on_learning()
    {
        Use("mouse");
        play.Seconds(1);
        Assert.Equal("UI/Guide/RotateMouse", Hint);
        play.Click(HeroOnScreen);
        play.Seconds(2);
        Assert.Equal("UI/Guide/MoveMouse", Hint);
        SquadOrders.OrderMove(Squad, Island.navSpotter.spots.First(static spot => !spot.HasController()));
        play.Seconds(1);
        Assert.Equal("UI/Guide/Defend", Hint);
        play.Seconds(3);
        Assert.Equal("UI/Guide/ZoomMouse", Hint);
    }

    [Fact]
    public void Who_gives_an_order_unasked_has_learnt_that_alone()
    {
        var goal = Island.navSpotter.spots.First(static spot => !spot.HasController());
        Battle.squadSelector.SelectSquad(Squad, playSound: false);
        play.Frames();
        SquadOrders.OrderMove(Squad, goal);
        play.Seconds(1);
        Assert.Equal(("UI/Guide/Defend", false), (Hint, Battle.islandStateTree.tutorialState.IsActive));
        Assert.Equal((int)FirstStep.Orders, StoredPreferences.GetInt(PlayerPrefKey.FirstSteps));
        play.Until(static () =>    // whether he looks around or not
        {
            CloseCard();
            return Island.raid.waves[0].landings[0].ship is { landed: true };
        }, seconds: 60, frame: 0.05);
        Island.raidsPaused = true;    // by somebody who works on the island's looks
        play.Frames(2);
        Assert.True(Island.raidsPaused);
    }

    [Fact]
    public void A_hint_that_a_menu_covers_comes_back_however_often()
    {
        Use("mouse");
        play.Seconds(1);
        for (var i = 0; i < 5; i++)
        {
            Assert.Equal("UI/Guide/RotateMouse", Hint);
            LevelPauser.Instance.SetPaused(true);
            play.Seconds(1);
            Assert.Equal("", Hint);
            LevelPauser.Instance.SetPaused(false);
            play.Seconds(1);
        }
    }

    [Fact]
    public void Ships_do_not_wait_for_ever_and_no_hint_covers_a_menu_or_a_fight()
    {
        WaitForShip();
        play.Seconds(1);    // until the hint before has faded
        Assert.StartsWith("UI/Guide/Select", Hint, StringComparison.Ordinal);
        LevelPauser.Instance.SetPaused(true);
        play.Seconds(1);
        Assert.Equal("", Hint);
        LevelPauser.Instance.SetPaused(false);
        play.Seconds(1);
        Assert.StartsWith("UI/Guide/Select", Hint, StringComparison.Ordinal);
        play.Until(static () => !Island.raidsPaused, seconds: 61, frame: 0.1);
        play.Until(static () => AreRaidersAshore, frame: 0.05);
        play.Seconds(1);
        Assert.Equal((true, ""), (AreRaidersAshore, Hint));
    }

    void Use(string device)
    {
        if (device == "mouse") InputQueue.MoveMouse(new(30, 200));
        else if (device == "touch") Tap(new(30, 200));
        else Press(PadButton.Back);
        play.Frames(2);
    }

    void Tap(Vector2 place)
    {
        InputQueue.BeginTouch(1, place);
        play.Frames(3);
        InputQueue.EndTouch(1, place);
        play.Frames(2);
    }

    void Press(PadButton button)
    {
        InputQueue.Press(pad, button);
        play.Frames(3);
        InputQueue.Release(pad, button);
        play.Frames(2);
    }
}
