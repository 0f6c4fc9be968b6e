using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Battles of the chapters: all that the game says to its server about them.</summary>
public sealed class ServerBattle(IslandGameplayManager manager) : BattleKeeper(manager)
{
    /// <summary>Seconds between two reports. Only time in which the player really plays counts.</summary>
    const float BattleUpdateInterval = 10;

    /// <summary>The request for a battle. Null when nobody waits for the reply any more.</summary>
    BattleStartCommand? startCommand;

    float sinceReport;

    public override bool countsAtOnce => false;

    /// <summary>Asks for a battle with these heroes.</summary>
    /// <param name="storyId">Number of the level in its story.</param>
    /// <param name="onFailure">Called when the server refuses, or doesn't answer.</param>
    public void Begin(int storyId, IEnumerable<long> heroes, Action<BattleStartResponse> onReply, Action onFailure)
    {
        var command = startCommand = new(storyId, heroes);
        command.callback = reply =>
        {
            if (command == startCommand) onReply(reply);
        };
        command.onFailure = _ =>
        {
            if (command == startCommand) onFailure();
        };
        command.Send();
    }

    /// <summary>Lets nobody hear the reply to the last request.</summary>
    public void Forget() => startCommand = null;

    public override void Tell(Island island)
    {
        if (!manager.levelPauser.paused) sinceReport += Time.RealDelta;
        if (sinceReport <= BattleUpdateInterval) return;
        sinceReport = 0;
        new BattleUpdateCommand(island.playerFaction.squads.Select(static squad => squad.BuildBattleReport()),
            manager.battleInstance.instanceId).Send();
    }

    /// <summary>Reports the result as often as the player wants to try. He can leave instead.</summary>
    public override IEnumerator End(Island island, LevelResult result)
    {
        var report = new BattleEndCommand(BuildReport(island, result));
        while (true)
        {
            var reply = new Answer<BattleEndResponse?>();
            (report.callback, report.onFailure) = (reply.Give, _ => reply.Give(null));
            report.Send();
            yield return reply;
            if (reply.value is { } said)
            {
                manager.endOfLevel.OnBattleEndReply(said, result);
                yield break;
            }
            var wish = new Answer<LoginHub.MessageBoxResult>();
            if (LoginHub.ShowMessageBox is { } ask)
                ask(LocalizationHelpers.Translate("Error/TIPS/Network"), LoginHub.MessageBoxLayout.Left_Right, wish.Give);
            else wish.Give(LoginHub.MessageBoxResult.OK);
            yield return wish;
            if (wish.value == LoginHub.MessageBoxResult.OK) continue;
            manager.levelLeaver.QuitToMap();
            yield break;
        }
    }

    /// <summary>
    /// Brings no coins, and counts for no task. But how tired the heroes are, and the bread that comes back, is known at once, not only
    /// when the next battle begins.
    /// </summary>
    public override void GiveUp(Island island)
    {
        manager.endOfLevel.resultReported = true;    // whatever happens until the fog has closed
        var report = new BattleEndRequest
        {
            StoryId = island.levelNode.levelState.StoryID, InstanceId = manager.battleInstance.instanceId, ActionInfo = new(),
        };
        // Before the fight nobody is tired, and a squad that just comes ashore would count as lost
        if (manager.battleState == IslandGameplayManager.BattleState.FIGHTING)
            report.Hero.Add(island.playerFaction.squads.Select(static squad => squad.BuildBattleReport()));
        foreach (var hero in report.Hero) hero.Monster.Clear();
        new BattleEndCommand(report) { showLoading = false }.Send();
    }

    BattleEndRequest BuildReport(Island island, LevelResult result)
    {
        var isWon = result == LevelResult.Won;
        return new()
        {
            StoryId = island.levelNode.levelState.StoryID, IsWin = isWon,
            MoneyReward = island.enemyGold + manager.coinDispenser.CountReward(result),
            Hero = { island.playerFaction.squads.Select(static squad => squad.BuildBattleReport()) },
            House = { island.GetHouseSummary() }, InstanceId = manager.battleInstance.instanceId,
            ActionInfo = new()
            {
                UseItem = manager.useItemCount, UseSkill = manager.useSkillCount,
                SupplementSoldiers = manager.supplementSoldiersCount,
            },
        };
    }

    /// <summary>The server has opened them.</summary>
    public override void OpenWays(LevelNode level, LevelResult result) => level.campaign!.FollowPlayer();
}
