namespace Varnhold.Skerrywar.Chapter;

/// <summary>
/// Leaves the islands of a voyage without names, so that they go by their numbers. Names for whoever wants to christen them stand here, in
/// another order on each voyage.
/// </summary>
public sealed class LevelNamer : CampaignComponent, ICampaignCreator
{
    [NotCloned] public List<string> islandNames { get; } = [];
    [NotCloned] public List<string> genericIslandNames { get; } = [];

    public IEnumerable<object?> OnCampaigCreation(Campaign campaign, CampaignGraph graph)
    {
        Fill(islandNames, IslandNameLists.islandNames);
        Fill(genericIslandNames, IslandNameLists.genericIslandNames);
        foreach (var level in campaign.save.levelStates)
        {
            level.nameTerm = "";
            yield return null;
        }
    }

    static void Fill(List<string> names, string[] terms)
    {
        names.Clear();
        names.AddRange(terms);
        names.Shuffle();
    }
}
