using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>
/// Brings a decided battle to its end: it is reported to the server, which answers with the rewards, and then everybody is told.
/// </summary>
public sealed class EndOfLevel : Component, IslandGameplayManager.IAwake,
    IslandGameplayManager.ISetupIsland, IslandGameplayManager.IWipeIsland
{
    static readonly DebugChannelGroup debugChannel = new("EndOfLevel");

    /// <summary>Heard when the server knows the result.</summary>
    public event Action<Island, LevelResult>? LevelEnded;

    /// <summary>Heard right before the result is shown.</summary>
    public event Action<Island>? PostProcess;

    readonly WeakRef<Island> island = new();
    IslandGameplayManager gameplayManager = null!;

    /// <summary>Whether the battle is decided, even if the server has still to hear of it.</summary>
    public bool resultReported;

    public LevelResult Result { get; private set; }

    /// <summary>Why the campaign ends with this level.</summary>
    public GameOverReason GameOverReason { get; set; }

    /// <summary>The thing that can be found on the island, and the one that is lost with it.</summary>
    public HeroUpgradeDefinition? FoundItem { get; private set; }
    public HeroUpgradeDefinition? LostItem { get; set; }

    /// <summary>The hero who lives on this island, has fought for it and survived. He joins after the victory.</summary>
    public HeroDefinition? Recruit { get; private set; }

    /// <summary>What becomes of the checkpoint on the island.</summary>
    public CheckpointState CheckpointEvent { get; set; }

    /// <summary>The rewards of the last battle, and the level that they come from.</summary>
    public RewardList? rewards { get; private set; }
    public int rewardStoryId { get; private set; }

    /// <summary>What the first victory on the island has brought besides. The player has it already.</summary>
    public RewardList? extraReward { get; private set; }

    public Island? Island => island.Target;

    bool wasHeld;

    /// <summary>Whether the player was on the island for the first time. The chart counts a visit as soon as the battle is won.</summary>
    public bool isFirstVisit { get; private set; }

    /// <summary>Whether the last island of a voyage, or of all chapters, was held for the first time.</summary>
    public bool endsStory => Result == LevelResult.Won && !wasHeld && Island?.levelNode is { } level && IsLastOfAll(level);

    /// <summary>Whether nothing comes after a level: no other island, and no other chapter.</summary>
    public static bool IsLastOfAll(LevelNode level) => level.isFinal
        && (!level.campaign!.isChapter || Proto.ChapterInfo.Instance.Find(level.campaign.chapter + 1) is null);

    public void OnAwake(IslandGameplayManager manager) => gameplayManager = manager;

    public void OnSetup(Island island)
    {
        this.island.Target = island;
        (Result, GameOverReason) = (LevelResult.None, GameOverReason.None);
        var level = island.levelNode;
        (wasHeld, isFirstVisit) = (level.isWon, !level.hasBeenPlayed);
        FoundItem = level.hasUnclaimedItem ? level.rewardItem : null;
        CheckpointEvent = level.isCheckpointAvailable ? CheckpointState.Available : CheckpointState.None;
    }

    /// <summary>Forgets the result, which nobody needs any more.</summary>
    public void OnWipe(Island island)
    {
        StopRoutines();
        this.island.Target = null;
    }

    public void ReportWon() => ProcessEndOfLevel(LevelResult.Won);

    public void ReportWiped() => ProcessEndOfLevel(LevelResult.Wiped);

    public void ReportFled() => ProcessEndOfLevel(LevelResult.Fled);

    /// <summary>Marks the battle as given up, without telling anybody.</summary>
    public void MarkWiped()
    {
        Result = LevelResult.Wiped;
        if (CheckpointEvent == CheckpointState.Available) CheckpointEvent = CheckpointState.Destroyed;
    }

    void ProcessEndOfLevel(LevelResult result)
    {
        resultReported = true;
        gameplayManager.levelPauser.Release();
        OnScreenDebug.Show(debugChannel, 0, 12, DebugVerbosity.Quiet,
            $"{result}. Defenders left {Island?.playerFaction.agents.Count}, raiders {Island?.enemyFaction.agents.Count}");
        StartRoutine(Report(result));
    }

    IEnumerator Report(LevelResult result)
    {
        var collected = new Answer<bool>();
        EnemyGoldDropManager.Instance.CollectAll(() => collected.Give(true));
        yield return collected;
        yield return gameplayManager.keeper.End(island.Target!, result);
    }

    /// <param name="reply">What the server gives for the battle; null for one that it doesn't know.</param>
    internal void OnBattleEndReply(BattleEndResponse? reply, LevelResult result)
    {
        (rewards, extraReward, rewardStoryId) = (reply?.Reward, reply?.ExtraReward, island.Target!.levelNode.levelState.StoryID);
        RewardManager.Instance.ApplyRewards(extraReward, showMenu: false);
        if (result != LevelResult.Won) RewardManager.Instance.ApplyRewards(rewards, showMenu: false);
        TriggerEndOfLevel(result);
    }

    internal void TriggerEndOfLevel(LevelResult result)
    {
        var (present, isWon) = (island.Target!, result == LevelResult.Won);
        Result = result;
        if (CheckpointEvent == CheckpointState.Available) CheckpointEvent = isWon ? CheckpointState.Saved : CheckpointState.Destroyed;
        LostItem = isWon ? null : FoundItem;
        foreach (var house in present.village.houses)
        {
            if (!house.IsCollapsed) house.MakeInvulnerable();    // else the last torch is on its way, and the house counts as lost
            if (!isWon) house.MuteFireAudio(true);
        }
        foreach (var squad in present.playerFaction.squads.Concat(present.enemyFaction.squads).ToList()) squad.OnLevelEnd(result);
        LevelEnded?.Invoke(present, result);
        if (isWon && present.levelNode is { isFinal: true, campaign.chapter: 0 }) GameOverReason = GameOverReason.Won;
        Recruit = FindRecruit(present);
        if (gameplayManager.keeper.countsAtOnce) gameplayManager.levelLeaver.KeepResult();    // the player may close the game any moment
        StartRoutine(ShowResult(present));
    }

    static HeroDefinition? FindRecruit(Island present)
    {
        foreach (var squad in present.playerFaction.squads)
            if (squad is EnglishSquad { IsHeroAlive: true, hero: { IsAvailable: true } hero } && hero.id == present.levelNode.Hero?.id)
                return hero;
        return null;
    }

    /// <summary>Lets the houses pay their coins, then shows the result.</summary>
    IEnumerator ShowResult(Island present)
    {
        while (gameplayManager.coinDispenser.isPaying) yield return null;
        PostProcess?.Invoke(present);
        gameplayManager.islandStateTree.endOfLevelState.Activate();
    }
}
