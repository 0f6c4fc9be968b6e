using SpriteComposing;
using Varnhold.Skerrywar.Chapter.Triangulation;
using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>
/// The player's road over the chart: out of the fog, on from the island that he has held, and through the fog onto the one that he chooses.
/// </summary>
sealed class ChartRoad : Component
{
    const float clearingSeconds = 0.9f, landingSeconds = 4;

    /// <summary>Degrees that the camera turns while an island appears.</summary>
    const float glide = 25;

    /// <summary>Seconds for which the player sees nothing but fog, before he is told what it is that takes so long.</summary>
    const float patience = 1;

    CampaignCameraController view = null!;
    Routine? crossing, landing, homecoming;
    bool hasTriedAgain;

    /// <summary>The campaign whose chart the player sees. Another one may be in the making.</summary>
    readonly WeakRef<Campaign> home = new();

    /// <summary>The player's records that the chart shows.</summary>
    int followed;

    /// <summary>Whether the player has arrived on an island, and sees all of it.</summary>
    public static bool hasLanded { get; private set; }

    static Campaign? campaign => CampaignManager.Instance.GetCampaign();

    /// <summary>The camera over the chart, with the light and the fog that go along with it.</summary>
    public static SceneObject Build()
    {
        const int behindChart = SeaDrawing.order - 1, beforeChart = 1;
        var camera = new Camera { IsMain = true, Orthographic = true, Near = -10, Far = 10 };
        var view = new CampaignCameraController { cameraRef = camera };
        var eye = new SceneObject("Eye")
        {
            view, camera,
            new SceneObject("Paper", new RectTransform { LocalScale = new(1 / Chart.scale) })
            {
                new Canvas { InWorld = true, SortingOrder = behindChart }, ChartSigns.Light(2900, 1600, Colour.White.WithAlpha(0.42f)),
            },
            new SceneObject("Fog", new RectTransform())
            {
                new Canvas { InWorld = true, SortingOrder = beforeChart }, new SceneObject("Veil", new RectTransform()) { new ChartVeil() },
            },
        };
        eye.Transform.LocalPosition = Chart.place;
        return new("Road") { new ChartRoad { view = view }, new CampaignMapMusic(), eye };
    }

    protected override void OnStart()
    {
        var menu = CampaignMapUI.instance;
        menu.levelChosen += level =>
        {
            if (VoyageStartMenu.IsDue) VoyageStartMenu.instance.Open(() => SailTo(level));
            else SailTo(level);
        };
        CampaignMapOptions.instance.titleWanted += GoToTitle;
        SettingsMenu.instance.titleWanted += GoToTitle;
        ChapterContainerUIMenu.instance.chosen += SceneChanger.ChangeChapter;
        NextChapterUIContainer.instance.chapterOpened += SceneChanger.ChangeChapter;
        menu.nextChapter.seaChosen += SceneChanger.SetSail;
        menu.closed += () => homecoming?.Stop();    // it would open the menu again, over the fog
    }

    protected override void OnEnable()
    {
        if (crossing is { Done: false }) return;
        landing?.Stop();
        hasLanded = false;
        if (campaign is null) TryAgain();
        else if (IslandGenerationSetting.Take(campaign) is { } preview) SailTo(preview);
        else if (campaign.save is { isVoyage: true, gameOver: true }) EndVoyage(campaign);
        else if (AllScenes.hasPlayer) homecoming = StartRoutine(ComeHome(campaign));
        else SailTo(Goal(campaign));
    }

    /// <summary>The campaign could not be opened behind the title. If it can't be now either, the player is better off there.</summary>
    void TryAgain()
    {
        hasTriedAgain ^= true;
        if (hasTriedAgain) SceneChanger.RestartAfterGameOver();
        else GoToTitle();
    }

    protected override void OnDestroy() => hasLanded = false;

    /// <summary>The level where the player should go next, or else the last one that he has reached.</summary>
    public static LevelNode Goal(Campaign campaign) =>
        campaign.Next ?? campaign.levels.FindLast(static level => level.isPlayable) ?? campaign.levels[^1];

    /// <summary>Where the player has been, as long as there is something left to do, or else where he should go next.</summary>
    static LevelNode Here(Campaign campaign) =>
        campaign.levels.Find(level => level is { isPlayable: true, isWon: false } && level.index == campaign.save.lastPlayedLevelIdx)
        ?? Goal(campaign);

    // On the chart

