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

    /// <summary>The place of the level to come in the campaign's list: the first one after the last that the player hasn't won yet.</summary>
    public static int NextLevel()
    {
        var levels = FirstChapter.Levels;
        var last = Settings.GetInt(lastLevel, -1);
        var next = last >= 0 && last < levels.Count - 1 ? last + 1 : 0;
        var open = Enumerable.Range(next, levels.Count).Select(place => place % levels.Count).Where(place => !IsWon(levels[place]));
        return open.FirstOrDefault(next);
    }

    static bool IsWon(LevelTopology level) => DataManager.Player?.FindLevelProgress(level.levelSetting.index) is { Won: true };

    protected override void OnEnable()
    {
        if (sailing is not { Done: false }) sailing = StartRoutine(Sail(), whileOff: true);
    }

    protected override void OnDestroy() => isOver = false;

    IEnumerator Sail()
    {
        isOver = false;
        var levels = CampaignManager.Instance.GetCampaign()!.levels;
        var level = NextLevel();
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
