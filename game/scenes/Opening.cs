namespace Varnhold.Skerrywar;

/// <summary>Leads from the title's sea to the first island: fog closes over the one and lets the other appear.</summary>
sealed class Opening : Component
{
    /// <summary>The sea is worth a look, however soon the island is ready.</summary>
    const float calmSeconds = 3;

    const float closingSeconds = 1.6f, openingSeconds = 5;

    /// <summary>Degrees that the camera turns meanwhile.</summary>
    const float glide = 25;

    static readonly int veilId = Shader.Id("_FogVeil");

    public SceneObject title = null!;

    /// <summary>The island can be seen whole.</summary>
    public bool isOver { get; private set; }

    /// <summary>Its place among the campaign's levels.</summary>
    public int level;

    protected override void OnStart() => StartRoutine(Run());

    IEnumerator Run()
    {
        var library = Task.Run(ModuleLibrary.Build);
        while (!library.IsCompleted) yield return null;
        Object.Scene!.Add(library.Result.Object);
        PrefabManager.Instance.island = IslandTemplate.Build();
        yield return null;
        Scenes.Load(BattleScene.Name);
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
        var setting = node.levelState.levelTopology!.levelSetting.sceneSetting!;
        campaign.save.year2 = setting.year;
        yield return Move(closingSeconds, way => Shader.Globals.Set(veilId, way));
        yield return node.island!.EnterOverFrames();
        title.Destroy();
        yield return IslandGameplayManager.Instance.EnterIsland(node.island);
        IslandGameplayManager.Instance.islandStateTree.startGameState.Activate();

        var camera = LevelCamera.Instance;
        camera.Yaw = setting.mood.FirstYaw - glide;
        var turned = 0f;
        yield return Move(openingSeconds, way =>
        {
            Shader.Globals.Set(veilId, 1 - way);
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
