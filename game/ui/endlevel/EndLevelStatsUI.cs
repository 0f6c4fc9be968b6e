namespace Varnhold.Skerrywar.UI;

/// <summary>The banners of all who stood for a lost island.</summary>
public sealed class EndLevelStatsUI : Component, IslandUIManager.IAwake, IslandGameplayManager.IWipeIsland
{
    const int usual = 6;

    public EndLevelHeroPerformanceUI heroPerformanceTemplate = null!;

    readonly ElementPool<EndLevelHeroPerformanceUI> rowPool = new();
    readonly List<EndLevelHeroPerformanceUI> rows = [];

    public bool HasRows => rows.Count > 0;

    public static SceneObject Build(RectTransform place)
    {
        var row = EndLevelHeroPerformanceUI.Build();
        return new("Banners", place)
        {
            new EndLevelStatsUI { heroPerformanceTemplate = row.Get<EndLevelHeroPerformanceUI>()! },
            new GridLayout
            {
                CellSize = new(EndLevelHeroPerformanceUI.width, EndLevelHeroPerformanceUI.height), Spacing = new(8, 16), Columns = 2,
                Alignment = new(0, 0.5f),
            },
            row,
        };
    }

    public void OnAwake(IslandUIManager manager)
    {
        rowPool.Init(heroPerformanceTemplate);
        rowPool.Reserve(usual);
    }

    public void OnWipe(Island island)
    {
        rowPool.ReturnAll();
        rows.Clear();
    }

    public void Show(Island island, bool hasFled)
    {
        OnWipe(island);
        foreach (var squad in island.playerFaction.squads.OfType<EnglishSquad>())
        {
            if (squad.hero is not { } hero) continue;
            var row = rowPool.Get();
            row.Setup(hero, died: !squad.IsHeroAlive, hasFled || squad.HasLeft);
            rows.Add(row);
        }
    }
}
