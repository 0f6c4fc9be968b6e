namespace Varnhold.Skerrywar;

/// <summary>The ways into a campaign and out of it. The player waits meanwhile, unless he is still at the title.</summary>
static class SceneChanger
{
    /// <summary>Milliseconds a frame in which a campaign gets ready.</summary>
    const float budgetMs = 14;

    /// <summary>Opens a new campaign, and makes the island that the player sails to first.</summary>
    public static Routine NewCampaign() => LoadingManager.Instance.RunSteps(LoadingReason.CHANGE_SCENE, [BeginCampaign()]);

    /// <summary>Closes a campaign that has ended, with all its islands, and goes back to the chart, where the next one begins.</summary>
    public static void RestartAfterGameOver()
    {
        LoadingManager.Instance.RunSteps(LoadingReason.CHANGE_SCENE, [Discard()], Stack.Instance.campaignState.Activate);

        static IEnumerator Discard()
        {
            CampaignManager.Instance.ExitCampaign();
            yield return CampaignManager.Instance.islandGenerator.ClearAll();
        }
    }

    /// <summary>All that a new campaign takes, for a way on which the player waits already.</summary>
    public static IEnumerator BeginCampaign()
    {
        LoadingManager.Describe("LOAD_SCREEN/NEW_CAMPAIGN");
        yield return BattleScene.GetReady();
        var campaign = FirstChapter.Open();
        yield return SequenceSlicer.Slice(budgetMs, CampaignManager.Instance.BuildCampaign(campaign));
        yield return campaign.levels[Voyage.NextLevel()].MakeIsland();

        // The heroes come last, since their pictures take a while to draw, and the server has to tell who they are.
        var figures = Workers.Run(static () => HeroFigures.Template);
        while (!figures.IsCompleted || DataManager.Player is null) yield return null;
        yield return SequenceSlicer.Slice(budgetMs, campaign.Get<HeroGenerator>()!.OnCampaignGeneration(campaign));
    }
}
