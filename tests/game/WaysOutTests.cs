using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.UI;

namespace Tests.Game;

/// <summary>
/// The player can leave a battle or begin it anew at any moment. All that is under way then comes to nothing.
/// </summary>
public sealed class WaysOutTests : IDisposable
{
    readonly Play play = Play.OnIsland(level: 1, hasRaiders: true);

    static IslandGameplayManager Manager => IslandGameplayManager.Instance;

    static Island Island => Manager.currentIsland.Target!;

    public void Dispose() => play.Dispose();

    /// <summary>Waits until the first squad has landed and others are still to come.</summary>
    void UntilHalfLanded()
    {
        play.Until(static () => !ChartRoad.hasLanded || !Manager.islandStateTree.playState.IsActive);
        play.WaitFor(static () => Manager.islandStateTree.deployState.IsActive && Island.playerFaction.activeSquads.Count > 0);
    }

    void AssertWholeBattle()
    {
        play.WaitForBattle();
        Assert.Equal((3, IslandGameplayManager.BattleState.FIGHTING), (Island.playerFaction.squads.Count, Manager.battleState));
        Assert.Equal(1, Time.Scale);
    }

    [Fact]
    public void While_the_squads_land()
    {
        Manager.levelLeaver.RestartLevel();
        UntilHalfLanded();
        Manager.levelLeaver.RestartLevel();
        UntilHalfLanded();
        play.WaitFor(static () => Island.playerFaction.squads.Exists(static squad => !squad.hasActiveAgents));    // the next one just comes
        Manager.levelPauser.SetPaused(true);
        var (bread, moods) = (DataManager.Player!.GetPhysical().count, Moods());
        Manager.levelLeaver.QuitToMap();
        play.Press(Key.P);
        Assert.True(Manager.levelPauser.paused);    // the fog that closes hides a battle that stands still
        play.WaitFor(() => DataManager.Player.GetPhysical().count >= bread + 5);
        Assert.Equal(moods, Moods());    // nobody has fought
        AssertWholeBattle();

        static List<float> Moods() => DataManager.Player!.GetKnownHarbingers().ConvertAll(static hero => hero.GetVitality());
    }

    [Fact]
    public void Before_the_first_raiders_are_introduced()
    {
        AllScenes.hasPlayer = true;    // or nobody would introduce them
        Manager.levelLeaver.RestartLevel();
        play.Until(static () => !Manager.islandStateTree.playState.IsActive);
        play.WaitForBattle();
        play.Seconds(6.6);    // their card is due in the next moment, while the fog closes
        Assert.False(BattleNewEnemyUIMenu.instance.isOpen);
        Manager.levelLeaver.QuitToMap();
        play.Until(static () => !ChartRoad.hasLanded);
        Assert.False(BattleNewEnemyUIMenu.instance.isOpen);
    }

    [Fact]
    public void While_the_server_is_asked_for_a_battle()
    {
        for (var steps = Manager.RestartSequence(); steps.MoveNext();) { }
        play.WaitFor(static () => Manager.battleState == IslandGameplayManager.BattleState.REQUESTING);
        Assert.Equal(IslandGameplayManager.BattleState.REQUESTING, Manager.battleState);
        Manager.levelLeaver.RestartLevel();
        Manager.levelLeaver.QuitToMap();    // a second press does nothing
        AssertWholeBattle();
    }

    [Fact]
    public void While_the_server_hears_of_the_victory_and_while_houses_pay()
    {
        Manager.endOfLevel.ReportWon();
        Manager.levelLeaver.RestartLevel();
        play.Until(static () => Manager.battleState != IslandGameplayManager.BattleState.FIGHTING);
        AssertWholeBattle();

        Manager.endOfLevel.ReportWon();
        play.WaitFor(static () => Manager.coinDispenser.isPaying);
        Manager.levelLeaver.ContinueAfterLevel();
        play.Until(static () => !ChartRoad.hasLanded);
        AssertWholeBattle();
        Assert.Equal((3, 0), (Island.levelNode.index, Manager.coinDispenser.collectedCount));
    }

    /// <summary>Else the next line-up would show heroes who are fresher than they land, and too little bread to try again.</summary>
    [Fact]
    public void What_a_fight_has_cost_is_known_as_soon_as_it_is_given_up()
    {
        var squad = (EnglishSquad)Manager.squadSelector.squads[0];
        var (hero, bread) = (squad.hero!.harbinger!.Uuid, DataManager.Player!.GetPhysical().count);
        for (var i = 0; i < 1000; i++) squad.CountAttack();
        Manager.levelLeaver.QuitToMap();
        Assert.Empty(LoadingManager.Instance.Requests);    // the way out is open, also if the server is gone
        play.WaitFor(() => DataManager.Player.GetPhysical().count >= bread + 5
            && DataManager.Player.FindHarbinger(hero)!.GetVitality() is >= 60 and <= 85);
        AssertWholeBattle();
    }

    /// <summary>The server comes back, and still knows of the battle.</summary>
    [Fact]
    public void When_the_server_goes_away_for_a_moment()
    {
        NearServer.Stop();
        play.Seconds(1);
        Manager.endOfLevel.ReportWon();
        play.WaitFor(static () => Manager.endOfLevel.Result == LevelResult.Won);
        play.ForgetErrors();    // the connection was lost
    }

    [Fact]
    public void When_the_server_does_not_accept_the_report()
    {
        var level = Island.levelNode;
        // won on another device, so that there is no battle here any more
        Conquest.Win(level.levelState.levelTopology!.levelSetting, play.WaitFor);
        var box = MessageBoxManagerUIMenu.instance;
        Manager.endOfLevel.ReportWon();
        play.WaitFor(() => box.isOpen);
        play.Save("report-refused");
        Press(box, "Right");
        play.WaitFor(() => box.isOpen);
        Press(box, "Left");
        play.Until(static () => !ChartRoad.hasLanded);
        AssertWholeBattle();
        Assert.Equal((level, 0), (Island.levelNode, level.levelState.playCount));
    }

    void Press(UIMenu box, string name)
    {
        box.AllBelow<UIClickable>().First(button => button.Name == name).OnClick();
        play.Frames(3);
    }
}
