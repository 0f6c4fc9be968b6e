namespace Varnhold.Skerrywar;

/// <summary>Leads from the bare sky to the title's sea, and from there to the first island: fog lets the one appear, closes over it and opens on the other.</summary>
sealed class Opening : Component
{
    /// <summary>The sea is worth a look, however soon the island is ready.</summary>
    const float calmSeconds = 3;

    const float firstSeconds = 1.2f, closingSeconds = 1.6f, openingSeconds = 4;

    /// <summary>The title's skerry lies far from where the islands stand.</summary>
    static readonly Vector3 titlePlace = new(300, 0, 0);

    /// <summary>Degrees that the camera turns meanwhile.</summary>
    const float glide = 25;

    static readonly int veilId = Shader.Id("_FogVeil");

    public SceneObject sky = null!;

    /// <summary>The hour and weather of the level, which the title has too.</summary>
    public SceneSetting setting = null!;

    /// <summary>The island can be seen whole.</summary>
    public bool isOver { get; private set; }

    /// <summary>Its place among the campaign's levels.</summary>
    public int level;

    protected override void OnStart() => StartRoutine(Run());

    IEnumerator Run()
    {
        yield return null;
        Settings.Set(StartScene.lastLevel, level);
        AllScenes.Serve();
        Object.Scene!.Add(StartScene.Campaigns());
        Shader.Globals.Set(veilId, 1);
        var title = Object.Scene.Add(TitleScene.Build(setting.mood, titlePlace, setting.clouds));
        sky.Destroy();
        StartRoutine(Move(firstSeconds, way => Shader.Globals.Set(veilId, 1 - way)));
        var library = Task.Run(ModuleLibrary.Build);
        var battle = Scenes.Load(BattleScene.Name, aside: true);
        battle.ActivationAllowed = false;    // it needs the campaign's parts
        while (!library.IsCompleted) yield return null;
        Object.Scene.Add(library.Result.Object);
        PrefabManager.Instance.island = IslandTemplate.Build();
        yield return null;
        battle.ActivationAllowed = true;
        var campaign = FirstChapter.Open();
        for (var steps = CampaignManager.Instance.BuildCampaign(campaign); steps.MoveNext();) yield return null;

        var node = campaign.levels[level];
        node.levelState.seed1 = campaign.NextRandomInt();
        yield return Make(node.proxy);
        if (node.island is null)
        {
            node = campaign.levels[0];
            node.levelState.seed1 = FirstChapter.provenSeed;
            yield return Make(node.proxy);
        }

        while (Time.RealNow < calmSeconds) yield return null;
        setting = node.levelState.levelTopology!.levelSetting.sceneSetting!;
        campaign.save.year2 = setting.year;
        yield return Move(closingSeconds, way => Shader.Globals.Set(veilId, way));

        // In the thickest fog the bare sky looks the same. It has no edges to smooth either, so where the processor paints, the many frames pass quickly.
        title.Destroy();
        sky = Object.Scene.Add(TitleScene.Sky(setting.mood, setting.clouds));
        var samples = Screen.Samples;
        Screen.Samples = 0;
        yield return node.island!.EnterOverFrames();
        sky.Destroy();
        Screen.Samples = samples;

        yield return IslandGameplayManager.Instance.EnterIsland(node.island);
        yield return StartRoutine(IslandGameplayManager.Instance.GetBelow<Garrison>()!.Arrive(node.island, setting.mood.FirstYaw));
        IslandGameplayManager.Instance.islandStateTree.startGameState.Activate();

        var camera = LevelCamera.Instance;
        camera.Yaw = setting.mood.FirstYaw - glide;
        var turned = 0f;
        yield return Move(openingSeconds, way =>
        {
            Shader.Globals.Set(veilId, (1 - way) * (1 - way));    // quickly while there is nothing to see yet
            camera.Yaw += way * glide - turned;    // on top of what the player does
            turned = way * glide;
        });
        isOver = true;
    }

    static IEnumerator Make(IslandProxy proxy)
    {
        proxy.requested = true;
        proxy.UpdatePriority();
        proxy.RequestGeneration();
        while (proxy.isBusy) yield return null;
    }

    /// <summary>From 0 to 1, soft at both ends.</summary>
    static IEnumerator Move(float seconds, Action<float> show)
    {
        for (var t = 0f; t < 1; t += Time.RealDelta / seconds)
        {
            show(Maths.SmoothStep(0, 1, t));
            yield return null;
        }
        show(1);
    }
}
