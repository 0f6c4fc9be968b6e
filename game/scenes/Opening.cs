using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>Leads from the bare sky to the title's sea, and makes everything ready while the player looks at it.</summary>
sealed class Opening : Component
{
    /// <summary>Least seconds that the title's sea is shown, however soon the island is ready.</summary>
    const float calmSeconds = 1.5f;

    const float clearingSeconds = 1.2f;

    /// <summary>Place of the title's skerry, far from where the islands stand.</summary>
    static readonly Vector3 titlePlace = new(300, 0, 0);

    public SceneObject sky = null!;

    /// <summary>The hour and weather of the next level, which the title shows too.</summary>
    public SceneSetting setting = null!;

    protected override void OnStart() => StartRoutine(Run());

    IEnumerator Run()
    {
        yield return null;
        if (!Stack.HasInstance)
        {
            InputMaps.Define();
            Profile.GameInit();
            Scenes.Keep(Root.Build());
        }
        var fog = FogVeil.Instance;
        FogVeil.amount = 1;
        var title = Object.Scene!.Add(TitleScene.Build(setting, titlePlace));
        sky.Destroy();
        var clearing = StartRoutine(fog.Open(clearingSeconds));
        var preparing = StartRoutine(GetReady());
        yield return clearing;
        var menu = TitleMenu.instance;
        menu.OpenMenu();
        while (!menu.hasStarted)
        {
            if (!AllScenes.hasPlayer && preparing.Done && Time.RealNow >= calmSeconds) menu.Sail();
            yield return null;
        }
        while (menu.Object.Active) yield return null;
        yield return GameLauncher.Instance.WaitForPlayer();
        if (!preparing.Done)
        {
            var wait = LoadingManager.Instance.PushRequest(LoadingReason.CHANGE_SCENE);
            yield return preparing;
            LoadingManager.Instance.RemoveRequest(wait);
        }
        yield return fog.Close();
        title.Destroy();
        Stack.Instance.campaignState.Activate();
    }

    /// <summary>Makes all that islands and battles need. When the player comes back to the title it is there already.</summary>
    IEnumerator GetReady()
    {
        if (CampaignManager.Instance.GetCampaign() is not null) yield break;
        var library = Workers.Run(ModuleLibrary.Build);
        var battle = Scenes.Load(BattleScene.Name, aside: true);
        battle.ActivationAllowed = false;    // the battle's scene needs parts of the campaign first
        var fleet = Workers.Run(static () => Longships.all[0].Object.Clone());    // the first copy takes longest, so it is made here
        var heroes = Workers.Run(static () => HeroFigures.Template);
        _ = Workers.Run(Physics.Rehearse);
        while (!library.IsCompleted || !fleet.IsCompleted) yield return null;
        Scenes.Keep(library.Result.Object);
        PrefabManager.Instance.island = IslandTemplate.Build();
        yield return null;
        battle.ActivationAllowed = true;
        var campaign = FirstChapter.Open();
        for (var steps = CampaignManager.Instance.BuildCampaign(campaign); steps.MoveNext();) yield return null;
        var next = campaign.levels[Voyage.NextLevel()];
        yield return next.MakeIsland();

        // The heroes come last, since their pictures take a while to draw, and the server has to tell who they are.
        while (!heroes.IsCompleted || DataManager.Player is null) yield return null;
        for (var steps = campaign.Get<HeroGenerator>()!.OnCampaignGeneration(campaign); steps.MoveNext();) yield return null;
    }
}
