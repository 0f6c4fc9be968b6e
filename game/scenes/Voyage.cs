namespace Varnhold.Skerrywar;

/// <summary>Takes the player to the next island whenever the flow of the game would show the campaign's map.</summary>
sealed class Voyage : Component
{
    const float openingSeconds = 4;

    /// <summary>Degrees that the camera turns while the island appears.</summary>
    const float glide = 25;

    /// <summary>Seconds for which the player sees nothing but fog, before he is told what it is that takes so long.</summary>
    const float patience = 1;

    Routine? sailing, arriving;

    /// <summary>Whether the player was on an island before. From there, only a victory leads on to the next one.</summary>
    bool hasLanded;

    /// <summary>Whether the voyage is over, so that the whole island can be seen.</summary>
    public static bool isOver { get; private set; }

    public static LevelNode Next(Campaign campaign) => campaign.Next ?? campaign.levels[^1];

    static void OnLevelEnded(Island island, LevelResult result)
    {
        if (result != LevelResult.Won) return;
        var campaign = island.levelNode.campaign!;
        campaign.FollowPlayer();
        Next(campaign).PrepareIsland();    // while the player reads the result
    }

    protected override void OnEnable()
    {
        if (sailing is { Done: false }) return;
        if (CampaignManager.Instance.GetCampaign() is null)    // it could not be opened behind the title
        {
            SceneChanger.RestartAfterGameOver();
            return;
        }
        arriving?.Stop();
        isOver = false;
        var isLeaving = hasLanded && IslandGameplayManager.Instance.endOfLevel.Result != LevelResult.Won;
        hasLanded = false;
        if (isLeaving)
        {
            StartRoutine(Opening.Begin(Object.Scene!, Chapters.lastVisited.levelSetting.sceneSetting!), whileOff: true);
            return;
        }
        sailing = LoadingManager.Instance.RunSteps(LoadingReason.CHANGE_SCENE, [Sail()],
            () => arriving = StartRoutine(Arrive(), whileOff: true), patience);
    }

    protected override void OnDestroy() => isOver = false;

    IEnumerator Sail()
    {
        var fog = FogVeil.Instance;
        yield return fog.Close();
        var node = Next(CampaignManager.Instance.GetCampaign()!);
        // While an island is being built it is there already, but nobody can land on it
        if (node.proxy.state != IslandProxy.ProxyState.Ready) yield return node.MakeIsland();
        if (node.island is null)
        {
            node = node.campaign!.levels[0];
            node.levelState.seed1 = Chapters.provenSeed;
            yield return node.MakeIsland();
        }
        var setting = SettingOf(node);
        yield return fog.Change(setting);
        node.campaign!.save.year2 = setting.year;
        if (node.levelState.levelTopology is { } place) Chapters.lastVisited = place;
        yield return node.Enter();
        hasLanded = true;
        yield return fog.Rehearse();
    }

    static SceneSetting SettingOf(LevelNode node) => node.levelState.levelTopology!.levelSetting.sceneSetting!;

    static IEnumerator Arrive()
    {
        var manager = IslandGameplayManager.Instance;
        manager.endOfLevel.LevelEnded -= OnLevelEnded;
        manager.endOfLevel.LevelEnded += OnLevelEnded;

        // The squads' places are chosen in the next few frames
        for (var start = Time.RealNow; manager.squadSpawner.places.Length == 0 && Time.RealNow < start + patience;) yield return null;
        var camera = manager.levelCamera;
        var island = manager.currentIsland.Target!;
        var yaw = SettingOf(island.levelNode).mood.FirstYaw;
        yaw += ClearView.TurnFrom(yaw, manager.squadSpawner.places);
        camera.Frame(ClearView.OutlineFrom(yaw, island, manager.squadSpawner.places));
        camera.Yaw = yaw - glide;
        var turned = 0f;
        yield return FogVeil.Instance.Open(openingSeconds, way =>
        {
            camera.Yaw += way * glide - turned;    // added to the turns that the player makes
            turned = way * glide;
        });
        isOver = true;
    }
}
