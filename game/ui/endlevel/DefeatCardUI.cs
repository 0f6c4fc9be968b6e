namespace Varnhold.Skerrywar.UI;

/// <summary>Shows on the card of a lost battle why it is lost, what would have earned stars, and what was lost instead.</summary>
public sealed class DefeatCardUI : Component, IslandGameplayManager.IAwake, IslandGameplayManager.IWipeIsland
{
    public StarInfoPoolItem starInfoPoolItem = null!;

    /// <summary>The reason, below the title.</summary>
    public Label reason = null!;

    /// <summary>The stars over the card. A voyage has none that could be missed.</summary>
    public List<SceneObject> stars = [];

    readonly List<StarInfoPoolItem> starItems = [];

    public ElementPool<StarInfoPoolItem> starPool { get; } = new();

    public void OnAwake(IslandGameplayManager manager) => starPool.Init(starInfoPoolItem);

    protected override void OnEnable()
    {
        foreach (var star in stars) star.Active = !VictoryCardUI.IsVoyage;
    }

    public void OnWipe(Island island)
    {
        Object.Active = false;
        starItems.Clear();
        starPool.ReturnAll();
    }

    public IEnumerator ShowConditions(LevelNode level)
    {
        Object.Active = true;
        reason.words = ReasonOf(level.island!);
        foreach (var condition in VictoryCardUI.ConditionsOf(level))
        {
            var line = starPool.Get();
            line.Setup(condition);
            starItems.Add(line);
            line.Object.Active = true;
            if (VictoryCardUI.ExplainLoss(line, level.island!, isLost: true)) line.Stamp(passed: false);
        }
        yield return null;
    }

    /// <summary>Whoever has left by ship knows why.</summary>
    static Words ReasonOf(Island island) => IslandGameplayManager.Instance.endOfLevel.Result == LevelResult.Fled ? ""
        : island.playerFaction.squads.Exists(static squad => squad.hasActiveAgents) ? "RESULT/LAST_HOUSE" : "RESULT/NOBODY_LEFT";
}
