using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Tells how the battle stands: the level, how many raiders are beaten, and the coins. It also pauses the battle and shows how near the
/// view is.
/// </summary>
public sealed class BattleShowInfoUI : Component, IslandUIManager.IAwake, IslandGameplayManager.ISetupIsland,
    IslandGameplayManager.IWipeIsland, IPointerScroll
{
    const float killsPerFrame = 0.0075f, nearly = 0.001f;

    /// <summary>Seconds for which the zoom scale stays after it was last moved or held.</summary>
    const float zoomShownFor = 1.2f;

    // Set by the scene

    public SceneObject m_PauseBtnObj = null!, rotateHint = null!, zoomHint = null!;
    public Slider zoomSlider = null!;
    public ScaleBar killSlider = null!;
    public Label levelLabel = null!;
    public CoinUpAnimation coinText = null!;
    public StarLoss houseStar = null!, heroStar = null!;

    readonly List<Squad> countedSquads = [];
    IslandGameplayManager gameplayManager = null!;
    double hideZoomAt;
    int killCount, enemyTotal;
    bool isFollowing;

    /// <summary>How near the view is; 1 is as near as it gets.</summary>
    public event Action<float>? zoomChanged;

    public CameraLimiter cameraLimiter { get; private set; } = null!;

    IUIVisibility ZoomVisibility => zoomSlider.Object.Get<IUIVisibility>()!;

    public void OnAwake(IslandUIManager manager)
    {
        gameplayManager = manager.GameplayManager;
        cameraLimiter = gameplayManager.levelCamera.Get<CameraLimiter>()!;
        gameplayManager.levelCamera.viewWidthChanged += OnViewWidthChanged;
        gameplayManager.squadSpawner.onSquadSpawned += squad =>
        {
            if (squad.HeroAgent is { } hero) hero.DespawnedAt += place => heroStar.Play(() => place);
        };
        zoomSlider.Changed += OnViewSliderChange;
        gameplayManager.levelPauser.pausedChanged += paused => zoomSlider.Interactable = !paused;    // a finger may still hold it
        ZoomVisibility.SetVisible(false, instant: true);
    }

    public void OnSetup(Island island)
    {
        SetRotateHintShown(false);
        SetZoomHintShown(false);
        var level = island.levelNode.levelState;
        var conditions = level.StoryID > 0 ? VictoryCardUI.ConditionsOf(island.levelNode).ToList() : [];
        heroStar.Rearm(conditions.Find(static condition => condition.ConditonType == 2)?.ConditonParam);
        houseStar.Rearm(conditions.Find(static condition => condition.ConditonType == 3)?.ConditonParam);
        island.onEnemyGoldChanged += ShowCoins;
        foreach (var house in island.village.houses) house.onDoneWithObject += OnHouseLost;
        levelLabel.Value = level.StoryID > 0 && LevelInfo.Instance.Find(level.StoryID) is { } row ? row.Number : "";
    }

    public void OnWipe(Island island)
    {
        StopCounting();
        island.onEnemyGoldChanged -= ShowCoins;
        foreach (var house in island.village.houses) house.onDoneWithObject -= OnHouseLost;
    }

    void ShowCoins(int count) => coinText.SetTarget(count);

    void OnHouseLost(SceneObject house) => houseStar.Play(() => house.Transform.Position);

    public void OnClickPaunseButton() => gameplayManager.Get<PauseKeys>()!.Pause();

    public void SetRotateHintShown(bool on) => rotateHint.Active = on;

    public void SetZoomHintShown(bool on) => zoomHint.Active = on;

    // The raiders

    protected override void OnEnable() => CountRaiders();

    protected override void OnDisable() => StopCounting();

    /// <summary>Counts the raiders of the island from scratch.</summary>
    void CountRaiders()
    {
        StopCounting();
        if (gameplayManager?.currentIsland.Target is not { } island)
        {
            LoggerHelper.Info("InitEnemyNode error");
            return;
        }
        foreach (var squad in island.enemyFaction.squads)
        {
            enemyTotal += squad.agents.Count;
            squad.onAgentRemoved += OnRaiderDied;
            countedSquads.Add(squad);
        }
        killSlider.Amount = 0;
    }

    void StopCounting()
    {
        foreach (var squad in countedSquads) squad.onAgentRemoved -= OnRaiderDied;
        countedSquads.Clear();
        killCount = enemyTotal = 0;
    }

    void OnRaiderDied(Agent raider) => killCount++;

    protected override void OnUpdate()
    {
        var share = enemyTotal > 0 ? killCount / (float)enemyTotal : 0;
        if (killSlider.Amount < share - nearly) killSlider.Amount += killsPerFrame;
        killSlider.Object.Active = killSlider.Amount > 0;
        if (zoomSlider.IsHeld) hideZoomAt = Time.RealNow + zoomShownFor;
        if (ZoomVisibility.visible && Time.RealNow > hideZoomAt) ZoomVisibility.visible = false;
        if (Controllers.Mouse.IsFinger) m_PauseBtnObj.Active = true;    // the first finger may come in the middle of a battle
    }

    // The view

    float WidthRange => cameraLimiter.MaxWidth - cameraLimiter.MinWidth;

    void OnViewWidthChanged(float width)
    {
        var nearness = Math.Clamp(1 - (width - cameraLimiter.MinWidth) / WidthRange, 0, 1);
        if (Math.Abs(nearness - zoomSlider.Value) < nearly) return;
        isFollowing = true;
        zoomSlider.Value = nearness;
        isFollowing = false;
        // Not when a new island sets its own width, nor while the view steps back for the choice of heroes and comes near again.
        var states = gameplayManager.islandStateTree;
        if (cameraLimiter.Get<CameraZoomer>() is { Enabled: true } && states.playState.IsActive && !states.deployState.IsActive) ShowZoom();
    }

    /// <summary>Called when the player pulls the zoom scale, or when it follows the view.</summary>
    public void OnViewSliderChange(float nearness)
    {
        if (!isFollowing)
        {
            cameraLimiter.Get<CameraZoomer>()!.seeker.Stop();    // or the view would glide on to where it was going
            gameplayManager.levelCamera.SetViewWidth((1 - nearness) * WidthRange + cameraLimiter.MinWidth);
            ShowZoom();
        }
        zoomChanged?.Invoke(nearness);
    }

    /// <summary>Over these signs, too, the wheel turns the view nearer: it makes the zoom scale appear, maybe under the pointer.</summary>
    void IPointerScroll.OnPointerScroll(PointerEvent e)
    {
        // A view that is dragged hears the wheel itself, wherever the pointer is.
        if (gameplayManager.levelPauser.paused || !gameplayManager.pointerRationalizer.IsState(PointerState.None)) return;
        var zoomer = cameraLimiter.Get<CameraZoomer>()!;
        zoomer.towards = Math.Clamp(e.Position.Y / Screen.Height, 0, 1);
        zoomer.StepZoom(-e.Wheel.Y);
    }

    void ShowZoom()
    {
        hideZoomAt = Time.RealNow + zoomShownFor;
        ZoomVisibility.visible = true;
    }
}
