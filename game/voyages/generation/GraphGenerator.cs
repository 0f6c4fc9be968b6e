namespace Varnhold.Skerrywar.Chapter;

/// <summary>Makes the map of a generated campaign, and finds out how much room the levels of any campaign take on theirs.</summary>
public sealed class GraphGenerator : CampaignComponent, ICampaignCreator, ICampaignGenerator
{
    /// <summary>How high every map is, wherever its levels lie.</summary>
    const float rectHeight = 132;

    /// <summary>How many maps are laid out, one after another, until one of them has a way to the end.</summary>
    const int mostLayouts = 20;

    /// <summary>Height of the band in which islands lie.</summary>
    public float mapHeight = 70;

    /// <summary>How many levels have more coins than others.</summary>
    public int eldoradoCount = 3;

    [NotCloned] public IslandSizeField islandSizeField = new();

    public IEnumerable<object?> OnCampaigCreation(Campaign campaign, CampaignGraph graph) =>
        campaign.save.prefs.difficulty >= CampaignDifficulty.NormalMode ? [] : Generate(graph, campaign.save, campaign.difficultySettings);

    /// <summary>Makes a map, and the levels of a campaign from it.</summary>
    public IEnumerable<object?> Generate(CampaignGraph graph, CampaignSave save, CampaignDifficultySettings settings)
    {
        for (var round = 0; ; round++)
        {
            if (round == mostLayouts) throw new InvalidOperationException($"None of {mostLayouts} maps has a way to its end");
            graph.Clear();
            foreach (var step in new GraphLayout(graph, islandSizeField, mapHeight, settings.levelCount).Run()) yield return step;
            var selection = new LevelSelection(graph, settings.levelCount);
            foreach (var step in selection.Run()) yield return step;
            if (selection.hasRoute) break;
        }
        var items = HeroUpgrades.All.Where(static upgrade => upgrade.typeEnum is HeroUpgradeTypeEnum.Item or HeroUpgradeTypeEnum.Consumable)
            .Except(save.heroes.SelectMany(static hero => hero.allUpgrades).Select(static upgrade => upgrade.definition)).ToList();
        foreach (var step in new ContentPlacement(graph, settings, eldoradoCount, items.Count).Run()) yield return step;
        foreach (var step in new LevelRecords(graph, settings, eldoradoCount, items).Run(save)) yield return step;
    }

    public IEnumerator<GenInfo> OnCampaignGeneration(Campaign campaign)
    {
        campaign.rect = RectOf(campaign.save.levelStates);
        foreach (var level in campaign.save.levelStates)
            if (level.metaReward && IsKnown(campaign.save, level)) level.metaReward = false;
        yield return new("GraphGenerator");
    }

    /// <summary>Whether what a level would add to the player's collection is there already, from this voyage or another one.</summary>
    static bool IsKnown(CampaignSave save, LevelState level)
    {
        var reward = level.heroId != 0 ? save.FindHero(level.heroId)?.traitUpgrade : level.item;
        return reward is null || Profile.user.inventory.IsStarting(reward.definition);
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
