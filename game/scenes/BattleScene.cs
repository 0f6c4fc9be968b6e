namespace Varnhold.Skerrywar;

/// <summary>Everything around the island that the player is on: its states, cameras and weather.</summary>
static class BattleScene
{
    /// <summary>Loads the scene, and makes all that islands are copied from. Later campaigns find it there.</summary>
    public static IEnumerator GetReady()
    {
        if (PlacementManager.HasInstance) yield break;
        var (tables, library) = (GameTableManager.Instance, Workers.Run(ModuleLibrary.Build));
        var battle = Scenes.Load(IslandGameplayManager.sceneName, aside: true);
        battle.ActivationAllowed = false;    // the scene needs the island's template, and teaches abilities that stand in the tables
        var fleet = Workers.Run(static () => Longships.all[0].Object.Clone());    // the first copy takes longest, so it is made here
        _ = Workers.Run(static () => HeroFigures.Template);    // needed only in the end, but it takes the longest of all
        _ = Workers.Run(Physics.Rehearse);
        _ = Workers.Run(Rehearse);
        ExampleMaterials.Make();
        while (!library.IsCompleted || !fleet.IsCompleted || !tables.IsLoaded) yield return null;
        ExtraRenderers.SetUpAll(fleet.Result.Transform);
        Scenes.Keep(library.Result.Object);
        PrefabManager.Instance.island = IslandTemplate.Build();
        battle.ActivationAllowed = true;
        yield return battle;
    }

    /// <summary>Moves and copies things that first appear in the middle of a fight, since their first time takes milliseconds.</summary>
    static void Rehearse()
    {
        Animator.Rehearse();
        foreach (var thing in (SceneObject[])[Wreckage.plank, FightEffects.jumpTrail, Coins.Dropped().Object]) thing.Clone();
    }

    public static SceneObject Build()
    {
        var states = States(new("Ambience") { new IslandAmbiance() });
        var island = states.Get<IslandStateTree>()!.islandState;
        states.Get<IslandStateTree>()!.battleState.Object.Add(new RaidDriver());
        states.Get<IslandStateTree>()!.battleState.Object.Add(new RaidMusic());
        var surroundings = Surroundings.Build();
        surroundings.Active = false;    // off until an island is set up
        AudioEventBuffer footsteps = new() { spacing = 0.05f }, combat = new() { spacing = 0.035f };
        var manager = new IslandGameplayManager();
        var dust = new MeshRenderer { Material = new(Shader.Named("dust"), "Dust") };
        return new(IslandGameplayManager.sceneName)
        {
            new GameSetup(),
            new ShaderConstants { snowColor = Mood.Snow, foamColor = Mood.Morning.Foam },
            manager,
            new LevelPauser(),
            new UI.PauseKeys(),
            new LevelLeaver { onGameOver = SceneChanger.RestartAfterGameOver, onRestarted = static () => ChartRoad.ShowIsland() },
            new EndOfLevel(),
            new SquadSelector(),
            new HeroFall(),
            new IslandStateGenerationBlocker(),
            new AgentUpdater(),
            new SquadSpawner { muster = Musters.Of, secondaryDelay = 2 },
            new IslandWinConditions(),
            new EnemyGoldDropManager { m_coinItem = Coins.Dropped() },
            new CoinDispensing.CoinDispenser
            {
                goldCoinPrefab = Coins.Given("gold-coin"), goldEffect = FightEffects.gold, burntEffect = FightEffects.burntGold,
                checkpointTokenPrefab = Coins.Given("checkpoint-token"), tokenEffect = FightEffects.gold, coinSpeed = 3,
            },
            new SceneObject("Pools") { new PoolManager { DefaultPools = Missiles.All } },
            new Remains(),
            new Armoury(),
            new Wreckage(),
            new SceneObject("Sounds") { footsteps, combat, new FightSounds { footstepsAudio = footsteps, combatAudio = combat } },
            new SceneObject("Effects") { new ReusableEffectManager { particles = FightEffects.All } },
            new SceneObject("Dust", GameLayers.background.number) { new DustParticles { dustRenderer = dust }, dust },
            new SceneObject("Marks") { new NavSpotPoolManager { defaultPoolPrefabs = [GroundMarks.target] }, new NavSpotTargetManager() },
            new SceneObject("Stamps") { new SpriteStamperPool() },
            new SceneObject("Navigator")
            {
                new Navigator(), new GameController(), new SceneObject("Spots") { new NavigatorNavSpotPool(), GroundMarks.Spot() },
            },
            Cursors.Build(),
            states,
            new SceneObject("Sight")
            {
                new StateDependent { rules = [new() { states = [island] }] },
                Surroundings.Sea(WorldConstants.waterLevel),
                BattleView.Build(),
                Tutorial.TutorialHalo.Build(),
                Hud.Build(manager, states.Get<IslandStateTree>()!),
            },
            surroundings,
        };
    }

    /// <summary>The states of a battle. The battle's flow switches the inner ones; the outer ones follow.</summary>
    /// <param name="ambience">An object that is on while the player is on an island.</param>
    public static SceneObject States(SceneObject ambience)
    {
        var tree = new IslandStateTree
        {
            islandState = new(), pauseState = new(), startGameState = new() { exclusive = true }, loadoutState = new() { exclusive = true },
            deployState = new() { exclusive = true }, playState = new() { exclusive = true }, prepareState = new() { exclusive = true },
            tutorialState = new(), battleState = new() { exclusive = true }, selectionState = new(), confirmState = new(),
            endOfLevelState = new() { exclusive = true }, resultIntroState = new() { exclusive = true },
            rewardRevealState = new() { exclusive = true }, resultButtonsState = new() { exclusive = true }, clockState = new(),
            wonState = new() { exclusive = true },
        };
        return new("States")
        {
            tree,
            Put("Island", tree.islandState,
                Put("Start", tree.startGameState,
                    Put("Loadout", tree.loadoutState, new SceneObject("Defender") { new Defender() }),
                    Put("Play", tree.playState,
                        Put("Deploy", tree.deployState),
                        Put("Prepare", tree.prepareState, new SceneObject("Moment") { new LevelPreparePhase() }),
                        Put("Tutorial", tree.tutorialState),
                        Put("Battle", tree.battleState))),
                Put("End", tree.endOfLevelState,
                    Put("Result", tree.resultIntroState), Put("Reward", tree.rewardRevealState), Put("Buttons", tree.resultButtonsState)),
                Put("Won", tree.wonState),
                Put("Pause", tree.pauseState),
                Put("Selection", tree.selectionState),
                Put("Confirmation", tree.confirmState),
                Put("Clock", tree.clockState),
                ambience),
        };
    }

    static SceneObject Put(string name, State state, params ReadOnlySpan<SceneObject> inner)
    {
        var place = new SceneObject(name) { state };
        foreach (var child in inner) place.Add(child);
        place.Active = false;
        return place;
    }
}
