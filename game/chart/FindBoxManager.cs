namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Chests that have washed ashore on the island where the player was last. They open for a film, so they are there while one can be seen.
/// </summary>
public sealed class FindBoxManager : Component
{
    const float size = 104;

    readonly List<(FindBoxType type, SceneObject button)> boxes = [];
    CampaignMapLevelNodes nodes = null!;

    public static SceneObject Build(CampaignMapLevelNodes nodes)
    {
        var manager = new FindBoxManager { nodes = nodes };
        var shore = new SceneObject("Found chests", Place.Beyond()) { manager };
        foreach (var (type, picture) in ((FindBoxType, string)[])[(FindBoxType.GOLD, "chest-gold"), (FindBoxType.DIAMOND, "chest-silver")])
        {
            var button = Controls.Control(picture, new() { SizeDelta = new(size) }, new ControlLook(), () => FindBoxContainer.Open(type),
                Marks.Icon(Place.All(16), picture));
            button.Active = false;
            manager.boxes.Add((type, button));
            shore.Add(button);
        }
        return shore;
    }

    /// <summary>After the islands have moved.</summary>
    protected override void OnLateUpdate()
    {
        // A voyage has coins of its own, and no use for these
        var island = nodes.last is { Object.Active: true } control && Profile.campaign is not { isVoyage: true }
            ? (RectTransform)control.Transform : null;
        foreach (var (type, button) in boxes)
        {
            var film = FindBoxUI.FilmOf(type);
            button.Active = island is not null && ADManager.Instance.IsAvailable(film) && ADTimerManager.GetRemainingSeconds(film) == 0;
            if (!button.Active) continue;
            var side = new Vector2(type == FindBoxType.GOLD ? 0.5f : -0.5f, 0.35f);
            button.Transform.LocalPosition = island!.LocalPosition + (side * island.SizeDelta).WithZ();
        }
    }
}
