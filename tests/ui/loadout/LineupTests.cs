using Proto;
using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>Who goes into a battle, from the chart to the landing, with the game's own server.</summary>
public sealed class LineupTests : IDisposable
{
    readonly Play play;

    static LoadoutUI Screen => LoadoutUI.instance;

    static LoadoutUIListBanner[] Banners => [.. Screen.AllBelow<LoadoutUIListBanner>(inactive: true)];

    static IEnumerable<int> Lineup => Banners.Select(static banner => banner.hero?.id ?? 0);

    static IslandGameplayManager Battle => IslandGameplayManager.Instance;

    static IEnumerable<int> Ashore =>
        Battle.currentIsland.Target!.playerFaction.squads.OfType<EnglishSquad>().Select(static squad => squad.hero!.id);

    static long Bread => (long)DataManager.Player!.GetPhysical().count;

    public LineupTests()
    {
        Settings.Open(null);    // nobody has been sent anywhere yet
        play = new("--size", "320x180") { isHidden = true };
    }

    public void Dispose() => play.Dispose();

    /// <summary>Wins some islands, and sails to the next one.</summary>
    void SailTo(int place, int won)
    {
        play.OpenChart();
        Conquest.Win(won, play.WaitFor);
        CampaignMapUI.instance.Choose(CampaignManager.Instance.GetCampaign()!.levels[place]);
        play.WaitFor(static () => LoadoutUI.hasInstance && Screen.isOpen);
    }

    static void Click(SceneObject under, string name) =>
        under.AllBelow<UIClickable>().First(button => button.Name == name).OnClick();

    static void Defend() => Click(Screen.Object, "Defend");

    [Fact]
    public void Exactly_those_who_were_chosen_defend_the_island_and_go_again_next_time()
    {
        SailTo(place: 1, won: 1);
        Assert.Equal(ConfigInfo.Of(Setting.FirstHeroes).Order().Append(0), Lineup.OrderBy(static id => id == 0 ? int.MaxValue : id));
        var (gone, stays) = (Banners[0].hero!.id, Banners[2].hero!.id);

        InputQueue.Press(Key.LeftShift);
        play.Frames(2);
        InputQueue.Release(Key.LeftShift);
        Assert.Equal(1, Time.Scale);

        // The player can look around meanwhile. Arrow keys are for the banners.
        play.WaitFor(static () => ChartRoad.hasLanded);
        var yaw = LevelCamera.Instance.Yaw;
        play.Press(Key.Left, 5);
        play.Seconds(1);
        Assert.Equal(yaw, LevelCamera.Instance.Yaw);
        play.Press(Key.A, 5);
        play.Seconds(1);
        Assert.NotEqual(yaw, LevelCamera.Instance.Yaw);

        Banners[0].button.OnClick();
        var popup = LoadoutReplacePopup.instance;
        Click(popup.Object, "Entry");    // nobody else is free
        Assert.Equal((0, false), (Lineup.First(), popup.isOpen));
        Banners[3].button.navigable!.ConsumeNavigation(Vector2.UnitX);
        Banners[3].button.navigable!.ConsumeNavigation(Vector2.UnitX);    // nobody again
        Assert.Equal(0, Lineup.Last());
        var chosen = Lineup.Where(static id => id > 0).ToList();
        Assert.DoesNotContain(gone, chosen);

        var bread = Bread;
        play.Frames();
        Defend();
        Defend();    // the second press does nothing
        play.WaitForBattle();
        Assert.Equal(chosen, Ashore);
        Assert.Equal(bread - 5, Bread);

        Battle.levelLeaver.RestartLevel();
        play.Until(static () => !Screen.isOpen);
        play.WaitFor(static () => Screen.isOpen);
        Assert.Equal([.. chosen, 0, 0], Lineup);
        Assert.Contains(stays, Lineup);
    }

    [Fact]
    public void Who_is_refused_a_battle_is_told_why_and_can_choose_anew()
    {
        SailTo(place: 1, won: 1);
        var level = Battle.currentIsland.Target!.levelNode.levelState.levelTopology!.levelSetting;
        level.index = 9;    // nobody can sail there yet
        play.Frames();
        Defend();
        level.index = 2;
        play.WaitFor(static () => Battle.battleState == IslandGameplayManager.BattleState.NOT_ACTIVE);
        var tips = TipManager.Instance.AllBelow<Label>().Select(static label => label.Value);
        Assert.Contains(LocalizationHelpers.Translate("Error/3"), tips);
        Assert.True(Screen.isOpen);
        play.WaitForBattle();
        Assert.Equal(3, Ashore.Count());
    }

