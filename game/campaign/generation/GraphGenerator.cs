namespace Varnhold.Skerrywar.Chapter;

/// <summary>Finds out how much room a campaign's levels take on its map.</summary>
public sealed class GraphGenerator : CampaignComponent, ICampaignGenerator
{
    /// <summary>How high every map is, wherever its levels lie.</summary>
    const float rectHeight = 132;

    public IEnumerator<GenInfo> OnCampaignGeneration(Campaign campaign)
    {
        campaign.rect = RectOf(campaign.save.levelStates);
        yield return new("GraphGenerator");
    }

    /// <summary>As wide as the islands lie, around the middle of their heights.</summary>
    public static Rect RectOf(List<LevelState> levels)
    {
        var islands = levels.Select(static level => Rect.Between(level.pos, level.pos).Grown(level.innerRadius)).ToList();
        if (islands.Count == 0) islands.Add(default);
        float left = islands.Min(static rect => rect.Min.X), right = islands.Max(static rect => rect.Max.X);
        float low = islands.Min(static rect => rect.Min.Y), high = islands.Max(static rect => rect.Max.Y);
        return new(left, (low + high - rectHeight) / 2, right - left, rectHeight);
    }
}
