namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Chests that have washed ashore on the island where the player was last. They open for a film, so they are there while one can be seen.
/// </summary>
public sealed class FindBoxManager : Component
{
    const float size = 104;

    CampaignMapLevelNodes nodes = null!;

    /// <summary>Lies over the island, as large as that is on the screen.</summary>
    public SceneObject BoxNode { get; } = new("Shore", new RectTransform());

    /// <summary>The chest of gems.</summary>
    public SceneObject m_UIboxCollider1 { get; } = Chest(FindBoxType.DIAMOND, "chest-silver", side: 0);

    /// <summary>The chest of coins.</summary>
    public SceneObject m_UIboxCollider2 { get; } = Chest(FindBoxType.GOLD, "chest-gold", side: 1);

    /// <summary>Whether a developer has switched a chest: then it is there while there is no film, and else is not.</summary>
    bool isDiamondSwitched, isGoldSwitched;

    bool diamondAvailable => CanOpen(FindBoxType.DIAMOND, isDiamondSwitched);

    bool goldAvailable => CanOpen(FindBoxType.GOLD, isGoldSwitched);

    public static SceneObject Build(CampaignMapLevelNodes nodes)
    {
        var manager = new FindBoxManager { nodes = nodes };
        manager.BoxNode.Add(manager.m_UIboxCollider2);
        manager.BoxNode.Add(manager.m_UIboxCollider1);
        return new("Found chests", Place.Beyond()) { manager, manager.BoxNode };
    }

    /// <param name="side">0 for the island's left shore, 1 for the right one.</param>
    static SceneObject Chest(FindBoxType type, string picture, float side)
    {
        var shore = new Vector2(side, 0.85f);
        return Controls.Control(picture, new() { AnchorMin = shore, AnchorMax = shore, SizeDelta = new(size) }, new ControlLook(),
            () => FindBoxContainer.Open(type), Marks.Icon(Place.All(16), picture));
    }

    static bool CanOpen(FindBoxType box, bool isSwitched)
    {
        var film = FindBoxUI.FilmOf(box);
        return ADManager.Instance.IsAvailable(film) != isSwitched && ADTimerManager.GetRemainingSeconds(film) == 0;
    }

    protected override void OnUpdate()
    {
        if (!GameLauncher.isDebug || !CampaignMapUI.instance.isTop) return;
        isGoldSwitched ^= Controllers.Keyboard[Key.U].Pressed;
        isDiamondSwitched ^= Controllers.Keyboard[Key.I].Pressed;
    }

    /// <summary>After the islands have moved.</summary>
    protected override void OnLateUpdate()
    {
        // A voyage has coins of its own, and no use for these
        var island = nodes.last is { Object.Active: true } control && Profile.campaign is not { isVoyage: true }
            ? (RectTransform)control.Transform : null;
        BoxNode.Active = island is not null;
        if (island is null) return;
        var chests = (diamondAvailable, goldAvailable);
        if (chests != (m_UIboxCollider1.Active, m_UIboxCollider2.Active)) LoggerHelper.Info("UpdateFindBoxUI");
        (m_UIboxCollider1.Active, m_UIboxCollider2.Active) = chests;
        var shore = (RectTransform)BoxNode.Transform;
        (shore.LocalPosition, shore.SizeDelta) = (island.LocalPosition, island.SizeDelta);
    }
}
