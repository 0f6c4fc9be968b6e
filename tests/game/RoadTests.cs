using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.Game;

/// <summary>Screens and islands come and go as often as the player likes.</summary>
public sealed class RoadTests
{
    [Fact]
    public void Music_is_heard_at_the_title_until_the_player_sets_sail()
    {
        Sounds.Load();
        using var play = new Play("--size", "320x180") { isHidden = true };
        play.Until(() => TitleMenu.hasInstance && TitleMenu.instance.isOpen);
        Assert.True(Sounds.IsPlaying("Mus/Menu"));
        Assert.Equal(double.NegativeInfinity, Mixer.LastBegun("Ticks"));    // nobody has touched anything yet
        TitleMenu.instance.Sail();
        play.WaitForBattle();
        Assert.False(Sounds.IsPlaying("Mus/Menu"));
    }

    [Fact]
    public void A_battle_can_be_begun_anew_and_left()
    {
        const string healing = "Sfx/House/Healing";
        Sounds.Load();
        using var play = Play.OnIsland(level: 1, hasRaiders: true);
        var manager = IslandGameplayManager.Instance;
        var (island, camera) = (manager.currentIsland.Target!, manager.levelCamera);
        var guests = (EnglishSquad)manager.squadSelector.squads[0];
        guests.agents[^1].LeaveSquad();
        guests.upgradeManager.FindUpgrade<ReplenishAbility>()!.UseOnHouse(island.village.houses[0].Get<SquadReplenishLocation>()!);
        play.Until(static () => Sounds.IsPlaying(healing), seconds: 60);
        manager.levelLeaver.RestartLevel();
        manager.levelLeaver.QuitToMap();    // too late, since the player is on the way already
        play.Until(() => FogVeil.Instance.isClosed);
        play.Until(() => FogVeil.amount == 0, seconds: 200, frame: 0.05);
        play.WaitForBattle();
        Assert.False(Sounds.IsPlaying(healing));
        Assert.Same(island, manager.currentIsland.Target);
        Assert.Equal(3, manager.squadSelector.squads.Count);
        var view = new Vector2(camera.Yaw, camera.GetViewWidth());

        manager.levelLeaver.QuitToMap();
        play.Until(() => !ChartRoad.hasLanded);
        play.Until(() => ChartRoad.hasLanded, seconds: 20_000, frame: 0.2);
        Assert.Same(island, manager.currentIsland.Target);    // the island was not won
        play.WaitForBattle();
        Assert.Equal(3, manager.squadSelector.squads.Count);
        Assert.InRange(Vector2.Distance(view, new(camera.Yaw, camera.GetViewWidth())), 0, 0.1f);    // seen as when it was begun anew
    }

    [Fact]
    public void Who_sails_on_in_a_hurry_waits_until_the_next_island_is_whole()
    {
        using var play = Play.OnIsland(level: 0, hasRaiders: true);
        var manager = IslandGameplayManager.Instance;
        var next = CampaignManager.Instance.GetCampaign()!.levels[1].proxy;
        manager.endOfLevel.ReportWon();
        play.WaitFor(() => next.state == IslandProxy.ProxyState.BuildQueue);
        manager.levelLeaver.ContinueAfterLevel();
        play.WaitFor(() => next.state == IslandProxy.ProxyState.Building);
        IslandGenerator.AddBlockers(this, null);
        play.Until(static () => !ChartRoad.hasLanded);
        play.Seconds(1);
        IslandGenerator.RemoveBlockers(this, null);
        play.WaitForBattle();
        Assert.Same(next, manager.currentIsland.Target!.levelNode.proxy);
    }

