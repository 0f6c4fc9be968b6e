using Varnhold.Skerrywar.WorldEnvironment;

namespace Varnhold.Skerrywar;

/// <summary>The music of an island before the fight, its wind and its waterfalls. Slow motion muffles it all.</summary>
/// <remarks>The component stands below the state for being on an island, and so is on for the whole visit.</remarks>
public sealed class IslandAmbiance : Component, IslandGameplayManager.IAwake,
    IslandGameplayManager.ISetupIsland, IslandGameplayManager.IWipeIsland
{
    const float islandMusicDelay = 0, islandMusicRepeat = 60;

    /// <summary>The sound of the wind follows only changes larger than this.</summary>
    const float windStep = 0.05f;

    /// <summary>Share of the sound's strongest wind that a storm of the weather reaches.</summary>
    const float windIntensity = 0.2f;

    const float mixSeconds = 0.1f;

    /// <summary>The group of the horns that tell of ships.</summary>
    const string horns = "Horns";

    const string resultMusic = "Mus/ResultScreen", waterfallLoop = "Amb/Waterfall", windLoop = "Amb/Wind", slowLoop = "Amb/Slow";

    /// <summary>The snapshots of the mix for slow and for normal game time.</summary>
    public string paused = "Paused", unpaused = "Normal";

    /// <summary>How loud waterfalls are during a battle, and the seconds in which they get there and back.</summary>
    public float waterfallDuckVolume = 0.5f, waterfallDuckInTime = 4, waterfallDuckOutTime = 4;

    IslandGameplayManager gameplayManager = null!;
    EndOfLevel? endOfLevel;
    string islandMusic = "";
    bool ducking;
    float lastWind = -1;

    List<WaterfallSplash> splashes = [];
    int nextSplash;
    float duckLevel = 1, waterfallLevel = -1;

    static float Wind => WorldWeather.Instance.weatherSystem.wind;

    public void OnAwake(IslandGameplayManager manager)
    {
        gameplayManager = manager;
        endOfLevel = manager.GetBelow<EndOfLevel>(inactive: true);
        var states = manager.islandStateTree;
        states.battleState.Activated += () =>
        {
            StopIslandMusic();
            ducking = true;
        };
        states.battleState.Deactivated += () => ducking = false;
        states.endOfLevelState.ActiveChanged += OnEndOfLevelActiveChanged;
        TimeManager.TimeScaleChanged += OnTimeScaleChanged;
    }

    protected override void OnDestroy() => TimeManager.TimeScaleChanged -= OnTimeScaleChanged;

    protected override void OnEnable()
    {
        CallRepeating(StartIslandMusic, islandMusicDelay, islandMusicRepeat);
        AudioEventWrapper.PostEvent(windLoop);
        Sounds.SetParameter(windLoop, "Intensity", Wind * windIntensity);
    }

    protected override void OnDisable()
    {
        StopIslandMusic();
        AudioEventWrapper.PostEvent(windLoop, action: AudioAction.Stop);
        Mixer.SetPaused(horns, false);
        Mix(unpaused);
    }

    /// <summary>A film has a mix of its own.</summary>
    static void Mix(string snapshot)
    {
        if (!CinematicCamera.IsCinematicActive) Mixer.MoveTo(snapshot, mixSeconds);
    }

    public void OnSetup(Island island)
    {
        ducking = false;
        (duckLevel, waterfallLevel, nextSplash) = (1, -1, 0);
        splashes = island.AllBelow<WaterfallSplash>(inactive: true);
        foreach (var splash in splashes) splash.state = SplashVisibility.Hidden;
        if (splashes.Count > 0) AudioEventWrapper.PostEvent(waterfallLoop);
        AudioEventWrapper.PostEvent(slowLoop);
        Sounds.SetParameter(slowLoop, "Slow", 0);
    }

    public void OnWipe(Island island)
    {
        splashes.Clear();
        AudioEventWrapper.PostEvent(waterfallLoop, action: AudioAction.Stop);
        AudioEventWrapper.PostEvent(slowLoop, action: AudioAction.Stop);
    }

    protected override void OnUpdate()
    {
        var wind = Wind;
        if (Math.Abs(lastWind - wind) > windStep)
        {
            lastWind = wind;
            Sounds.SetParameter(windLoop, "Intensity", wind * windIntensity);
        }
        if (splashes.Count > 0) HearWaterfalls();
    }

    /// <summary>Brings one waterfall's sound up to date in each frame.</summary>
    void HearWaterfalls()
    {
        splashes[nextSplash].TestVisibility(LevelCamera.Instance.Camera);
        nextSplash = (nextSplash + 1) % splashes.Count;

        var target = ducking ? waterfallDuckVolume : 1;
        var seconds = target < duckLevel ? waterfallDuckInTime : waterfallDuckOutTime;
        duckLevel = Maths.MoveTowards(duckLevel, target, Time.RealDelta * (1 - waterfallDuckVolume) / seconds);
        var level = 0f;
        foreach (var splash in splashes) level += splash.visibility;
        level *= duckLevel;
        if (level == waterfallLevel) return;
        waterfallLevel = level;
        Sounds.SetParameter(waterfallLoop, "Level", level);
    }

    string ChooseIslandMusic()
    {
        const string usual = "Mus/GreenMeadows";
        if (gameplayManager.currentIsland.Target is not { levelNode: var level }) return usual;
        if (level.campaign is { levels: [_, .., var last] } && last == level) return "Mus/LastWorldMusic";
        if (level.levelState.checkpointState == CheckpointState.Available) return "Mus/Checkpoint";
        var intro = LevelObjectRegistry.FirstReferencedName(level.levelState, LevelObjectReference.LevelObjectKind.IntroMusic);
        return intro == "" ? usual : intro;
    }

    void StartIslandMusic()
    {
        islandMusic = ChooseIslandMusic();
        AudioEventWrapper.PostEvent(islandMusic);
    }

    public void StopIslandMusic()
    {
        if (islandMusic != "") AudioEventWrapper.PostEvent(islandMusic, action: AudioAction.Stop);
        islandMusic = "";
        CancelCall(StartIslandMusic);
    }

    void OnTimeScaleChanged(float scale)
    {
        Sounds.SetParameter(slowLoop, "Slow", scale is > 0 and < 1 ? 1 : 0);
        if (!IsRunning) return;
        Mixer.SetPaused(horns, scale == 0);    // otherwise the first one would call behind the card about new raiders
        Mix(scale < 1 ? paused : unpaused);
    }

    void OnEndOfLevelActiveChanged(bool isActive)
    {
        if (endOfLevel?.Result == LevelResult.Won)
            AudioEventWrapper.PostEvent(resultMusic, action: isActive ? AudioAction.Play : AudioAction.Stop);
    }
}
