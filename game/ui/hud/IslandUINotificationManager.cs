namespace Varnhold.Skerrywar.UI;

/// <summary>Shows lines over the island, the most urgent ones first.</summary>
public sealed class IslandUINotificationManager : Component, IslandGameplayManager.IAwake, IslandGameplayManager.IWipeIsland
{
    const int usual = 4;

    /// <summary>Distance of the notices from the top: in the row of the island's name, or below it and the zoom scale.</summary>
    const float inRow = 16, belowRow = 176;

    /// <summary>Distance from the right edge that the coins need, and least gap beside the island's name.</summary>
    const float coins = 244, gap = 24;

    /// <summary>Distance from the right edge where they stand below the coins.</summary>
    const float edge = 48;

    /// <summary>Seconds for which the player is told that no more ships will come.</summary>
    const float lastWaveSeconds = 1.5f;

    /// <summary>Part of a tall screen that lies above the notices while the line-up fills its top.</summary>
    const float lineupPart = 0.69f;

    readonly ElementPool<IslandUINotification> pool = new();

    /// <summary>The plaque with the island's name.</summary>
    public RectTransform title = null!;

    public static SceneObject Build()
    {
        const float width = 944, between = 12;
        var place = new RectTransform
        {
            AnchorMin = new(0.5f, 1), AnchorMax = new(0.5f, 1), Pivot = new(0.5f, 1), AnchoredPosition = new(0, -belowRow),
            SizeDelta = new(width, 0),
        };
        return new("Notices", place)
        {
            new IslandUINotificationManager(), new ColumnLayout { Spacing = between, Alignment = new(0.5f, 1) }, Example(),
        };
    }

    static SceneObject Example()
    {
        const float side = 36, gap = 16, height = IslandUINotification.newsHeight, icon = IslandUINotification.pictureShare * height;
        var words = Lettering.Name(Words.Plain(""), Lettering.button, Palette.paper);
        words.BestFit = false;
        var notice = new IslandUINotification
        {
            localizeTarget = words, ground = Panels.Badge(),
            iconLeftVisibility = Slot(new Picture()), iconRightVisibility = Slot(new Picture()),
            distanceFieldLeftVisibility = Slot(new Picture { Colour = Palette.paper }),
            distanceFieldRightVisibility = Slot(new Picture { Colour = Palette.paper }),
        };
        return new("Notice", new RectTransform { SizeDelta = new(0, height) })
        {
            notice, new CanvasGroup { BlocksPointer = false }, notice.ground,
            new RowLayout { Padding = new(side, 0, side, 0), Spacing = gap, Alignment = new(0.5f) }, new SizeFitter { FitsHeight = false },
            new LayoutElement { MinSize = new(-1, height), PreferredSize = new(-1, height) },
            notice.iconLeftVisibility, notice.distanceFieldLeftVisibility,
            new SceneObject("Words", new RectTransform()) { words },
            notice.iconRightVisibility, notice.distanceFieldRightVisibility,
        };

        static SceneObject Slot(Picture image) => new("Icon", new RectTransform { SizeDelta = new(icon) })
        {
            new LayoutElement(), new SceneObject("Picture", new RectTransform { SizeDelta = new(icon) }) { image },
        };
    }

    public void OnAwake(IslandGameplayManager manager)
    {
        pool.Init(AllBelow<IslandUINotification>(inactive: true));
        pool.Reserve(usual);
        manager.GetBelow<RaidDriver>(inactive: true)?.onLastWave += () =>
            Show("UI/GAMEPLAY/WAVES/FINAL", IslandUINotification.NotificationKind.WaveIncoming, lastWaveSeconds);
    }

    public void OnWipe(Island island) => pool.ReturnAll();

    /// <param name="duration">Real seconds for which the notice stays; with 0 it stays until its owner closes it.</param>
    /// <param name="areMarks">Whether the pictures are marks, which take the colour of the words.</param>
    public Notice Show(string term, IslandUINotification.NotificationKind kind, float duration = 0,
        Sprite? leftIcon = null, Sprite? rightIcon = null, bool areMarks = false)
    {
        var notice = pool.Get();
        notice.Setup(term, kind, duration, leftIcon, rightIcon, areMarks);
        SortByKind();
        return new(notice);
    }

    /// <summary>
    /// Notices stand in the middle between the island's name and the coins. Where a long name leaves no room, they stand below the coins,
    /// and on a tall screen below the name.
    /// </summary>
    protected override void OnLateUpdate()
    {
        if (pool.inUse.Count == 0) return;
        var widest = 0f;
        foreach (var notice in pool.inUse) widest = Math.Max(widest, ((RectTransform)notice.Transform).Rect.Width);
        var (place, screen) = ((RectTransform)Transform, ((RectTransform)Object.Parent!.Transform).Rect);
        var left = Object.Parent.Transform.InverseTransformPoint(title.TransformPoint(new(title.Rect.Max.X, 0, 0))).X + gap;
        var right = screen.Max.X - coins;
        if (TallPlace.isNeeded)
        {
            place.AnchoredPosition = new(0, LoadoutUI.hasInstance && LoadoutUI.instance.isOpen ? -lineupPart * screen.Height
                : -belowRow - IslandTitle.row);
            return;
        }
        var hasRoom = right - left >= widest;
        var middle = hasRoom ? (left + right) / 2 : screen.Max.X - edge - widest / 2;
        place.AnchoredPosition = new(middle - screen.Centre.X, hasRoom ? -inRow : -belowRow);
    }

    void SortByKind()
    {
        var shown = pool.inUse;
        var sorted = shown.OrderBy(static notice => notice.kind).ToArray();
        for (var i = 0; i < sorted.Length; i++)
        {
            shown[i] = sorted[i];
            sorted[i].Object.SiblingIndex = int.MaxValue;
        }
    }
}
