namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The end of a battle. This file leads through it, the others say how it looks, and reveal what the battle has brought and cost.
/// </summary>
/// <remarks>It opens with the state for the end of a level, once the result is known.</remarks>
public sealed partial class EndOfLevelUIRoot : UIMenu, IslandUIManager.IAwake, IslandGameplayManager.ISetupIsland,
    IslandGameplayManager.IWipeIsland
{
    const float introSeconds = 0.5f, outroSeconds = 0.3f, slowMotion = 0.1f, freeHeight = 0.1f, settledHeight = 0.01f;

    /// <summary>How long the player may be kept from the buttons by a camera that doesn't come to rest.</summary>
    const float patience = 3;

    static readonly AudioEventReference beginSound = "UI/InGame/CoinScreen", doneSound = "UI/InGame/CoinDone",
        restartSound = "UI/InGame/Restart";

    SceneObject ButtonContainer = null!;
    UIClickable continueClickable = null!, replayClickable = null!;

    /// <summary>Darkens the battle behind the card while the land loses its colours, and holds the rays that turn there.</summary>
    CanvasGroup gray = null!;

    /// <summary>Rays behind the card of a victory, and the blurred island behind them. A lost battle goes on behind the card.</summary>
    UiFlairGraphic rays = null!;

    SceneObject softView = null!;

    SceneObject defeatHeader = null!, fledheader = null!;

    readonly AgentStateRoot root = new(4);
    IslandGameplayManager gameplayManager = null!;
    LevelCamera levelCamera = null!;
    IUIVisibility buttonVisibility = null!;
    FadeState grayState = null!;
    LevelResult result;
    IEnumerator? pendingSequence;

    public void OnAwake(IslandUIManager manager)
    {
        gameplayManager = manager.GameplayManager;
        levelCamera = gameplayManager.levelCamera;
        gameplayManager.endOfLevel.LevelEnded += (_, result) => this.result = result;
        grayState = new("Gray", root.rootState);
        var shaderOverride = Get<ShaderConstantsOverride>()!;
        grayState.Bind(null, amount => gray.Alpha = shaderOverride.weight = amount);
        buttonVisibility = ButtonContainer.Get<IUIVisibility>()!;
        buttonVisibility.SetVisible(false, instant: true);
        victoryCard.Object.Active = defeatCard.Object.Active = false;
        HidePanels();
        continueClickable.clicked += HandleContinueButton;
        replayClickable.clicked += HandleRestartButton;
    }

    public void OnSetup(Island island) => pendingSequence = ResultSequence(island.levelNode);

    public void OnWipe(Island island)
    {
        StopRoutines();
        grayState.Deactivate();
        grayState.Snap();
        HidePanels();
        softView.Active = false;
        pendingSequence = null;
    }

    protected override void OnEnable()
    {
        buttonVisibility.SetVisible(false, instant: true);
        if (pendingSequence is null) return;
        StartRoutine(pendingSequence);
        pendingSequence = null;
    }

    protected override void OnDisable() => TimeManager.ClearTimeScale(this);

    protected override void OnUpdate() => root.UpdateStates();

    protected override void OnDestroy() => root.Clear();

    /// <summary>A player who has lost may try again at once. A victory is taken home first.</summary>
    bool ReplaysAllowed(LevelNode level) => result != LevelResult.Won && level.campaign is { save.prefs.allowReplays: true };

    /// <summary>Keys and gamepads begin at the button that leads on.</summary>
    protected override IUINavigable? GetDefaultFocus()
    {
        foreach (var button in (ReadOnlySpan<UIClickable>)[victoryRewards.normalButton, replayClickable])
            if (focus is null && button.Object.Get<UINavigable>() is { isNavigable: true } way) return way;
        return base.GetDefaultFocus();
    }

    /// <summary>The way on lies below all rewards, though for the outer ones not straight below.</summary>
    protected override bool OnNavigationEdge(IUINavigable from, Vector2 direction)
    {
        if (direction.Y >= 0 || victoryRewards.normalButton.navigable is not { isNavigable: true } way || way == from) return false;
        SetFocus(way);
        return true;
    }

    void HandleRestartButton()
    {
        AudioEventWrapper.PostEvent(restartSound);
        gameplayManager.levelLeaver.RestartLevel();
    }

    void HandleContinueButton()
    {
        UiSounds.Post(UiSounds.exitLevel);
        gameplayManager.levelLeaver.ContinueAfterLevel();
    }

    IEnumerator ResultSequence(LevelNode level)
    {
        yield return null;
        gameplayManager.squadSelector.SelectSquad(null, playSound: false);
        var states = gameplayManager.islandStateTree;
        var introEnd = Time.RealNow + introSeconds;
        yield return RefreshFigures(level, memorial: false);
        while (Time.RealNow < introEnd) yield return null;
        gameplayManager.squadSelector.SelectSquad(null, playSound: false);    // the player may have chosen one meanwhile

        states.resultIntroState.Activate();
        states.rewardRevealState.Activate();
        levelCamera.FrameIsland(1, freeHeight);
        AudioEventWrapper.PostEvent(beginSound);
        grayState.Activate();
        rays.Object.Active = softView.Active = result == LevelResult.Won;
        if (result == LevelResult.Won)
        {
            rays.Play(Rays.revealTime);
            if (gameplayManager.endOfLevel.FoundItem is { } item)
                yield return itemPopup.ShowFoundUpgrade(item, isNew: level.levelState.metaReward);
            yield return VictoryReveal(level);
        }
        else
        {
            (defeatHeader.Active, fledheader.Active) = (result == LevelResult.Wiped, result == LevelResult.Fled);
            TimeManager.SetTimeScale(this, slowMotion);    // the battle goes on behind the card
            yield return DefeatReveal(level);
        }

        AudioEventWrapper.PostEvent(doneSound);
        var outroEnd = Time.RealNow + outroSeconds;
        yield return RefreshFigures(level, memorial: true);
        while (Time.RealNow < outroEnd) yield return null;
        states.rewardRevealState.Deactivate();
        states.resultButtonsState.Activate();
        ShowWayOn(level);
        var end = Time.RealNow + patience;
        while (Math.Abs(levelCamera.targetHeight - levelCamera.PanPosition.Y) > settledHeight && Time.RealNow < end) yield return null;
        levelCamera.ReleaseHeight();
    }

    /// <summary>Gives the heroes the look of the living or the dead, and in the end that of those who are remembered.</summary>
    internal static IEnumerator RefreshFigures(LevelNode level, bool memorial)
    {
        foreach (var squad in level.island!.playerFaction.squads.OfType<EnglishSquad>().ToArray())
            if (squad.hero?.monoHero.Alive() is { } figure) yield return figure.SetLifeState(squad.IsHeroAlive, memorial);
    }

    /// <summary>Shows the buttons that lead on. After a victory the way leads through its rewards.</summary>
    void ShowWayOn(LevelNode level)
    {
        Settle();    // players who hurry the stars press any button
        if (result == LevelResult.Won)
        {
            victoryCard.coin.visibleState.Deactivate();    // they are among the rewards now
            victoryRewards.ShowRewardUI();
        }
        else
        {
            replayClickable.Object.Active = ReplaysAllowed(level);
            buttonVisibility.SetVisible(true, instant: false);
        }
        if (InputHelpers.IsControllerType(ControllerKind.Joystick)) SelectDefaultFocus();
    }
}
