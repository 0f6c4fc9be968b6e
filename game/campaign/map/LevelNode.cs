namespace Varnhold.Skerrywar;

/// <summary>A level on the campaign's map.</summary>
public sealed class LevelNode : CampaignComponent
{
    /// <summary>What is saved about the level.</summary>
    [NotCloned] public LevelState levelState = new();

    /// <summary>Length of shore that the raids of this level need.</summary>
    public float minimumBeach;

    /// <summary>The kinds of raiders who may come, and their ships, from the smallest to the largest.</summary>
    [NotCloned] public List<VikingReference> enemyReferences = [];
    [NotCloned] public List<Longship> longships = [];

    /// <summary>Levels between this one and the nearest that can be played.</summary>
    public int stepsFromUnlock = int.MaxValue;

    public CampaignDifficultySettings difficultySettings = null!;

    /// <summary>How the last battle here has ended. Not saved.</summary>
    [NotCloned] public LevelResult lastOutcome;

    IslandProxy? islandProxy;

    /// <summary>Makes and holds its island.</summary>
    public IslandProxy proxy => islandProxy ??= GetBelow<IslandProxy>(inactive: true)!;

    public Island? island => proxy.island;

    public int index => levelState.index;

    public bool isStart => campaign is { levels: [var first, ..] } && first == this;

    public bool isFinal => campaign is { levels: [.., var last] } && last == this;

    public bool hasBeenPlayed => levelState.playCount != 0;

    public bool isFirstVisitOfStart => isStart && !hasBeenPlayed;

    /// <summary>The hero who lives on the island, if the campaign knows him.</summary>
    public HeroDefinition? Hero => levelState.heroId > 0 ? campaign!.save.FindHero(levelState.heroId) : null;

    public bool isCheckpointAvailable => levelState.checkpointState == CheckpointState.Available;

    public HeroUpgradeDefinition? rewardItem => levelState.item?.definition;

    public bool hasUnclaimedItem => levelState is { playCount: 0, item: not null };

    /// <summary>The levels to which one can sail from here.</summary>
    public IEnumerable<LevelNode> Neighbours => levelState.connections.Select(place => campaign!.levels[place]);

    /// <summary>Whether the raiders have taken the level.</summary>
    public bool IsBehindFrontier =>
        campaign!.save.vikingFrontierPosition >= levelState.frontierDepth && levelState.checkpointState != CheckpointState.Current;

    /// <summary>The server lets the player fight here.</summary>
    public bool isOpenToPlayer => DataManager.Player?.FindLevelProgress(levelState.StoryID) is not null;

    public bool isPlayable => (levelState.unlocked || isStart) && !IsBehindFrontier;

    /// <summary>Makes the level's island before all others. <see cref="island"/> is null afterwards if the level has none.</summary>
    public IEnumerator MakeIsland()
    {
        // Drawing the raiders and making their first copies take long, so workers begin with it.
        // Nobody may copy a template while they do, so this waits for them.
        var copies = enemyReferences.ConvertAll(static kind => Workers.Run(() => kind.viking.Object.Clone()));
        if (proxy.state != IslandProxy.ProxyState.Ready)
        {
            proxy.requested = true;
            proxy.UpdatePriority();
            if (!proxy.isBusy) proxy.RequestGeneration();
        }
        while (proxy.isBusy || copies.Exists(static copy => !copy.IsCompleted)) yield return null;
    }

    /// <summary>Leads the player onto the level's island, which has to be there.</summary>
    public IEnumerator Enter()
    {
        yield return island!.EnterOverFrames();
        yield return IslandGameplayManager.Instance.EnterIsland(island);
        Stack.Instance.islandState.Activate();
    }
}
