namespace Varnhold.Skerrywar;

/// <summary>Battles of a voyage, which the server doesn't know. The voyage's own record keeps them.</summary>
public sealed class VoyageBattle(IslandGameplayManager manager) : BattleKeeper(manager)
{
    public override bool countsAtOnce => true;

    /// <summary>What is fixed for a battle on a level.</summary>
    public static BattleInstanceInfo Begin(LevelNode level) => new(0,
        level.levelState.enemyTypes.Select(static raider => new Protocol.MonsterInfo { Type = (int)raider.Key, Level = raider.Value }), 0);

    public override IEnumerator End(Island island, LevelResult result)
    {
        manager.endOfLevel.OnBattleEndReply(null, result);
        yield break;
    }

    public override void OpenWays(LevelNode level, LevelResult result) => VoyageTurns.OpenWays(level, result);

    public override void Keep(LevelNode level, List<HeroDefinition> fighters, LevelResult result)
    {
        var save = level.campaign!.save;
        save.wallet.Add(manager.coinDispenser.CountReward(result));
        VoyageTurns.EndBattle(level, fighters, result);
        if (save.lostGame)
            foreach (var hero in save.heroes) hero.SetAlive(false);
        if (save.wonGame) Profile.user.CountCompletion(save.prefs.difficulty);
        // Nobody can sail on from a harbour with which the voyage ends
        Profile.SaveVoyage(atCheckpoint: manager.endOfLevel.CheckpointEvent == CheckpointState.Saved && !save.gameOver);
    }
}
