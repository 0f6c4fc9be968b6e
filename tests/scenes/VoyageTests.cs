using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>A voyage leads from island to island without the server, and what happened on it is still there at the next start.</summary>
public sealed class VoyageTests
{
    static Campaign Campaign => CampaignManager.Instance.GetCampaign()!;

    static CampaignSave Save => Campaign.save;

    static IslandGameplayManager Manager => IslandGameplayManager.Instance;

    static Play Sail(params string[] words)
    {
        var play = new Play(["--size", "320x180", "voyage", .. words]) { isHidden = true };
        AllScenes.hasPlayer = false;
        play.WaitForBattle();
        return play;
    }

    /// <summary>Ends the battle and sails on to the next island.</summary>
    static void End(Play play, LevelResult result)
    {
        if (result == LevelResult.Won) Manager.endOfLevel.ReportWon();
        else Manager.endOfLevel.ReportWiped();
        play.Until(static () => Manager.endOfLevel.Result != LevelResult.None);
        Manager.levelLeaver.ContinueAfterLevel();
        play.Until(static () => !Voyage.isOver);
        Log.Written += Tell;
        try { play.WaitForBattle(); } catch (Exception) { File.AppendAllText("/tmp/voyage/log.txt", string.Join("\n", Campaign.levels.Select(l => $"{l.index} {l.proxy.state} {l.isPlayable}")) + Manager.battleState + " " + Voyage.isOver + " " + Manager.currentIsland.Target + Varnhold.Skerrywar.Stack.Instance.campaignState.IsActive + FogVeil.amount); throw; }
    }

    static void Tell(LogKind k, string m, string t) => File.AppendAllText("/tmp/voyage/log.txt", k + " " + m + "\n" + t + "\n");

    [Fact]
    public void A_voyage_goes_on_where_the_player_has_left_it()
    {
        int[] levels;
        using (var play = Sail("1", "77"))
        {
            levels = [.. Save.levelStates.Select(static level => level.seed1)];
            var bread = DataManager.Player!.GetPhysical().count;
            Assert.Equal((0, 3), (Manager.currentIsland.Target!.levelNode.index, Manager.squadSelector.squads.Count));
            End(play, LevelResult.Won);
            Assert.Equal((1, 1, 1), (Manager.currentIsland.Target!.levelNode.index, Save.turnCount, Save.battlesWon));
            Assert.Equal(bread, DataManager.Player!.GetPhysical().count);
        }
        using (var play = Sail())
        {
            Assert.Equal(levels, Save.levelStates.Select(static level => level.seed1));
            Assert.Equal((1, 1, 1), (Manager.currentIsland.Target!.levelNode.index, Save.turnCount, Save.battlesWon));
            Assert.True(Save.levelStates[1].unlocked);
        }
    }
}