    [Fact]
    public void The_last_island_of_a_chapter_does_not_end_the_campaign()
    {
        using var play = Play.OnIsland(Chapters.LevelsOf(1).Count - 1, hasRaiders: true);
        var (manager, campaign) = (IslandGameplayManager.Instance, CampaignManager.Instance.GetCampaign()!);
        manager.endOfLevel.ReportWon();
        play.WaitFor(() => manager.endOfLevel.Result == LevelResult.Won);
        AllScenes.hasPlayer = true;
        manager.levelLeaver.ContinueAfterLevel();
        play.WaitForChart();
        Assert.Same(campaign, CampaignManager.Instance.GetCampaign());
        Assert.True(campaign.GetBelow<LinkSpawner>()!.isNextChapterOpen);
    }

    [Fact]
    public void Who_hurries_on_to_the_next_chapter_has_left_the_last_one()
    {
        using var play = Play.OnIsland(Chapters.LevelsOf(1).Count - 1, hasRaiders: true);
        var (manager, campaign, chart) = (IslandGameplayManager.Instance, CampaignManager.Instance.GetCampaign()!, CampaignMapUI.instance);
        manager.endOfLevel.ReportWon();
        play.WaitFor(() => manager.endOfLevel.Result == LevelResult.Won);
        AllScenes.hasPlayer = true;
        manager.levelLeaver.ContinueAfterLevel();
        play.Until(() => chart.isOpen);
        SceneChanger.ChangeChapter(2);
        play.WaitFor(() =>
        {
            Assert.False(chart.isOpen && CampaignManager.Instance.GetCampaign() == campaign);
            return chart.isOpen;
        });
        Assert.Equal(2, CampaignManager.Instance.GetCampaign()!.chapter);
    }

    [Fact]
    public void A_way_that_fails_can_be_taken_again()
    {
        using var play = Play.OnIsland(level: 0, hasRaiders: true);
        var level = IslandGameplayManager.Instance.currentIsland.Target!.levelNode.levelState;
        var topology = level.levelTopology;
        level.levelTopology = null;
        IslandGameplayManager.Instance.levelLeaver.QuitToMap();
        var message = MessageBoxManagerUIMenu.instance;
        play.Until(() => message.isOpen);
        play.ForgetErrors();
        level.levelTopology = topology;
        play.Seconds(0.5);    // until it can have been read
        play.Press(Key.Enter);
        play.Press(Key.Enter);
        Assert.False(message.isOpen);
        play.WaitForBattle();
    }

    [Fact]
    public void The_title_can_be_opened_again()
    {
        using var play = Play.OnIsland(level: 0, hasRaiders: true);
        for (var steps = IslandGameplayManager.Instance.LeaveSequence(reset: true); steps.MoveNext();) { }
        Scenes.Load(StartScene.Name, alone: true);
        play.WaitFor(static () => Scenes.First<TitleView>() is not null);    // menus are built beside the game
        Assert.Single(Scenes.Every<Varnhold.Skerrywar.Stack>());
    }

    /// <summary>Nothing that lives on may keep hold of a battle whose scene has ended.</summary>
    [Fact]
    public void Nothing_holds_on_to_battles_that_are_over()
    {
        const int battles = 30;
        using var play = Play.OnIsland(level: 1, hasRaiders: true);
        var listeners = InputPlayer.Get(0).Maps.Count;
        var ended = new List<WeakReference>();
        for (var i = 0; i < battles; i++)
        {
            LeaveBattle(play, ended);
            Scenes.Load(IslandGameplayManager.sceneName);
            play.Frames(3);
        }
        for (var i = 0; i < 3; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            play.Frames();
        }
        Assert.InRange(ended.Count(battle => battle.IsAlive), 0, 2);    // the island that still stands remembers who was there first
        Assert.Equal(listeners, InputPlayer.Get(0).Maps.Count);
    }

    [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
    static void LeaveBattle(Play play, List<WeakReference> ended)
    {
        ended.Add(new(IslandGameplayManager.Instance));
        Scenes.Unload(Scenes.Find(IslandGameplayManager.sceneName)!);
        play.Frames(2);
    }
}
