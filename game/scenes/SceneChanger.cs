using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>The ways into a campaign and out of it. The player waits meanwhile, unless he is still at the title.</summary>
static class SceneChanger
{
    /// <summary>Milliseconds a frame in which a campaign gets ready.</summary>
    const float budgetMs = 14;

    /// <summary>Seconds for which the player sees nothing but fog, before he is told what it is that takes so long.</summary>
    const float patience = 1;

    static int RandomSeed => Chance.Main.Int(int.MinValue, int.MaxValue);

    /// <summary>Opens a new campaign behind the title, with the island that the player sails to first.</summary>
    public static Routine NewCampaign() =>
        LoadingManager.Instance.RunSteps(LoadingReason.CHANGE_SCENE, [Open(Profile.StartNewCampaign(RandomSeed))]);

    /// <summary>Opens the chart around an island that somebody wants to try.</summary>
    public static Routine OpenPreview() =>
        LoadingManager.Instance.RunSteps(LoadingReason.CHANGE_SCENE, [Open(IslandGenerationSetting.Begin())]);

    /// <summary>Opens the voyage that was asked for at the start, as <see cref="NewCampaign"/> opens a chapter.</summary>
    public static IEnumerator OpenVoyage(VoyageOrder order)
    {
        var chosen = new Answer<CampaignSave>();
        yield return VoyageMap.Choose(order, chosen);
        yield return LoadingManager.Instance.RunSteps(LoadingReason.CHANGE_SCENE, [Open(chosen.value!)]);
    }

    /// <summary>Leaves a campaign that has ended, with all its islands, for the next one.</summary>
    public static void RestartAfterGameOver()
    {
        LoadingManager.Instance.RunSteps(LoadingReason.CHANGE_SCENE, [Discard()], static () => StartCampaignWithSeed(RandomSeed));
    }

    /// <summary>Leaves a voyage that has ended for the title, where the player's own campaign waits.</summary>
    public static void LeaveVoyage()
    {
        AllScenes.voyage = null;
        Profile.ForgetVoyage();
        LoadingManager.Instance.RunSteps(LoadingReason.CHANGE_SCENE, [Discard()], static () => Scenes.Load(StartScene.Name, alone: true));
    }

    /// <summary>Takes a lost voyage up again in its last safe harbour.</summary>
    public static void ReturnToHarbour()
    {
        if (Profile.FindCheckpoint() is not { } save)
        {
            LeaveVoyage();    // its file is gone
            return;
        }
        Profile.ResumeVoyage(save);
        LoadingManager.Instance.RunSteps(LoadingReason.CHANGE_SCENE, [Discard(), Open(save)], Stack.Instance.campaignState.Restart);
    }

    /// <summary>
    /// Leads from the last chapter onto the open sea: to the voyage that is under way there, or to an easy one. Its title leads back.
    /// </summary>
    public static void SetSail()
    {
        CampaignMapUI.instance.CloseMenu();
        LoadingManager.Instance.RunSteps(LoadingReason.CHANGE_SCENE, [FogVeil.Instance.Close(), Discard(), Embark()],
            Stack.Instance.campaignState.Restart, patience);

        static IEnumerator Embark()
        {
            yield return Open(VoyageMap.GoOn(Profile.FindVoyage(), new()));
        }
    }

    /// <summary>Lets go of a campaign with all its islands.</summary>
    public static IEnumerator Discard()
    {
        CampaignManager.Instance.ExitCampaign();
        yield return CampaignManager.Instance.islandGenerator.ClearAll();
    }

    public static void StartCampaignWithSeed(int seed) => LoadCampaign(Profile.StartNewCampaign(seed));

    /// <summary>Opens a campaign and leads the player to its current level.</summary>
    public static void LoadCampaign(CampaignSave save) =>
        LoadingManager.Instance.RunSteps(LoadingReason.CHANGE_SCENE, [Open(save)], Stack.Instance.campaignState.Restart);

    /// <summary>Puts the chart of another open chapter in place of the present one. The campaign goes on.</summary>
    public static void ChangeChapter(int chapter)
    {
        DataManager.Player!.currentChapterId = chapter;
        CampaignMapUI.instance.CloseMenu();
        LoadingManager.Instance.RunSteps(LoadingReason.CHANGE_SCENE, [FogVeil.Instance.Close(), Discard(), Turn()],
            Stack.Instance.campaignState.Restart, patience);

        static IEnumerator Turn()
        {
            var save = Profile.campaign!;
            save.levelStates.Clear();
            save.lastPlayedLevelIdx = 0;    // it was counted in the other chapter
            return Open(save);
        }
    }

    static IEnumerator Open(CampaignSave save)
    {
        LoadingManager.Describe("LOAD_SCREEN/NEW_CAMPAIGN");
        if (!save.isTrial) Profile.SaveUserSave();    // a new campaign has been counted
        yield return BattleScene.GetReady();
        while (DataManager.Player is null) yield return null;    // only the server knows how far he has come
        var campaign = save.isTrial ? IslandGenerationSetting.Open(save) : save.isVoyage ? VoyageMap.Open(save)
            : Chapters.Open(save, DataManager.Player.currentChapterId);
        yield return SequenceSlicer.Slice(budgetMs, CampaignManager.Instance.BuildCampaign(campaign));
        if (save.isVoyage) Profile.SaveVoyage(atCheckpoint: false);
        while (!campaign.GetBelow<LevelSpawner>()!.TakePictures()) yield return null;    // the fog opens on a chart that is whole
        ChartRoad.Goal(campaign).PrepareIsland();    // the player is likely to go there first

        // The heroes come last, since their pictures take a while to draw
        var figures = Workers.Run(static () => HeroFigures.Template);
        while (!figures.IsCompleted) yield return null;
        yield return SequenceSlicer.Slice(budgetMs, campaign.Get<HeroGenerator>()!.OnCampaignGeneration(campaign));

        // The device gets ready for the chart's materials as soon as they are made
        foreach (var graphic in campaign.AllBelow<Graphic>(inactive: true)) _ = graphic.Material;
    }
}
