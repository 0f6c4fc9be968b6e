namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The chart: a control on each level, the chapter's name and stars, and the ways to other menus. It is open for as long as the game is on
/// the map.
/// </summary>
public sealed class CampaignMapUI : UIScreen
{
    const float edge = 48, top = 40, cell = 88, gap = 24, star = 44, plaqueInset = 40, plaqueGap = 16;

    static readonly AudioEventReference moveCloudSound = "UI/Map/MoveCloud";

    static readonly InputActionReference nextChapterAction = "NextChapter";

    Label chapterName = null!, stars = null!;
    UIClickable settings = null!;
    SceneObject plaque = null!;

    public CampaignCameraController cameraController = null!;

    public CampaignMapLevelNodes nodes { get; private set; } = null!;

    /// <summary>The sign at the chart's end.</summary>
    public CampaignMapNextChapter nextChapter { get; private set; } = null!;

    public CampaignMapButtons buttons { get; private set; } = null!;

    /// <summary>What only voyages have: their heroes, what was found for them, and the seed of the map.</summary>
    SceneObject voyage = null!;

    /// <summary>What only chapters have: the ways to all that is done between the battles.</summary>
    SceneObject ways = null!;

    int seen;
    bool isTall;

    /// <summary>Where the chart is dragged.</summary>
    public CursorManager cursors { get; private set; } = null!;

    /// <summary>The band of the screen that the islands fill.</summary>
    public RectTransform viewport { get; private set; } = null!;

    /// <summary>Heard when the player wants to land on an island where he may.</summary>
    public event Action<LevelNode>? levelChosen;

    public static SceneObject Build()
    {
        var pointer = new PointerRationalizer();
        var menu = new CampaignMapUI
        {
            _wantsBackButton = false, TopResource = true, purseEdge = edge + cell + gap,
            cursors = new() { pointerRationalizer = pointer }, viewport = Place.Between(0, 0),
            nodes = new(), buttons = new(),
        };
        menu.nextChapter = CampaignMapNextChapter.Build(menu);
        var settings = Controls.Disc("Settings", Place.AtRight(edge, top, cell, cell), "gear", menu.ToggleSettings)
            .WithPadButton(UIAction.Tertiary);
        menu.settings = settings.Get<UIClickable>()!;
        pointer.PointerDown += (_, _) => CloseSettings();
        menu.ways = SuperUpgradeBgContainerBtnManager.Build();
        menu.ways.Get<SuperUpgradeBgContainerBtnManager>()!.findIsland = island => menu.AllBelow<LevelNodeUIProxy>()
            .Find(control => control.levelNode.levelState.StoryID == island)?.Object;
        var besideSettings = new RectTransform
        {
            AnchorMin = new(0, 1), AnchorMax = Vector2.One, OffsetMin = new(edge, -top), OffsetMax = new(-edge - cell - gap, -top),
        };
        menu.voyage = new("Voyage", Place.All())
        {
            VoyageCrew.Build(besideSettings), SeedDisplay.Build(Place.AtBottomRight(edge, 24, 300, 56)),
        };
        menu.chapterName = Lettering.Name(default, 50, alignment: TextAlignment.MiddleLeft);
        menu.stars = Lettering.Name(default, Lettering.figure, Palette.softInk, TextAlignment.MiddleLeft);
        menu.plaque = menu.Plaque();
        return Screens.Open("Campaign map", Place.All(), menu,
            new("Viewport", menu.viewport),
            new("Sea", Place.Beyond()) { new EmptyGraphic(), pointer, menu.cursors, menu.nodes },
            FindBoxManager.Build(menu.nodes),
            menu.nextChapter.Object,
            new("Buttons", Place.All())
            {
                menu.buttons, new CanvasGroup(),
                menu.plaque, menu.voyage, menu.ways,
                settings,
            });
    }

    /// <summary>The chapter's name and the stars that were won there. A press leads to the other chapters.</summary>
    SceneObject Plaque() => Controls.Control("Plaque", RectTransform.At(new(0, 1), new(0, cell), new(edge, -top)),
        new ControlLook { relief = Relief.cell }, static () => ChapterContainerUIMenu.instance.OpenMenu(),
        new SceneObject("Chapter", Place.Between(plaqueInset, 0))
        {
            new RowLayout { Spacing = plaqueGap, Alignment = new(0, 0.5f) },
            new SceneObject("Name", new RectTransform()) { chapterName },
            Marks.Icon(new() { SizeDelta = new(star) }, "star"),
            new SceneObject("Count", new RectTransform()) { stars },
        });

    public override void OnGameAwake()
    {
        base.OnGameAwake();
        buttons.OnGameAwake();
        chapterName.BestFit = stars.BestFit = false;
        Stack.Instance.campaignState.Deactivated += CloseMenu;
    }

    /// <summary>Hands the pointer's movements to the camera over the chart.</summary>
    public void Connect(CampaignCameraController camera)
    {
        if (cameraController == camera) return;
        cameraController = camera;
        camera.Connect(cursors, viewport);
    }

    /// <summary>Lies over the chart of a campaign.</summary>
    public void Show(Campaign campaign)
    {
        nodes.OnNewCampaign(this, campaign);
        TopResource = campaign.isChapter;
        voyage.Active = false;    // so that it is filled anew
        voyage.Active = !campaign.isChapter;
        ways.Active = campaign.isChapter;
        FitRows(campaign.isChapter);
        RefreshPlaque(campaign);
        nextChapter.Show(campaign);
        if (!isOpen) OpenMenu();
    }