    /// <summary>
    /// Opens the fog over the chart. After a victory the island is coloured in and gets its flag and stars; then ink runs along the ways,
    /// and the ship sails on to the next island, where the lamp is lit. The player may press any island meanwhile.
    /// </summary>
    IEnumerator ComeHome(Campaign campaign)
    {
        campaign.FollowPlayer();
        var menu = CampaignMapUI.instance;
        var (levels, links) = (campaign.GetBelow<LevelSpawner>()!, campaign.GetBelow<LinkSpawner>()!);
        var ship = campaign.GetBelow<Chart>()!.ship;
        var lost = levels.HoldBackLosses();
        var held = campaign.lastPlayedLevel is { isWon: true } last ? levels.Find(last) : null;
        if (held?.look.fate == IslandFate.Won) held = null;    // the player has seen that already
        if (held is null)
        {
            levels.Refresh(instant: true);
            links.Retarget(speed: null);
            ship.LieAt(levels.Find(Here(campaign)));
        }
        menu.Connect(view);
        menu.Show(campaign);
        view.Show(campaign, held?.node ?? Here(campaign));
        (home.Target, followed) = (campaign, DataManager.changes);
        StartRoutine(FogVeil.Instance.Open(clearingSeconds));
        if (Profile.isLossUntold) MessageBoxManagerUIMenu.instance.Show(MessageBoxButtons.ONE, "Error/HOME/NotWritable");
        Profile.isLossUntold = false;
        if (held is null)
        {
            yield return Wait.RealSeconds(clearingSeconds);
            levels.Refresh(instant: false);    // ways that a defeat has opened are heard
            yield return RaidersAdvance(campaign, lost);
            yield break;
        }

        yield return Wait.RealSeconds(0.5f);
        campaign.FollowPlayer();
        levels.Refresh(held, instant: false);
        AudioEventWrapper.PostEvent("UI/Map/Paint");
        yield return Wait.RealSeconds(0.4f);
        AudioEventWrapper.PostEvent("UI/Map/Flag");
        yield return Wait.RealSeconds(0.5f);
        links.Retarget(speed: 0.35f);
        AudioEventWrapper.PostEvent("UI/Map/Ink");
        if (levels.goal is { } goal)
        {
            view.SeekTo(goal, force: true);
            menu.SailOn(held.node, goal);
            ship.SailTo(levels.Find(goal), seconds: 1.5f);
            AudioEventWrapper.PostEvent("UI/Map/Sail");
        }
        else view.SeekToEnd();
        yield return Wait.RealSeconds(1.1f);
        levels.Refresh(instant: false);
        AudioEventWrapper.PostEvent("UI/Map/Lamp");
        view.RecomputeLimits();
        menu.Show(campaign);
        yield return RaidersAdvance(campaign, lost);
    }

    /// <summary>
    /// After a night the chart glides to the raiders' front. It moves on, the islands there fall one by one, and the chart glides back.
    /// </summary>
    IEnumerator RaidersAdvance(Campaign campaign, List<LevelNode> lost)
    {
        const float betweenIslands = 0.35f, lookingOn = 0.5f;
        if (campaign.GetBelow<LineFrontier>() is not { } front || !front.isBehindTimes && lost.Count == 0) yield break;
        var shore = lost.Count > 0 ? lost[^1] : campaign.levels.Where(static level => level.isThreatened).MaxBy(static level =>
            level.mapPosition.X);
        view.SeekTo(shore, force: false);
        while (view.seeking) yield return null;
        var place = view.Transform.LocalPosition.X;
        front.Advance();
        while (front.isBehindTimes) yield return null;
        foreach (var level in lost)
        {
            campaign.GetBelow<LevelSpawner>()!.Lose(level);
            yield return Wait.RealSeconds(betweenIslands);
        }
        campaign.GetBelow<LinkSpawner>()!.Retarget(speed: 1);
        yield return Wait.RealSeconds(lookingOn);
        if (view.Transform.LocalPosition.X == place) view.SeekTo(Here(campaign), force: false);    // unless the player has moved the chart
    }

    /// <summary>Shows at once what the server has told while the chart is open, for instance after the game has signed in anew.</summary>
    protected override void OnUpdate()
    {
        if (followed == DataManager.changes || homecoming is not { Done: true } || home.Target is not { isChapter: true } chapter) return;
        followed = DataManager.changes;
        var levels = chapter.GetBelow<LevelSpawner>()!;
        levels.Refresh(instant: false);
        chapter.GetBelow<LinkSpawner>()!.Retarget(speed: 1);
        CampaignMapUI.instance.nextChapter.Show(chapter);
        view.RecomputeLimits();
        var ship = chapter.GetBelow<Chart>()!.ship;
        if (levels.Find(Here(chapter)) is var harbour && harbour != ship.harbour) ship.SailTo(harbour, seconds: 1.5f);
    }

    /// <summary>Shows once more how far a voyage has led, and then how it went.</summary>
    void EndVoyage(Campaign campaign)
    {
        var levels = campaign.GetBelow<LevelSpawner>()!;
        var last = campaign.levels.Find(level => level.index == campaign.save.lastPlayedLevelIdx) ?? campaign.levels[0];
        levels.Refresh(instant: true);
        campaign.GetBelow<LinkSpawner>()!.Retarget(speed: null);
        campaign.GetBelow<LineFrontier>()?.Advance();    // islands that are only tried out have none
        campaign.GetBelow<Chart>()!.ship.LieAt(levels.Find(last));
        view.Connect(CampaignMapUI.instance.cursors, CampaignMapUI.instance.viewport);
        view.Show(campaign, last);
        StartRoutine(FogVeil.Instance.Open(clearingSeconds));
        VoyageMap.ShowEnd();
    }

