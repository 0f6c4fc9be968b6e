namespace Varnhold.Skerrywar.UI;

/// <summary>The banners of all who stood for a lost island.</summary>
public sealed class EndLevelStatsUI : Component, IslandUIManager.IAwake, IslandGameplayManager.IWipeIsland
{
    const int usual = 6, columns = 2;

    static readonly Vector2 cell = new(EndLevelHeroPerformanceUI.width, EndLevelHeroPerformanceUI.height), gap = new(8, 16);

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
            Grid(cell), row,
        };
    }

    /// <summary>A layout that puts faces where the banners have theirs.</summary>
    public static GridLayout OverFaces => Grid(new(EndLevelHeroPerformanceUI.face));

    static GridLayout Grid(Vector2 size) =>
        new() { CellSize = size, Spacing = cell + gap - size, Columns = columns, Alignment = new(0, 0.5f) };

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

    /// <summary>Shows all heroes. Of those who fell one learns only when they are marked, one after the other.</summary>
    public void Show(Island island, bool hasFled)
    {
        OnWipe(island);
        foreach (var squad in island.playerFaction.squads.OfType<EnglishSquad>())
        {
            if (squad.hero is not { } hero) continue;
            var row = rowPool.Get();
            row.Setup(hero, died: !squad.IsHeroAlive, hasFled || squad.HasLeft);
            if (!squad.IsHeroAlive) row.ShowFate(false);
            rows.Add(row);
        }
    }

    /// <summary>Says on his banner that a hero fell.</summary>
    public void MarkFallen(HeroDefinition hero) => rows.Find(row => row.hero == hero)?.ShowFate(true);
}
