namespace Varnhold.Skerrywar.UI;

/// <summary>Keeps a control over each level of the chart, wherever the camera looks.</summary>
public sealed class CampaignMapLevelNodes : Component
{
    readonly List<LevelNodeUIProxy> proxies = [];
    CampaignMapUI mapUI = null!;
    readonly WeakRef<LevelSpawner> levels = new();

    /// <summary>The control over the island that the lamp lights, or else over the one where the player was last.</summary>
    public LevelNodeUIProxy? goal => levels.Target is { goal: { } next } ? FindProxy(next) : last;

    /// <summary>
    /// The control over the island where the player was last. After a start of the game that is the last one of the chart that he may
    /// enter, as far as anybody knows.
    /// </summary>
    public LevelNodeUIProxy? last => levels.Target?.campaign is { } campaign
        ? proxies.Find(proxy => proxy.levelNode.index == campaign.save.lastPlayedLevelIdx)
            ?? proxies.FindLast(static proxy => proxy.levelNode.isPlayable) ?? proxies.FirstOrDefault() : null;

    /// <param name="story">The number by which the server knows the island.</param>
    public LevelNodeUIProxy? Find(int story) => proxies.Find(proxy => proxy.levelNode.levelState.StoryID == story);

    public LevelNodeUIProxy? FindProxy(LevelNode level) => proxies.Find(proxy => proxy.levelNode == level);

    /// <summary>The control over the known island that is nearest to a place on the screen.</summary>
    public IUINavigable? Nearest(Vector3 place) => proxies.Where(static proxy => proxy.navigable.isNavigable)
        .MinBy(proxy => Vector2.Distance(proxy.Transform.Position.XY(), place.XY()))?.navigable;

    protected override void OnCreate()
    {
        mapUI = GetAbove<CampaignMapUI>()!;
        mapUI.focusChanged += Follow;
    }

    /// <summary>The chart glides to the level that has the focus, or to the way on.</summary>
    void Follow(IUINavigable? control)
    {
        if (control?.transform.Object.Get<LevelNodeUIProxy>() is { } proxy) mapUI.cameraController.SeekTo(proxy.levelNode, force: false);
        else if (control?.transform.Object == mapUI.nextChapter.Object) mapUI.cameraController.SeekToEnd();
        else mapUI.cameraController.CancelSeek();
    }

    public void OnNewCampaign(CampaignMapUI menu, Campaign campaign)
    {
        var spawner = campaign.GetBelow<LevelSpawner>(inactive: true)!;
        if (levels.Target == spawner) return;
        levels.Target = spawner;
        foreach (var proxy in proxies) proxy.Object.Destroy();
        proxies.Clear();
        foreach (var level in spawner.spawnedLevels)
        {
            var proxy = new LevelNodeUIProxy().Bind(menu, level);
            proxies.Add(proxy);
            Object.Add(proxy.Object);
            level.node.Visible.onEnter += menu.OnLevelRevealed;
        }
    }

    /// <summary>After all else has moved.</summary>
    protected override void OnLateUpdate()
    {
        var camera = mapUI.cameraController.cameraRef;
        foreach (var proxy in proxies) proxy.StandOver(camera);
    }
}
