namespace Varnhold.Skerrywar;

/// <summary>Takes the player to the next island, whenever he comes to where the campaign's map will be.</summary>
sealed class Voyage : Component
{
    /// <summary>The setting that remembers the last island, so that the next one is another, also after a new start.</summary>
    public const string lastLevel = "LastLevel";

    const float openingSeconds = 4;

    /// <summary>Degrees that the camera turns meanwhile.</summary>
    const float glide = 25;

    Routine? sailing;

    /// <summary>The island can be seen whole.</summary>
    public static bool isOver { get; private set; }

    /// <summary>The number of the level to come, among those that there are.</summary>
    public static int NextLevel(int count) => (Settings.GetInt(lastLevel, -1) + 1) % count;

    protected override void OnEnable()
    {
        if (sailing is not { Done: false }) sailing = StartRoutine(Sail(), whileOff: true);
    }

    protected override void OnDestroy() => isOver = false;

    IEnumerator Sail()
    {
        isOver = false;
        var levels = CampaignManager.Instance.GetCampaign()!.levels;
        var level = NextLevel(levels.Count);
        Settings.Set(lastLevel, level);
        var node = levels[level];
        if (node.island is null) yield return node.MakeIsland();
        if (node.island is null)
        {
            node = levels[0];
            node.levelState.seed1 = FirstChapter.provenSeed;
            yield return node.MakeIsland();
        }

        var (fog, setting) = (FogVeil.Instance, node.levelState.levelTopology!.levelSetting.sceneSetting!);
        yield return fog.Close();
        yield return fog.Change(setting);
        node.campaign!.save.year2 = setting.year;
        yield return node.Enter();

        var manager = IslandGameplayManager.Instance;
        manager.EnterDeployState();
        while (manager.islandStateTree.deployState.IsActive) yield return null;

        var camera = manager.levelCamera;
        camera.Yaw = setting.mood.FirstYaw - glide;
        var turned = 0f;
        yield return fog.Open(openingSeconds, way =>
        {
            camera.Yaw += way * glide - turned;    // on top of what the player does
            turned = way * glide;
        });
        isOver = true;
    }
}
