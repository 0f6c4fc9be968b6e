namespace Varnhold.Skerrywar.UI;

/// <summary>Puts the levels of a campaign onto its chart, and keeps them as the player's records tell.</summary>
public sealed class LevelSpawner : CampaignComponent, ICampaignGenerator
{
    static readonly Queue<LevelNode> unlockQueue = [];

    readonly List<LevelVisuals> levels = [];
    readonly Dictionary<LevelNode, LevelVisuals> byNode = [];

    public IReadOnlyList<LevelVisuals> spawnedLevels => levels;

    public Transform nextChapterMarker { get; } = ChartSigns.Group("Next chapter").Transform;

    /// <summary>The island that the lamp lights: of those where the player can sail and has not won yet, the nearest to the end.</summary>
    public LevelNode? goal { get; private set; }

    public LevelVisuals Find(LevelNode level) => byNode[level];

    public IEnumerator<GenInfo> OnCampaignGeneration(Campaign campaign)
    {
        var chart = Get<Chart>()!;
        foreach (var level in campaign.levels)
        {
            var island = byNode[level] = new(level, chart.pictures);
            levels.Add(island);
            chart.lightLayer.Add(island.light);
            chart.mapImageLayer.Add(island.Object);
            chart.nameLayer.Add(island.name);
            yield return new("LevelSpawner");
        }
        chart.decorRoot.Add(nextChapterMarker.Object);
        if (LevelBook.Decor(campaign.chapter) is { } decor) nextChapterMarker.LocalPosition = decor.nextChapterPosition * Chart.scale;
        Refresh(instant: true);
    }

    /// <summary>Shows what has become of each level.</summary>
    /// <param name="instant">Whether all is as it was when the player last looked, so that nothing moves.</param>
    public void Refresh(bool instant)
    {
        Judge();
        foreach (var level in levels) Refresh(level, instant);
    }

    /// <summary>Finds out where the player can sail now, and what he should see of the chart.</summary>
    public void Judge()
    {
        FindGoal();
        foreach (var level in levels) SeedUnlocked(level.node);
        PropagateUnlockDistances();
    }

    public void Refresh(LevelVisuals level, bool instant)
    {
        level.isVisible = level.node.isWithinView;
        level.Show(LookOf(level.node), instant);
    }

    void FindGoal() => goal = levels.Select(static level => level.node)
        .Where(static level => level is { isOpenToPlayer: true, hasBeenWon: false, IsBehindFrontier: false })
        .MinBy(static level => level.levelState.stepsFromEnd);

    LevelLook LookOf(LevelNode level)
    {
        var stars = DataManager.Player?.FindLevelProgress(level.levelState.StoryID)?.Stars.Count(static star => star == 1) ?? 0;
        return new(FateOf(level), stars);
    }

    IslandFate FateOf(LevelNode level) =>
        level.IsBehindFrontier ? IslandFate.Lost
        : level.hasBeenWon ? IslandFate.Won
        : level == goal ? IslandFate.Next
        : level.isOpenToPlayer ? IslandFate.Open : IslandFate.Locked;

    // How many ways each level lies from the nearest one where the player can sail

    static void SeedUnlocked(LevelNode level)
    {
        level.stepsFromUnlock = level.isOpenToPlayer ? 0 : int.MaxValue;
        if (level.isOpenToPlayer) unlockQueue.Enqueue(level);
    }

    static void PropagateUnlockDistances()
    {
        while (unlockQueue.TryDequeue(out var level))
            foreach (var next in level.Neighbours)
                if (level.stepsFromUnlock + 1 < next.stepsFromUnlock)
                {
                    next.stepsFromUnlock = level.stepsFromUnlock + 1;
                    unlockQueue.Enqueue(next);
                }
    }
}
