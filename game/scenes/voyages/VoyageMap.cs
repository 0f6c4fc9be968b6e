using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>The ways into a voyage over generated islands.</summary>
static class VoyageMap
{
    /// <summary>A campaign for a voyage on its chart.</summary>
    public static Campaign Open(CampaignSave save)
    {
        var campaign = Build(save);
        campaign.Object.Add(Chart.Build(hasFront: true));
        return campaign;
    }

    /// <summary>A campaign for a voyage, whose levels may still have to be made.</summary>
    public static Campaign Build(CampaignSave save)
    {
        var campaign = new Campaign { meshPool = new(), save = save, difficultySettings = VoyageSettings.Of(save.prefs.difficulty) };
        _ = new SceneObject("Voyage")
        {
            campaign, campaign.meshPool, new CampaignCreation(),
            new GraphGenerator { mapHeight = 56, islandSizeField = VoyageSettings.islandSize }, new RaidGenerator(),
            new VoyageLevels(), new CampaignLoops(), new PaintAtlas(), new HeroGenerator(), VoyageRules.Build(save.prefs.difficulty),
            new SceneObject("Names") { new LevelNamer() },    // last, so that its draws change nothing else
        };
        return campaign;
    }

    /// <summary>Finds the voyage that the player wants, or begins it. He is asked before another one is given up.</summary>
    public static IEnumerator Choose(VoyageOrder order, Answer<CampaignSave> chosen)
    {
        while (AllScenes.hasPlayer && !TitleMenu.instance.isOpen) yield return null;    // questions come after the title
        while (DataManager.Player is null) yield return null;    // until then another game may still change the stored voyage
        var (stored, difficulty) = (Profile.FindVoyage(), order.difficulty);
        if (difficulty > Profile.user.maxDifficulty)
        {
            yield return Ask("VOYAGE/LOCKED/TITLE", "VOYAGE/LOCKED/TEXT", withCancel: false);
            difficulty = Profile.user.maxDifficulty;
        }
        if (stored is { canGoOn: true } && difficulty != CampaignDifficulty.None && AllScenes.hasPlayer)
        {
            var isGivenUp = Ask("VOYAGE/GIVE_UP/TITLE", "VOYAGE/GIVE_UP/TEXT", withCancel: true);
            yield return isGivenUp;
            if (!isGivenUp.value) difficulty = CampaignDifficulty.None;
        }
        chosen.Give(GoOn(stored, order with { difficulty = difficulty }));
    }

    /// <summary>Goes on with a stored voyage if no other is asked for, or begins one.</summary>
    public static CampaignSave GoOn(CampaignSave? stored, VoyageOrder order)
    {
        if (stored is not null && order.difficulty == CampaignDifficulty.None) Profile.ResumeVoyage(stored);
        else
        {
            var difficulty = order.difficulty == CampaignDifficulty.None ? CampaignDifficulty.Easy : order.difficulty;
            Profile.StartVoyage(difficulty, order.seed ?? VoyageSeeds.Next(difficulty));
        }
        return Profile.campaign!;
    }

    static Answer<bool> Ask(Words title, Words text, bool withCancel)
    {
        var (answer, isWanted) = (new Answer<bool>(), false);
        // It comes by itself, when the next press may be for the title
        ModalOverlay.Get().SetText(title, text, withCancel).FocusOnCancel().SetOnClose(() => answer.Give(isWanted))
            .AddOk(() => isWanted = true);
        return answer;
    }

    /// <summary>Tells how the voyage has gone, and then leads on.</summary>
    public static void ShowEnd()
    {
        var end = VoyageEndMenu.instance;
        (end.leave, end.goBack) = (SceneChanger.LeaveVoyage, SceneChanger.ReturnToHarbour);
        end.OpenMenu();
    }
}
