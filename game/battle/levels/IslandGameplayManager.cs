using System.Globalization;
using Varnhold.Skerrywar.CoinDispensing;

namespace Varnhold.Skerrywar;

/// <summary>Owns the battle on an island and leads all parts through it. They stand below it.</summary>
public sealed class IslandGameplayManager : Singleton<IslandGameplayManager>, IGameSetup
{
    /// <summary>A part that is told when the battle scene wakes.</summary>
    public interface IAwake
    {
        void OnAwake(IslandGameplayManager manager);
    }

    /// <summary>A part that gets ready for a battle on an island.</summary>
    public interface ISetupIsland
    {
        void OnSetup(Island island);
    }

    /// <summary>A part whose preparation is spread over frames.</summary>
    public interface ISetupIslandCoroutine
    {
        IEnumerator OnSetup(Island island);
    }

    /// <summary>A part that puts away what a battle has left.</summary>
    public interface IWipeIsland
    {
        void OnWipe(Island island);
    }

    /// <summary>A part that is told when the player leaves an island.</summary>
    public interface ILeaveIsland
    {
        void OnLeave(Island island);
    }

    /// <summary>A part that puts away what only lasts as long as a campaign.</summary>
    public interface IExitCampaign
    {
        void OnExitCampaign(CampaignManager manager, Campaign campaign);
    }

    /// <summary>How far a battle has come.</summary>
    public enum BattleState
    {
        NOT_ACTIVE = 0,

        /// <summary>The server has been asked for the battle.</summary>
        REQUESTING = 1,

        /// <summary>The squads come ashore.</summary>
        PREPARING = 2,

        FIGHTING = 3,

        /// <summary>The battle is decided.</summary>
        END = 4,
    }

    public const string sceneName = "IslandGameplay";

    const float enterBudgetMs = 15;

    public IslandStateTree islandStateTree { get; private set; } = null!;
    public LevelPauser levelPauser { get; private set; } = null!;
    public LevelCamera levelCamera { get; private set; } = null!;
    public LevelLeaver levelLeaver { get; private set; } = null!;
    public EndOfLevel endOfLevel { get; private set; } = null!;
    public SquadSpawner squadSpawner { get; private set; } = null!;
    public CoinDispenser coinDispenser { get; private set; } = null!;
    public SquadSelector squadSelector { get; private set; } = null!;
    public PointerRationalizer pointerRationalizer { get; private set; } = null!;
    public CursorManager cursorManager { get; private set; } = null!;
    public NavigatorNavSpotPool navigatorNavSpotPool { get; private set; } = null!;
    public NavSpotPoolManager navSpotPoolManager { get; private set; } = null!;
    public NavSpotTargetManager navSpotTargetManager { get; private set; } = null!;
    public WorldSpaceCursorIconPool worldSpaceCursorIconPool { get; private set; } = null!;

    // Counted for the report on a battle

    public int useSkillCount, useItemCount, supplementSoldiersCount;

    /// <summary>What the server has fixed for the last battle.</summary>
    public BattleInstanceInfo battleInstance { get; private set; }

    public BattleState battleState { get; private set; }

    readonly ServerBattle server;
    readonly VoyageBattle voyage;

    public IslandGameplayManager() => (server, voyage) = (new(this), new(this));

    /// <summary>Who keeps what the battle on the present island costs and brings.</summary>
    public BattleKeeper keeper => currentIsland.Target!.levelNode.campaign!.save.isVoyage ? voyage : server;

    /// <summary>The island that the player is on.</summary>
    public WeakRef<Island> currentIsland { get; } = new();

    List<ISetupIslandCoroutine> longSetups = [];
    List<ISetupIsland> setups = [];
    List<IWipeIsland> wipes = [];
    List<ILeaveIsland> leaves = [];

    /// <summary>Finds the parts of the battle. Parts that are added later are not told of anything.</summary>
    public void OnGameAwake()
    {
        islandStateTree = Find<IslandStateTree>();
        islandStateTree.battleState.Activated += () => battleState = BattleState.FIGHTING;
        islandStateTree.endOfLevelState.Activated += () => battleState = BattleState.END;
        levelPauser = Find<LevelPauser>();
        levelCamera = Find<LevelCamera>();
        levelLeaver = Find<LevelLeaver>();
        endOfLevel = Find<EndOfLevel>();
        squadSpawner = Find<SquadSpawner>();
        coinDispenser = Find<CoinDispenser>();
        squadSelector = Find<SquadSelector>();
        pointerRationalizer = Find<PointerRationalizer>();
        cursorManager = Find<CursorManager>();
        navigatorNavSpotPool = GetBelow<NavigatorNavSpotPool>(inactive: true)!;
        navSpotPoolManager = GetBelow<NavSpotPoolManager>(inactive: true)!;
        navSpotTargetManager = GetBelow<NavSpotTargetManager>(inactive: true)!;
        worldSpaceCursorIconPool = GetBelow<WorldSpaceCursorIconPool>(inactive: true)!;
        foreach (var part in AllBelow<IAwake>(inactive: true)) part.OnAwake(this);
        longSetups = AllBelow<ISetupIslandCoroutine>(inactive: true);
        setups = AllBelow<ISetupIsland>(inactive: true);
        wipes = AllBelow<IWipeIsland>(inactive: true);
        leaves = AllBelow<ILeaveIsland>(inactive: true);
        if (AudioStateListener.HasInstance) AudioStateListener.Instance.RegisterIslandStates(this);
        if (CampaignManager.HasInstance) CampaignManager.Instance.onExitCampaign += HandleExitCampaign;
    }