    /// <summary>Keeps the islands clear of the rows of buttons. On tall screens the plaque has a row of its own.</summary>
    void FitRows(bool isChapter)
    {
        isTall = TallPlace.isNeeded;
        var first = isTall && isChapter ? top + TallPlace.row : top;
        var place = (RectTransform)plaque.Transform;
        place.AnchoredPosition = place.AnchoredPosition with { Y = -first };
        viewport.OffsetMin = new(0, isChapter ? SuperUpgradeBgContainerBtnManager.height : 0);
        viewport.OffsetMax = new(0, -(first + cell));
    }

    void RefreshPlaque(Campaign campaign)
    {
        var chapter = campaign.isChapter ? DataManager.Player?.FindChapter(campaign.chapter) : null;
        (plaque.Active, seen) = (chapter is not null, DataManager.changes);
        if (chapter is null) return;
        chapter.Refresh();
        chapterName.words = chapter.name;
        stars.words = Words.Plain($"{chapter.earnedStars}/{chapter.maximumStars}");
        ((RectTransform)plaque.Transform).SizeDelta =
            new(2 * (plaqueInset + plaqueGap) + chapterName.PreferredWidth + star + stars.PreferredWidth, cell);
    }

    protected override void OnUpdate()
    {
        if (isOpen && CampaignManager.Instance.GetCampaign() is { } campaign)
        {
            if (seen != DataManager.changes) RefreshPlaque(campaign);
            if (isTall != TallPlace.isNeeded) FitRows(campaign.isChapter);
        }
        // The back button of a menu over the chart stands where the plaque is
        buttons.SetShown(UIManager.Instance.topMenu is not { _wantsBackButton: true }, instant: false);
        if (isTop && nextChapter.Object.Active && InputPlayer.Get(0)[nextChapterAction.id].Pressed)
            UiSounds.Answer(nextChapter.OnClickNextChapter);
    }

    /// <summary>Shows the buttons at once, so that the focus finds the one that led to the menu before.</summary>
    protected override void OnBecameTop()
    {
        base.OnBecameTop();
        buttons.SetShown(true, instant: false);
    }

    /// <summary>There is no way back from the map but by its options.</summary>
    public override bool OnBack()
    {
        var options = CampaignMapOptions.instance;
        options.OpenMenu();
        if (options.isOpen) UiSounds.Post(UiSounds.ClickSound());
        return true;
    }

    /// <summary>Takes the focus from the island that was held to the next one, if it is still there.</summary>
    public void SailOn(LevelNode held, LevelNode next)
    {
        if (focus is { } now && now == nodes.FindProxy(held)?.navigable) SetFocus(nodes.FindProxy(next)?.navigable);
    }

    /// <summary>Begins with the level that the lamp lights.</summary>
    protected override IUINavigable? GetDefaultFocus()
    {
        if (focus is { isNavigable: true } now) return now;
        if (previousFocus is { isNavigable: true } before) return before;
        return nodes.goal?.navigable ?? base.GetDefaultFocus();
    }

    /// <summary>
    /// Between the upper and the lower buttons lies the sea: the way up and down doesn't lead past its islands. The way along a row of
    /// buttons doesn't leave it for an island.
    /// </summary>
    protected override IUINavigable StepTo(IUINavigable nearest, IUINavigable from, Vector2 direction)
    {
        if (!IsButton(from)) return nearest;
        if (VectorAxis.IsHorizontal(direction)) return IsButton(nearest) ? nearest : FindBest(from, InRow) ?? nearest;
        return IsButton(nearest) && IsLow(from) != IsLow(nearest) ? nodes.Nearest(from.transform.Position) ?? nearest : nearest;

        bool IsLow(IUINavigable control) => control.transform.Object.IsDescendantOf(ways);

        bool IsButton(IUINavigable control) =>
            control.transform.Object.IsDescendantOf(buttons.Object) || !control.transform.Object.IsDescendantOf(Object);

        float InRow(IUINavigable control)
        {
            var (row, place) = (((RectTransform)from.transform).GetWorldRect(), ((RectTransform)control.transform).GetWorldRect().Centre);
            var way = (place.X - row.Centre.X) * direction.X;
            return IsButton(control) && way > 0 && place.Y > row.Y && place.Y < row.Max.Y ? -way : neverChosen;
        }
    }

    public void Choose(LevelNode level)
    {
        if (CloseSettings()) return;
        if (level.isPlayable) levelChosen?.Invoke(level);
        else
        {
            UiSounds.Post(UiSounds.error);
            if (!level.IsBehindFrontier) TipsManagerUIMenu.Instance.ShowTip("UI/Common/OnLockLevel");    // no victory opens a lost island
        }
    }

    public void ToggleSettings() => SettingsMenu.instance.Toggle(MakeRoom);

    /// <summary>Hides the ways while the settings are open, which would leave only half of them in sight.</summary>
    void MakeRoom(bool on)
    {
        settings.selected = on;
        var group = ways.Get<CanvasGroup>()!;
        group.BlocksPointer = !on;
        group.FadeTo(on ? 0 : 1, 0.2f).InRealTime();
    }

    /// <summary>A press beside the open settings closes them.</summary>
    static bool CloseSettings()
    {
        if (!SettingsMenu.instance.isOpen) return false;
        SettingsMenu.instance.CloseMenu();
        return true;
    }

    /// <summary>To be called when an island comes out of the clouds.</summary>
    public void OnLevelRevealed()
    {
        if (isTop) AudioEventWrapper.PostEvent(moveCloudSound);
    }
}
