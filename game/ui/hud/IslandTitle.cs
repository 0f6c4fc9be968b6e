using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>The name of the island in play, who comes to raid it, and in the end how it went.</summary>
public sealed class IslandTitle : Component, IslandGameplayManager.IAwake, IslandGameplayManager.ISetupIsland
{
    /// <summary>Height of the row that a tall screen has above the title.</summary>
    internal const float row = 124;

    // Set by the scene

    public Label islandNameText = null!, islandSubtitleText = null!;
    public SceneObject subtitleContainer = null!;

    /// <summary>The board on which name, raiders and ships stand. It is as wide as they are.</summary>
    public RectTransform sign = null!;

    /// <summary>The template of which the row of raiders is made.</summary>
    public AgentInfo m_AgentInfo = null!;

    /// <summary>Whether the title also says what kind of island it is.</summary>
    public bool showSubtitle = true;

    /// <summary>
    /// The pause button, which stands in the corner before the title, as the way back does in the line-up. Without them the title takes
    /// their place.
    /// </summary>
    public SceneObject pauseButton = null!;

    readonly List<AgentInfo> enemyIcons = [];

    public StoryLevelRecord? levelRecord { get; private set; }

    public void OnAwake(IslandGameplayManager manager)
    {
        m_AgentInfo.Object.Active = false;
        subtitleContainer.Get<IUIVisibility>()!.SetVisible(false, instant: true);
        manager.endOfLevel.LevelEnded += OnLevelEnded;
    }

    public void OnSetup(Island island)
    {
        var level = island.levelNode;
        islandNameText.words = level.levelState.title;
        levelRecord = FindRecord(level.levelState);
        foreach (var icon in enemyIcons) icon.Object.Destroy();
        enemyIcons.Clear();
        foreach (var enemy in RowOf(level.levelState)?.Enemies ?? []) AddEnemy(enemy!.list[0]);
        ShowSubtitle(showSubtitle ? KindOf(level) : default, instant: true);    // or how the last battle went would be read once more
    }

    /// <summary>The level's row in the table. An island that belongs to no chapter has none.</summary>
    static LevelInfoItem? RowOf(LevelState level) => level.StoryID == 0 ? null :
        LevelInfo.Instance._table.Find(row => row.ChapterBigIndex == level.chapter && row.ChapterSmallIndex == level.index);

    static StoryLevelRecord? FindRecord(LevelState level) =>
        RowOf(level) is { } row ? DataManager.Player?.FindLevelProgress(row.number) : null;

    void AddEnemy(int kind)
    {
        var icon = m_AgentInfo.Clone(m_AgentInfo.Object.Parent);
        enemyIcons.Add(icon);
        icon.Show(kind);
    }

    /// <summary>All chapters are one way: it begins on the very first island, and leads to the very last one.</summary>
    static Words KindOf(LevelNode level)
    {
        if (level.isHome) return "LOADOUT/START_LEVEL_SUBTITLE";
        if (EndOfLevel.IsLastOfAll(level)) return "LOADOUT/END_LEVEL_SUBTITLE";
        if (level.Hero is { } hero) return new Words("LOADOUT/HERO_ISLAND_SUBTITLE").With("NAME", (Words)hero.nameTerm);
        return level.isCheckpointAvailable ? new("CHECKPOINT/ISLAND_SUBTITLE") : default;
    }

    public void HideSubtitle() => ShowSubtitle(default);

    void ShowSubtitle(Words words, bool instant = false)
    {
        var isSaid = !string.IsNullOrEmpty(words.text);
        if (isSaid) islandSubtitleText.words = words;
        subtitleContainer.Get<IUIVisibility>()!.SetVisible(isSaid, instant);
    }

    /// <summary>How wide the sign may be: bread or coins stand beside it, but not on a tall screen.</summary>
    internal float room
    {
        get
        {
            const float edge = 48, purse = 440;    // until the edge, with the time until the next bread
            return ((RectTransform)Transform).Rect.Width - Math.Abs(sign.AnchoredPosition.X) - (TallPlace.isNeeded ? edge : purse);
        }
    }

    /// <summary>The title stands beside the button, or below it on a tall screen.</summary>
    protected override void OnLateUpdate()
    {
        const float withButton = 144;
        var place = (RectTransform)Transform;
        var hasButton = pauseButton.Active || LoadoutUI.hasInstance && LoadoutUI.instance.isOpen;
        var left = hasButton && !TallPlace.isNeeded ? withButton : 0;
        var top = TallPlace.isNeeded ? row : 0;
        if (place.OffsetMin.X != left || place.OffsetMax.Y != -top) (place.OffsetMin, place.OffsetMax) = (new(left, 0), new(0, -top));
        // Where a long name and many raiders leave too little room, it doesn't help that the ships move together.
        var scale = new Vector3(Math.Min(1, room / Math.Max(sign.Rect.Width, 1)));
        if (!sign.LocalScale.Near(scale)) sign.LocalScale = scale;
    }

    void OnLevelEnded(Island island, LevelResult result) => ShowSubtitle(result switch
    {
        LevelResult.Won => "UI/GAMEPLAY/VICTORY_TITLE",
        LevelResult.Wiped => "UI/GAMEPLAY/DEFEAT_TITLE",
        LevelResult.Fled => "UI/GAMEPLAY/FLED_TITLE",
        _ => throw new NotImplementedException($"unknown reason {result}"),
    });
}