    void GoToTitle()
    {
        StartRoutine(Leave(), whileOff: true);

        IEnumerator Leave()
        {
            CampaignMapUI.instance.CloseMenu();
            yield return FogVeil.Instance.Close();
            // Who came from the chapters finds them again; who asked for a voyage at the start stays on it.
            if (campaign is { save.isVoyage: true } && AllScenes.voyage is null) yield return SceneChanger.Discard();
            Stack.Instance.menuState.Activate();
            yield return Opening.Begin(Object.Scene!, Chapters.lastVisited.levelSetting.sceneSetting!);
        }
    }

    // To an island

    void SailTo(LevelNode level)
    {
        if (crossing is { Done: false }) return;
        if (AllScenes.hasPlayer && !FirstSteps.AreLearnt(FirstStep.Orders)) FirstWords.Instance.Tell();
        crossing = LoadingManager.Instance.RunSteps(LoadingReason.CHANGE_SCENE,
            [Cross(level)], () => landing = StartRoutine(Land(), whileOff: true), patience);
    }

    /// <summary>Closes the fog, and brings the player onto a level's island behind it.</summary>
    public static IEnumerator Cross(LevelNode level)
    {
        var fog = FogVeil.Instance;
        CampaignMapUI.instance.CloseMenu();
        level.PrepareIsland();    // while the fog closes
        yield return fog.Close();
        var goal = Goal(level.campaign!);
        foreach (var other in level.campaign!.levels)
            if (other != level && other != goal) other.proxy.FreeIsland();
        // While an island is being built it is there already, but nobody can land on it
        if (level.proxy.state != IslandProxy.ProxyState.Ready) yield return level.MakeIsland();
        if (level is { island: null, isStart: true })
        {
            level.levelState.seed1 = Chapters.provenSeed;
            yield return level.MakeIsland();
        }
        var setting = SettingOf(level);
        var changing = fog.StartRoutine(fog.Change(setting));    // while the island gets ready
        level.campaign!.save.year2 = setting.year;
        if (level.levelState.levelTopology is { } place) Chapters.lastVisited = place;
        yield return level.Enter();
        yield return changing;
        HeroGeneratorUI.Instance.Get<SpriteComposer>()!.Prepare();
        yield return fog.Rehearse(NavSpotter.litKeyword);
        // Much is left over from menus and from the building. It is cleared away now, as long as nothing moves.
        Text.ForgetLetters();
        yield return null;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
    }

    static SceneSetting SettingOf(LevelNode level) => level.levelState.sceneSetting!;

    static IEnumerator Land()
    {
        var manager = IslandGameplayManager.Instance;
        manager.endOfLevel.LevelEnded -= OnLevelEnded;
        manager.endOfLevel.LevelEnded += OnLevelEnded;

        var camera = manager.levelCamera;
        var island = manager.currentIsland.Target!;
        if (IslandGenerationSetting.generationEditMode == IslandGenerationSetting.GenerationEditMode.ART_MODE) island.raidsPaused = true;
        var yaw = ShowIsland();
        camera.Yaw = yaw - glide;
        var turned = 0f;
        yield return FogVeil.Instance.Open(landingSeconds, way =>
        {
            camera.Yaw += way * glide - turned;    // added to the turns that the player makes
            turned = way * glide;
        });
        hasLanded = true;
        yield return ClearAway();
    }

    /// <summary>Shows the island from the side that suits its light, the squads and the ships, as large as it fits.</summary>
    /// <returns>The yaw of the view.</returns>
    public static float ShowIsland()
    {
        var manager = IslandGameplayManager.Instance;
        var island = manager.currentIsland.Target!;
        return ClearView.Show(manager.levelCamera, SettingOf(island.levelNode).mood.FirstYaw, island,
            manager.squadSpawner.places, Hud.CoversOf(island));
    }

    /// <summary>Gives back what was only needed on the way. It takes a moment, in which nothing may be under way.</summary>
    static IEnumerator ClearAway()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        yield return Wait.RealSeconds(0.5f);    // in which the device frees what nobody has any more
        _ = Workers.Run(DriverMemory.GiveBack);
    }

    /// <summary>Remembers who has held the island, and lets the next one be made while the player reads the result.</summary>
    static void OnLevelEnded(Island island, LevelResult result)
    {
        if (result != LevelResult.Won) return;
        var level = island.levelNode;
        if (island.playerFaction.squads.OfType<EnglishSquad>().Select(static squad => squad.hero).FirstOrDefault() is { } hero)
            Flags.Plant(level, hero);
        Ruins.Remember(level, island.village.houses);
        level.campaign!.FollowPlayer();
        Goal(level.campaign).PrepareIsland();
    }
}