    T Find<T>() where T : class =>
        GetBelow<T>(inactive: true) ?? throw new InvalidOperationException($"{Object.Path} has no {typeof(T).Name} below it");

    void HandleExitCampaign(CampaignManager manager, Campaign campaign)
    {
        foreach (var part in AllBelow<IExitCampaign>(inactive: true)) part.OnExitCampaign(manager, campaign);
    }

    protected override void OnDestroy()
    {
        if (CampaignManager.HasInstance) CampaignManager.Instance.onExitCampaign -= HandleExitCampaign;
    }

    /// <summary>Sets everything up for the island that the player has come to, a slice in each frame.</summary>
    public Routine EnterIsland(Island island)
    {
        islandStateTree.islandState.Open();
        currentIsland.Target = island;
        return StartRoutine(Steps());

        IEnumerator Steps()
        {
            yield return SequenceSlicer.Slice(enterBudgetMs, SetupSequence());
            OnIslandLoaded();
        }
    }

    /// <summary>Lets the player choose his heroes, now that everything is ready for a battle. A new player begins at once.</summary>
    void OnIslandLoaded()
    {
        if (isFirstBattle) StartTutorialBattle(DataManager.Player!);
        else islandStateTree.loadoutState.Activate();
    }

    /// <summary>Whether a new player has come to the first island, and has never fought.</summary>
    bool isFirstBattle => currentIsland.Target!.levelNode is { isFirstVisitOfStart: true, campaign.isChapter: true }
        && DataManager.Player is { HasFought: false } player && player.IsFirstLevelUnbeaten();

    /// <summary>Sends the player's first hero alone. If that doesn't succeed, the player may choose as usual.</summary>
    void StartTutorialBattle(PlayerData player) =>
        RequestBattleStart(currentIsland.Target!.levelNode.levelState.StoryID, [player.GetKnownHarbingers()[0]],
            isChoice: false, onFailure: islandStateTree.loadoutState.Activate);

    /// <summary>Asks the server for a battle on the present island. Once it agrees, the squads of these heroes come ashore.</summary>
    /// <param name="storyId">Number of the level in its story.</param>
    /// <param name="isChoice">Whether the player has chosen the heroes, and will find them in the next line-up.</param>
    /// <param name="onFailure">Called when the server refuses, or doesn't answer. The player was told why.</param>
    public void RequestBattleStart(int storyId, IReadOnlyList<HarbingerData> heroes, bool isChoice = true, Action? onFailure = null)
    {
        if (battleState != BattleState.NOT_ACTIVE)
        {
            LoggerHelper.Error("Try Start Battle When Battle State == " + battleState);
            return;
        }
        if (heroes.Count == 0)
        {
            LoggerHelper.Error("Battle Can't Start with None Heroes");
            return;
        }
        long[] ids = [.. heroes.Select(static hero => hero.Uuid)];
        battleState = BattleState.REQUESTING;
        server.Begin(storyId, ids, reply => OnBattleStartReply(isChoice ? ids : [], reply), () =>
        {
            ForgetBattle();
            onFailure?.Invoke();
        });
        useSkillCount = useItemCount = supplementSoldiersCount = 0;
    }

    void ForgetBattle()
    {
        server.Forget();
        battleState = BattleState.NOT_ACTIVE;
    }

    /// <param name="heroes">Those whom the player has chosen; none if he had no choice.</param>
    void OnBattleStartReply(long[] heroes, Protocol.BattleStartResponse reply)
    {
        Prepare(new(reply.InstanceId, reply.Monster, reply.MoneyRewardMaxValue));    // fails if the reply makes no sense
        for (var i = 0; i < Math.Max(heroes.Length, Protocol.Conditions.mostHeroes) && heroes.Length > 0; i++)
            StoredPreferences.SetString(PlayerPrefKey.BattleHero, i,
                i < heroes.Length ? heroes[i].ToString(CultureInfo.InvariantCulture) : "");
        SpawnBattleHeroes(reply);
    }

