using Varnhold.Skerrywar.Chapter;

namespace Varnhold.Skerrywar;

/// <summary>The map of a voyage over generated islands.</summary>
static class VoyageMap
{
    /// <summary>A campaign for a voyage, whose levels may still have to be made.</summary>
    public static Campaign Open(CampaignSave save)
    {
        var campaign = new Campaign { meshPool = new(), save = save, difficultySettings = VoyageSettings.Of(save.prefs.difficulty) };
        _ = new SceneObject("Voyage")
        {
            campaign, campaign.meshPool, new GraphGenerator { islandSizeField = VoyageSettings.Sizes }, new RaidGenerator(),
            new VoyageLevels(), new PaintAtlas(), new HeroGenerator(), VoyageRules.Build(),
        };
        return campaign;
    }
}