    [Fact]
    public void Without_bread_or_with_tired_heroes_nobody_leaves_at_once()
    {
        SailTo(place: 1, won: 1);
        var player = DataManager.Player!;
        player.GetPhysical().count = 4;
        play.Frames();
        Defend();
        Assert.Equal(IslandGameplayManager.BattleState.NOT_ACTIVE, Battle.battleState);
        Assert.Contains(new Words("LOADOUT/BREAD_IN").With("Minutes", "5").ToString(),
            TipsManagerUIMenu.Instance.AllBelow<Label>().Select(static label => label.Value));

        PhysicalAdCanvas.instance.SelectDefaultFocus();
        Assert.Equal("Close", (PhysicalAdCanvas.instance.focus as Component)?.Name);
        PhysicalAdCanvas.instance.CloseMenu();

        player.GetPhysical().count = 5;
        Banners[0].hero!.harbinger!.SetVitality(5);
        Banners[1].hero!.harbinger!.SetVitality(20);
        Defend();
        var message = MessageBoxManagerUIMenu.instance;
        var tired = $"{Banners[0].hero!.GetLocalizedName()}, {Banners[1].hero!.GetLocalizedName()}";
        Assert.Contains($"{tired}\n{new Words("LOADOUT/TIRED").With("Number", "3")}\n{HarbingerData.MoraleRises}",
            message.AllBelow<Label>().Select(static label => label.Value));
        Click(message.Object, "Left");
        Assert.Equal((false, true), (message.isOpen, Screen.isOpen));
        Defend();
        Click(message.Object, "Right");
        Assert.Equal(IslandGameplayManager.BattleState.REQUESTING, Battle.battleState);
    }

    [Fact]
    public void A_hero_answers_a_click_on_his_banner()
    {
        SailTo(place: 1, won: 1);
        var (before, answer) = (Sounds.Book, $"Sfx/Voices/{Banners[0].hero!.harbinger!.voice!.index}/Select");
        Sounds.Book = new(("test.sound", $"event {answer}\n  loop 1\n  noise pink\n"));
        try
        {
            Banners[0].button.OnClick();
            Assert.True(Sounds.IsPlaying(answer));
        }
        finally { Sounds.Book = before; }
    }

    [Fact]
    public void Folded_stars_take_as_much_room_in_a_narrower_window()
    {
        SailTo(place: 1, won: 1);
        global::Engine.Screen.SetSize(400, 180);
        play.Frames(3);
        var stars = Screen.GetBelow<LoadoutFightTargetInfo>()!;
        stars.Get<UIClickable>()!.OnClick();
        play.Seconds(2);
        var width = ((RectTransform)stars.Transform).Size.X;
        global::Engine.Screen.SetSize(240, 180);
        play.Frames();
        Assert.Equal(width, ((RectTransform)stars.Transform).Size.X, 1f);
    }

    sealed class Cinema : AdService
    {
        public override bool IsReady(AdInfoItem film) => true;

        public override void Show(AdInfoItem film, string context, Action<bool> onEnd) => onEnd(false);
    }

    [Fact]
    public void Films_serve_whoever_is_in_the_line_up_now()
    {
        SailTo(place: 1, won: 1);
        ADManager.Instance.services.Add(new Cinema());
        var (banner, cheer) = (Banners[0], Screen.AllBelow<UIClickable>(inactive: true).First(static button => button.Name == "Cheer"));
        var hero = banner.hero!;
        banner.SetHero(null);
        hero.harbinger!.SetVitality(5);
        Assert.False(cheer.Object.Active);
        banner.SetHero(hero);
        Assert.True(cheer.Object.Active);
    }

    [Fact]
    public void An_island_with_all_its_stars_can_be_skipped()
    {
        SailTo(place: 0, won: 1);
        var player = DataManager.Player!;
        var (bread, coins) = (Bread, player.GetGold().count);
        var left = Screen.AllBelow<UIClickable>().First(static button => button.Name == "Skip").Object.Child("Counter")!.GetBelow<Text>()!;
        Assert.Equal("2", left.Value);
        Click(Screen.Object, "Skip");
        Click(MessageBoxManagerUIMenu.instance.Object, "Right");
        var rewards = LoadoutRewardUI.instance;
        play.WaitFor(() => rewards.isOpen);
        Assert.Equal((bread - 5, coins, "1"), (Bread, player.GetGold().count, left.Value));
        play.Save("lineup/skipped");
        Click(rewards.Object, "Take");
        play.WaitFor(() => !rewards.isOpen);
        Assert.True(player.GetGold().count > coins);
        Assert.True(Screen.isOpen);
    }

    [Fact]
    public void Who_has_left_skips_nothing_any_more_and_the_chart_answers()
    {
        SailTo(place: 0, won: 1);
        play.Seconds(1);
        var bread = Bread;
        Battle.levelLeaver.QuitToMap();
        play.Frames(3);
        Click(Screen.Object, "Skip");    // while the fog closes
        play.Until(static () => CampaignMapUI.instance.isOpen);
        Click(MessageBoxManagerUIMenu.instance.Object, "Right");
        for (var i = 0; i < 60; i++, Thread.Sleep(5)) play.Frames();
        Assert.True(CampaignMapUI.instance.isTop);
        Assert.Equal(bread, Bread);
        Assert.False(Screen.Object.Active);    // or it would flash up on the way to the next island
    }
}
