namespace Varnhold.Skerrywar;

/// <summary>Leads from the title's sea to the first island: fog closes over the one and lets the other appear.</summary>
sealed class Opening : Component
{
    const float closingSeconds = 1.6f, openingSeconds = 4;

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

        yield return MoveVeil(0, 1, closingSeconds);
        yield return node.island!.EnterOverFrames();
        title.Destroy();
        yield return IslandGameplayManager.Instance.EnterIsland(node.island);
        IslandGameplayManager.Instance.islandStateTree.startGameState.Activate();
        yield return MoveVeil(1, 0, openingSeconds);
        isOver = true;
    }

    static IEnumerator Make(IslandProxy proxy)
    {
        proxy.requested = true;
        proxy.UpdatePriority();
        proxy.RequestGeneration();
        while (proxy.isBusy) yield return null;
    }

    static IEnumerator MoveVeil(float from, float to, float seconds)
    {
        for (var t = 0f; t < 1; t += Time.RealDelta / seconds)
        {
            Shader.Globals.Set(veilId, Maths.Lerp(from, to, Maths.SmoothStep(0, 1, t)));
            yield return null;
        }
        Shader.Globals.Set(veilId, to);
    }
}
