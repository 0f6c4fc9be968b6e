namespace Varnhold.Skerrywar;

/// <summary>A level on the campaign's map.</summary>
public sealed class LevelNode : CampaignComponent, ICampaignGenerator
{
    /// <summary>A part of a level that gets ready with it.</summary>
    public interface ILevelSetup
    {
        void OnLevelSetup(LevelNode level);
    }

    static readonly AudioEventReference unlockedSound = "UI/Map/Unlocked", visibleSound = "UI/Map/Visible",
        lostSound = "UI/Map/BehindFrontier";

    static readonly LerpTowards blend = new(9, 0.2f);

    readonly AgentStateRoot stateRoot = new(4);

    /// <summary>What is saved about the level.</summary>
    [NotCloned] public LevelState levelState = new();

    /// <summary>Length of shore that the raids of this level need.</summary>
    public float minimumBeach;

    /// <summary>The raiders who may come, and their ships; see <c>LevelRaiders</c>.</summary>
    [NotCloned] public Addition? raiders;

    /// <summary>Levels between this one and the nearest that can be played.</summary>
    public int stepsFromUnlock
    {
        get;
        set
        {
            field = value;
            onStepsChanged?.Invoke();
        }
    } = int.MaxValue;

    public event Action? onStepsChanged;

    public CampaignDifficultySettings difficultySettings = null!;

    /// <summary>How the last battle here has ended. Not saved.</summary>
    [NotCloned] public LevelResult lastOutcome;

    IslandProxy? islandProxy;

    /// <summary>Makes and holds its island.</summary>
    public IslandProxy proxy => islandProxy ??= GetBelow<IslandProxy>(inactive: true)!;

    public Island? island => proxy.island;

    public int index => levelState.index;

    public Vector2 mapPosition => levelState.pos;

    public float innerRadius => levelState.innerRadius;

    public float outerRadius => levelState.outerRadius;

    public bool isStart => campaign is { levels: [var first, ..] } && first == this;

    public bool isFinal => campaign is { levels: [.., var last] } && last == this;

    public bool hasBeenPlayed => levelState.playCount != 0;

    public bool isFirstVisitOfStart => isStart && !hasBeenPlayed;

    /// <summary>The island where the way begins. All chapters are one way, so only the first of them has one.</summary>
    public bool isHome => isStart && campaign is not { isChapter: true, chapter: > 1 };

    public bool isWon => levelState.isWon;

    /// <summary>The hero who lives on the island, also if he has yet to join the player.</summary>
    public HeroDefinition? Hero => levelState.heroId == 0 ? null
        : campaign!.save.FindHero(levelState.heroId) ?? (stranger ??= Stranger());

    HeroDefinition? stranger;

    HeroDefinition Stranger()
    {
        var hero = HarbingerData.CreateDisplay(levelState.heroId).BuildHeroDefinition();
        hero.recruited = false;
        return hero;
    }

    public bool isCheckpointAvailable => levelState.checkpointState == CheckpointState.Available;

    public HeroUpgradeDefinition? rewardItem => levelState.item?.definition;

    public bool hasUnclaimedItem => levelState is { playCount: 0, item: not null };

    /// <summary>The levels to which one can sail from here.</summary>
    public IEnumerable<LevelNode> Neighbours => levelState.connections.Select(place => campaign!.levels[place]);

    public IEnumerable<LevelNode> ForwardNeighbours => Neighbours.Where(next => next.index > index);

    /// <summary>Whether the raiders have taken the level.</summary>
    public bool IsBehindFrontier =>
        campaign!.save.vikingFrontierPosition >= levelState.frontierDepth && levelState.checkpointState != CheckpointState.Current;

    /// <summary>Whether the raiders take the level next, if nobody stops them.</summary>
    public bool isThreatened => campaign!.save.vikingFrontierPosition >= levelState.frontierDepth - 1;

    public bool isPlayable => (levelState.unlocked || isStart) && !IsBehindFrontier;

    public bool isWithinView => stepsFromUnlock <= Math.Clamp(campaign!.GetGenerationDepth() - 1, 2, 3);

    // What the map shows of the level. Each of these states fades in and out

    public FadeState Played { get; private set; } = null!;

    public FadeState BehindFrontier { get; private set; } = null!;

    public FadeState Unlocked { get; private set; } = null!;

    public FadeState Visible { get; private set; } = null!;

    /// <summary>The player may come here, and has never done so.</summary>
    public FadeState Encouraged { get; private set; } = null!;

    public FadeState Available { get; private set; } = null!;

    /// <summary>
    /// Takes over what the server remembers: who has a record of a level may fight there, as soon as its chapter is open.
    /// </summary>
    public void FollowPlayer(PlayerData player)
    {
        var record = player.FindLevelProgress(levelState.StoryID);
        levelState.unlocked = record is not null && levelState.chapter <= player.unlockedChapterId;
        levelState.isWon = record is { Won: true };
        if (isWon) levelState.playCount = Math.Max(levelState.playCount, (byte)1);
    }

    IEnumerator<GenInfo> ICampaignGenerator.OnCampaignGeneration(Campaign campaign) => Setup();

    /// <summary>Finds out what the map has to show of the level, and lets all its parts get ready.</summary>
    public IEnumerator<GenInfo> Setup()
    {
        stateRoot.Clear();
        Played = New("Played", hasBeenPlayed);
        BehindFrontier = New("BehindFrontier", IsBehindFrontier);
        Unlocked = New("Unlocked", stepsFromUnlock == 0);
        Visible = New("Visible", isWithinView);
        Encouraged = New("Encouraged", false);
        Available = New("Available", false);
        foreach (var state in (AgentState[])[Played, BehindFrontier, Unlocked]) state.onActiveChanged += _ => Judge();
        Judge();
        foreach (var part in AllBelow<ILevelSetup>(inactive: true))
        {
            part.OnLevelSetup(this);
            yield return new("Setting up a level");
        }
        Unlocked.onEnter += static () => AudioEventWrapper.PostEvent(unlockedSound);
        Visible.onEnter += static () => AudioEventWrapper.PostEvent(visibleSound);
        BehindFrontier.onEnter += static () => AudioEventWrapper.PostEvent(lostSound);

        FadeState New(string name, bool active) => new(name, stateRoot.rootState, active, funcs: blend);
    }

    /// <summary>Looks at the level anew after a battle. What has changed is heard.</summary>
    public void Refresh()
    {
        Played.SetActive(hasBeenPlayed);
        BehindFrontier.SetActive(IsBehindFrontier);
        Unlocked.SetActive(stepsFromUnlock == 0);
        Visible.SetActive(isWithinView);
    }

    void Judge()
    {
        Available.SetActive(Unlocked.isActive && !BehindFrontier.isActive);
        Available.Snap();
        Encouraged.SetActive(Available.isActive && !Played.isActive);
        Encouraged.Snap();
    }

    protected override void OnUpdate() => stateRoot.UpdateStates();

    /// <summary>Lets the level's island be made beside what else goes on.</summary>
    public void PrepareIsland()
    {
        if (proxy.state != IslandProxy.ProxyState.None) return;
        proxy.UpdatePriority();
        proxy.RequestGeneration();
    }

    /// <summary>Lets the level's island be made before all others.</summary>
    public void RequestIsland()
    {
        if (proxy.state == IslandProxy.ProxyState.Ready) return;
        LoadingManager.Describe("LOAD_SCREEN/GENERATING_ISLAND");
        proxy.requested = true;
        proxy.UpdatePriority();
        if (!proxy.isBusy) proxy.RequestGeneration();
    }
}
