namespace Varnhold.Skerrywar;

/// <summary>Leads from the title's sea to the first island: fog closes over the one and lets the other appear.</summary>
sealed class Opening : Component
{
    const float closingSeconds = 1.6f, openingSeconds = 5;

    /// <summary>From where the fog begins to where it is all, when nothing is left to see.</summary>
    static readonly Vector2 closed = new(-14, -4);

    static readonly int reachId = Shader.Id("_FogReach");

    public SceneObject title = null!;
    public Vector3 titlePlace;
    public int level;

    protected override void OnStart() => StartRoutine(Run());

    IEnumerator Run()
    {
        Shader.Globals.Set(reachId, new Vector4(TitleScene.fogReach, titlePlace.X, titlePlace.Z));
        yield return null;    // the sea is seen before anything that takes time
        ModuleLibrary.AddTo(Object.Scene!);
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
        yield return MoveFog(TitleScene.fogReach, closed, titlePlace, closingSeconds);
        yield return StartRoutine(node.island!.EnterOverFrames());
        title.Destroy();
        yield return IslandGameplayManager.Instance.EnterIsland(node.island);
        var shore = node.levelState.width / 2f;
        yield return MoveFog(closed, new(shore + 0.9f, shore + 5.5f), default, openingSeconds);
    }

    static IEnumerator Make(IslandProxy proxy)
    {
        proxy.requested = true;
        proxy.UpdatePriority();
        proxy.RequestGeneration();
        while (proxy.isBusy) yield return null;
    }

    static IEnumerator MoveFog(Vector2 from, Vector2 to, Vector3 middle, float seconds)
    {
        for (var t = 0f; t < 1; t += Time.RealDelta / seconds)
        {
            Shader.Globals.Set(reachId, new Vector4(Maths.Lerp(from, to, Maths.SmoothStep(0, 1, t)), middle.X, middle.Z));
            yield return null;
        }
        Shader.Globals.Set(reachId, new Vector4(to, middle.X, middle.Z));
    }
}
