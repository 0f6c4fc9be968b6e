using Varnhold.Skerrywar.UI.GridScrolling;

namespace Varnhold.Skerrywar.UI;

/// <summary>The chapters, side by side. The player can sail to any of them that is open.</summary>
public sealed class ChapterContainerUIMenu : PlayerScreen
{
    const float step = 550, dot = 22;

    readonly ScrollGrid m_ItemGrid = new();
    readonly List<ChapterScrollItem> chapterItems = [];
    readonly List<RoundedBox> markers = [];
    readonly Label m_StarText = Lettering.Name(default, Lettering.figure, alignment: TextAlignment.MiddleLeft);
    SceneObject m_layOut = null!;

    public ChapterScrollItem? selected { get; private set; }

    /// <summary>Heard when the player wants to sail to another chapter.</summary>
    public event Action<int>? chosen;

    public static SceneObject Build()
    {
        var menu = new ChapterContainerUIMenu { tallBody = new(1288, 848) };
        var grid = menu.m_ItemGrid;
        var middle = new RectTransform { SizeDelta = new(step, ChapterScrollItem.height) };
        var field = new ScrollGridField { left = true, right = true };
        grid.gridSetup = new() { center = middle, fields = [field] };
        grid.itemContainer = new("Items", Place.All());
        grid.trashcan = new("Bin", new RectTransform());
        grid.onTargetChanged += offset => menu.Select(grid.ItemAtFocus(offset)?.Get<ChapterScrollItem>());
        grid.onScrolled += _ => menu.chapterItems.ForEach(static item => item.isSelected = false);    // it is large again once it rests
        menu.m_StarText.BestFit = false;
        menu.m_layOut = new("Places", Place.AcrossTop(0, 730, 40)) { new RowLayout { Spacing = 20, Alignment = new(0.5f) } };
        menu.focusChanged += control => menu.Show((control as Component)?.GetAbove<ChapterScrollItem>());
        return Screens.Full("Chapters", menu, "CHAPTER/LIST",
            new("Grid", Place.InMiddle(2064, ChapterScrollItem.height, up: 74))
            {
                grid, new SceneObject("Cell", middle) { field }, grid.itemContainer, grid.trashcan,
                Shoulder(UIAction.TabLeft, grid.TabLeft), Shoulder(UIAction.TabRight, grid.TabRight),
            },
            menu.m_layOut,
            new("Stars", Place.AcrossTop(0, 780, 60))
            {
                new RowLayout { Spacing = 10, Alignment = new(0.5f) },
                Marks.Icon(new() { SizeDelta = new(48) }, "star"), new SceneObject("Count", new RectTransform()) { menu.m_StarText },
            });
    }

    /// <summary>Lets a shoulder button of the gamepad turn the list.</summary>
    static SceneObject Shoulder(UIAction button, Action turn)
    {
        var listener = new UIActionListener { action = button };
        listener.fired += turn;
        return new($"{button}", new RectTransform()) { listener };
    }

    public override void OpenMenu()
    {
        base.OpenMenu();
        selected = null;    // the grid begins anew each time
        Show(chapterItems.Find(static item => item.chapter.chapterId == DataManager.Player?.currentChapterId));
    }

    protected override void Show(PlayerData player)
    {
        var chapters = player.GetChapters();
        while (chapterItems.Count < chapters.Count) Add();
        foreach (var (item, chapter) in chapterItems.Zip(chapters)) item.Show(chapter);
        var (earned, most) = (chapters.Sum(static chapter => chapter.earnedStars), chapters.Sum(static chapter => chapter.maximumStars));
        m_StarText.words = Words.Plain($"{earned}/{most}");
    }

    void Add()
    {
        var item = ChapterScrollItem.Build(Show, Enter);
        var marker = new RoundedBox { Radius = RoundedBox.Round, CatchesPointer = false };
        chapterItems.Add(item);
        markers.Add(marker);
        m_layOut.Add(new SceneObject("Place", new RectTransform { SizeDelta = new(dot) }) { marker });
        m_ItemGrid.AddItem(item.Get<ScrollGridItem>()!);
    }

    /// <summary>Brings a chapter into the middle.</summary>
    void Show(ChapterScrollItem? item)
    {
        if (item is not null && item != selected) m_ItemGrid.FocusItem(item.Get<ScrollGridItem>()!);
    }

    void Select(ChapterScrollItem? item)
    {
        selected = item;
        foreach (var (one, marker) in chapterItems.Zip(markers))
        {
            one.isSelected = one == item;
            marker.Colour = one == item ? Palette.ink : Palette.ink.WithAlpha(0.25f);
        }
        if (focus is not null) SetFocus(GetDefaultFocus());
    }

    /// <summary>Keys and gamepads press the chapter in the middle.</summary>
    protected override IUINavigable? GetDefaultFocus() => selected?.GetBelow<IUINavigable>() ?? base.GetDefaultFocus();

    void Enter(ChapterScrollItem item)
    {
        CloseMenu();
        if (item.chapter.chapterId != DataManager.Player?.currentChapterId) chosen?.Invoke(item.chapter.chapterId);
    }
}
