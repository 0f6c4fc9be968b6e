using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.Game;

public sealed class AttractTests : IDisposable
{
    const double frame = 1 / 20.0;

    readonly IReadOnlyList<string> words = CommandLine.Arguments;

    public AttractTests() => CommandLine.Arguments = ["attract"];

    public void Dispose() => CommandLine.Arguments = words;

    [Fact]
    public void A_battle_fights_by_itself_after_a_while_at_the_title_and_leaves_no_trace()
    {
        Sounds.Load();
        using var play = new Play("--size", "640x360");
        play.WaitFor(static () => TitleMenu.hasInstance && TitleMenu.instance.isTop && CampaignManager.Instance.GetCampaign() is not null
            && LoadingManager.Instance.Requests.Count == 0);
        var (save, stats) = (Profile.campaign, Profile.user.stats);
        var timeout = Scenes.First<Varnhold.Skerrywar.Timeout>()!;
        play.isHidden = true;
        InputQueue.MoveMouse(new(50, 50));
        play.Until(() => timeout.idleTime > timeout.timeOutTime - 1, seconds: 60, frame);
        InputQueue.MoveMouse(new(60, 50));
        play.Frames(2);
        Assert.Equal(0, timeout.idleTime, 0.1f);
        play.Until(() => timeout.timedOut, seconds: timeout.timeOutTime + 1, frame);

        play.WaitFor(static () => CinematicCamera.IsCinematicActive && FogVeil.amount == 0);
        var island = IslandGameplayManager.Instance.currentIsland.Target!;
        play.WaitFor(static () => IslandGameplayManager.Instance.islandStateTree.battleState.IsActive);    // squads come while fog opens
        var squads = island.playerFaction.squads.OfType<EnglishSquad>();
        var posts = squads.Select(static squad => (squad, spot: squad.navSpotController.NavSpot)).ToList();
        Assert.NotEmpty(posts);
        Assert.True(Sounds.IsPlaying("Amb/Ocean"));
        play.Until(() => island.enemyFaction.agents.Exists(static raider => raider.navPos.hasIsland), seconds: 100, frame);
        play.Save("attract");
        play.Until(() => posts.Exists(static post => post.squad.navSpotController.NavSpot != post.spot), frame: frame);

        InputQueue.MoveMouse(new(70, 50));
        play.WaitFor(static () => TitleMenu.instance.isTop);
        Assert.False(CinematicCamera.IsCinematicActive);
        Assert.Same(save, Profile.campaign);
        Assert.Same(stats, Profile.user.stats);
        Assert.Null(Profile.FindVoyage());
        play.OpenChart();    // and the player's own campaign goes on

        // Who walks away from an island leaves the title to the next one, and the gamepad, too
        var pad = new Gamepad("Fair", 1, 2);
        InputQueue.Connect(pad);
        timeout.ResetIdle();
        CampaignMapUI.instance.Choose(CampaignManager.Instance.GetCampaign()!.levels[0]);
        play.WaitFor(static () => IslandGameplayManager.Instance.currentIsland.Target is not null && FogVeil.amount == 0);
        BattleNewEnemyUIMenu.instance.ShowEnemy((int)VikingType.Archer);
        play.Until(() => timeout.timedOut, seconds: 2 * timeout.timeOutTime, frame);
        play.WaitFor(static () => CinematicCamera.IsCinematicActive && FogVeil.amount == 0);
        Assert.Equal(1, Time.Scale);
        InputQueue.Press(pad, PadButton.West);
        play.Frames(2);
        InputQueue.Release(pad, PadButton.West);
        play.WaitFor(static () => TitleMenu.instance.isTop);
        Assert.Same(save, Profile.campaign);
        InputQueue.Press(pad, PadButton.Down);
        play.Frames(2);
        Assert.Equal((InputPlayer.Get(0), 1), (pad.Player, Time.Scale));
    }
}
