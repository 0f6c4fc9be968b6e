namespace Varnhold.Skerrywar.UI;

/// <summary>Puts the levels of a campaign onto its chart, and keeps them as the player's records tell.</summary>
public sealed class LevelSpawner : CampaignComponent, ICampaignGenerator
{
    readonly List<LevelVisuals> levels = [];
    readonly Dictionary<LevelNode, LevelVisuals> byNode = [];
    bool isWhole;

    public IReadOnlyList<LevelVisuals> spawnedLevels => levels;

    public Transform nextChapterMarker { get; } = ChartSigns.Group("Next chapter").Transform;

    /// <summary>The level that the lamp lights. There is none once a voyage has ended.</summary>
    public LevelNode? goal => campaign is { save.gameOver: false } open ? open.Next : null;

    public LevelVisuals Find(LevelNode level) => byNode[level];

    public IEnumerator<GenInfo> OnCampaignGeneration(Campaign campaign)
    {
        var chart = Get<Chart>()!;
        foreach (var level in campaign.levels)
        {
            var island = byNode[level] = new LevelVisuals().Draw(level, chart.pictures);
            levels.Add(island);
            chart.lightLayer.Add(island.light);
            chart.mapImageLayer.Add(island.Object);
            chart.nameLayer.Add(island.name);
            yield return new("LevelSpawner");
        }
        chart.decorRoot.Add(nextChapterMarker.Object);
        if (LevelBook.Decor(campaign.chapter) is { } decor) nextChapterMarker.LocalPosition = decor.nextChapterPosition * Chart.scale;
        Refresh(instant: true);
        isWhole = true;
    }

    /// <summary>Whether all islands that the player knows have their pictures. Lets workers draw those that are missing.</summary>
    public bool TakePictures()
    {
        var isComplete = true;
        foreach (var level in levels) isComplete &= level.TakePicture() || !level.isVisible;
        return isComplete;
    }

    protected override void OnUpdate()
    {
        if (!isWhole || !levels[0].IsRunning) return;
        var next = goal is null ? null : Find(goal);
        foreach (var level in levels) level.KeepClearOf(next?.pin, next?.row);
        if (!TakePictures() || goal is null) return;
        // Workers draw ahead what a victory would change
        Find(goal).PictureAs(isNext: false);
        foreach (var level in goal.ForwardNeighbours) Find(level).PictureAs(isNext: true);
    }

    /// <summary>Islands that the raiders have taken, and that still look as before: the player has yet to see them fall.</summary>
    readonly HashSet<LevelNode> falling = [];

    /// <summary>Keeps the islands standing that were lost since the chart was last seen.</summary>
    /// <returns>Those islands, the first to fall first.</returns>
    public List<LevelNode> HoldBackLosses()
    {
        falling.Clear();
        foreach (var level in levels)
            if (level.node.IsBehindFrontier && level.look.fate != IslandFate.Lost) falling.Add(level.node);
        return [.. falling.OrderBy(static level => level.mapPosition.X)];
    }

    /// <summary>Lets an island that was held back fall.</summary>
    public void Lose(LevelNode level)
    {
        if (falling.Remove(level)) Refresh(Find(level), instant: false);
    }

    /// <summary>Shows what has become of each level.</summary>
    /// <param name="instant">Whether all is as it was when the player last looked, so that nothing moves.</param>
    public void Refresh(bool instant)
    {
        campaign!.FollowPlayer();
        foreach (var level in levels) Refresh(level, instant);
    }

    public void Refresh(LevelVisuals level, bool instant)
    {
        level.isVisible = level.node.isWithinView;
        if (!instant && !falling.Contains(level.node)) level.node.Refresh();
        level.Show(LookOf(level.node), instant);
    }

    LevelLook LookOf(LevelNode level)
    {
        var stars = DataManager.Player?.FindLevelProgress(level.levelState.StoryID)?.Stars ?? [];
        return new(FateOf(level), stars.Index().Sum(static star => star.Item == 1 ? 1 << star.Index : 0), Ruins.Of(level));
    }

    IslandFate FateOf(LevelNode level) =>
        level.IsBehindFrontier && !falling.Contains(level) ? IslandFate.Lost
        : level.isWon ? IslandFate.Won
        : level == goal ? IslandFate.Next
        : level.isPlayable || falling.Contains(level) && level.levelState.unlocked ? IslandFate.Open : IslandFate.Locked;
}