    void Prepare(BattleInstanceInfo battle)
    {
        server.Forget();
        (battleInstance, battleState) = (battle, BattleState.PREPARING);
        currentIsland.Target!.raid.AllotWaveCoins(battle.moneyRewardMax);
    }

    /// <summary>Begins a battle of a voyage, of which the server knows nothing.</summary>
    public void StartVoyageBattle(IReadOnlyList<HeroDefinition> heroes)
    {
        Prepare(VoyageBattle.Begin(currentIsland.Target!.levelNode));
        islandStateTree.islandState.Activate();
        squadSpawner.SpawnSquads(heroes);
    }

    void SpawnBattleHeroes(Protocol.BattleStartResponse reply)
    {
        var heroes = new List<HeroDefinition>();
        foreach (var message in reply.Hero)
        {
            if (HarbingerData.BuildBattleHeroDefinition(message, reply.AttackAddition) is { } hero) heroes.Add(hero);
            else LoggerHelper.Error("Create Hero Definition by BattleHero Failed. Hero Uuid = " + message.HeroUuid);
        }
        islandStateTree.islandState.Activate();
        squadSpawner.SpawnSquads(heroes);
    }

    /// <summary>Lets the squads come ashore. Code that brings them calls <see cref="EnterAfterDeployState"/> once all are there.</summary>
    public void EnterDeployState() => islandStateTree.deployState.Activate();

    public void EnterAfterDeployState() => (isFirstBattle ? islandStateTree.tutorialState : islandStateTree.prepareState).Activate();

    public void EnterBattleState() => islandStateTree.battleState.Activate();

    public IEnumerator<GenInfo> SetupSequence()
    {
        var island = currentIsland.Target!;
        using var steps = island.Play();
        while (steps.MoveNext()) yield return steps.Current;
        foreach (var part in longSetups)
            for (var work = part.OnSetup(island); work.MoveNext();) yield return new("IslandGamplayManager.SetupCoroutines");
        foreach (var part in setups)
        {
            part.OnSetup(island);
            yield return new("IslandGamplayManager.Setups");
        }
    }

    public IEnumerator<GenInfo> WipeSequence()
    {
        var island = currentIsland.Target!;
        // Somebody may still be at work for this battle, such as who brings squads ashore or shows the result. If he could switch one of
        // its states on again, no other island would ever be built, and the player would wait in the fog for ever.
        islandStateTree.islandState.Close();
        ForgetBattle();
        foreach (var part in wipes)
        {
            part.OnWipe(island);
            yield return default;
        }
        using var steps = island.Wipe();
        while (steps.MoveNext()) yield return steps.Current;
        AgentQueries.ClearResults();
    }

    public IEnumerator<GenInfo> ResetSequence()
    {
        Log.Info("重置岛屿~~~~~");
        var island = currentIsland.Target!;
        island.Object.Active = false;
        yield return new("resetting island", GenInfo.InterruptMode.nonInterupptable);
        island.Object.Active = true;
        yield return new("resetting island");
        using var steps = island.ResetIsland();
        while (steps.MoveNext()) yield return steps.Current;
        Profile.user.stats.levelRestarts++;
        if (Profile.campaign is { } campaign) campaign.stats.levelRestarts++;
    }

    /// <summary>Starts the same island once more.</summary>
    public IEnumerator<GenInfo> RestartSequence()
    {
        foreach (var part in (IEnumerator<GenInfo>[])[WipeSequence(), ResetSequence()])
            while (part.MoveNext()) yield return part.Current;
        islandStateTree.islandState.Open();
        using var steps = SetupSequence();
        while (steps.MoveNext()) yield return steps.Current;
        OnIslandLoaded();
    }

    /// <param name="reset">Whether the island gets ready for another battle.</param>
    public IEnumerator<GenInfo> LeaveSequence(bool reset)
    {
        var island = currentIsland.Target!;
        foreach (var part in (IEnumerator<GenInfo>[])[WipeSequence(),
            .. reset ? [ResetSequence()] : Array.Empty<IEnumerator<GenInfo>>(), island.Leave()])
            while (part.MoveNext()) yield return part.Current;
        foreach (var part in leaves)
        {
            part.OnLeave(island);
            yield return new("Leaving island");
        }
        island.Object.Active = false;
        currentIsland.Target = null;
    }

    public void CountAbilityUse(AbilitySource source)
    {
        switch (source)
        {
            case AbilitySource.SKILL: useSkillCount++; break;
            case AbilitySource.ITEM: useItemCount++; break;
            case AbilitySource.Replenish:
                supplementSoldiersCount++;
                StoredPreferences.SetString(PlayerPrefKey.FirstReplenish, "True");
                break;
        }
    }
}
