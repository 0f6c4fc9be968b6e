namespace Varnhold.Skerrywar.UI;

/// <summary>A chapter in the list: its picture, its stars, and the way there.</summary>
public sealed class ChapterScrollItem : Component
{
    public const float width = 600, height = 660;
    const float inset = 50, smaller = 0.7f, growth = 14;

    readonly Label name = Lettering.Name(default, 50), stars = Lettering.Name(default, Lettering.figure, Palette.softInk);
    readonly ControlLook look = new();
    readonly CanvasGroup picture = new();
    Image icon = null!;
    SceneObject closed = null!;
    UIClickable check = null!;
    float size = smaller;

    /// <summary>Whether the chapter is the one in the middle, which is larger than the others.</summary>
    public bool isSelected { get; set; }

    public ChapterProgress chapter { get; private set; } = null!;

    /// <param name="select">Done when the card is pressed.</param>
    /// <param name="enter">Done when the player wants to sail there.</param>
    public static ChapterScrollItem Build(Action<ChapterScrollItem> select, Action<ChapterScrollItem> enter)
    {
        var item = new ChapterScrollItem();
        var art = Marks.Icon(Place.InMiddle(300, 300, 110), "star");
        art.Add(item.picture);
        item.icon = art.Get<Image>()!;
        item.closed = Marks.Mark(Place.InMiddle(96, 96, 110), "lock");
        item.stars.BestFit = false;
        var go = Controls.Control("Enter", Place.AtBottom(inset, inset, width - 2 * inset, 104), item.look, () => enter(item),
            new SceneObject("Words", Place.Between(40, 40)) { Lettering.Name("CHAPTER/GO", 46) });
        item.check = go.Get<UIClickable>()!;
        item.check.disabledClicked += static () => TipsManagerUIMenu.Instance.ShowTip("UI/Chapter/Tips/NotOpen");
        var press = new UIPointerReceiver();
        press.click += (_, _) => select(item);    // not yet when it is pressed, or it would run off under the finger that pulls the list
        _ = new SceneObject("Chapter", new RectTransform { SizeDelta = new(width, height) })
        {
            item, new GridScrolling.ScrollGridItem(), new CanvasGroup(), press, Panels.Sheet(Panels.largeRadius), art, item.closed,
            new SceneObject("Name", Place.InMiddle(width - 2 * inset, 70, -70)) { item.name },
            new SceneObject("Stars", Place.InMiddle(width - 2 * inset, 56, -130))
            {
                new RowLayout { Spacing = 8, Alignment = new(0.5f) },
                Marks.Icon(new() { SizeDelta = new(48) }, "star"), new SceneObject("Count", new RectTransform()) { item.stars },
            },
            go,
        };
        return item;
    }

    public void Show(ChapterProgress chapter)
    {
        this.chapter = chapter;
        chapter.Refresh();
        (icon.Sprite, name.words) = (Pictures.Named(chapter.picture), chapter.name);
        stars.words = Words.Plain($"{chapter.earnedStars}/{chapter.maximumStars}");
        picture.Alpha = chapter.unlocked ? 1 : 0.25f;
        closed.Active = check.disabled = !chapter.unlocked;
    }

    protected override void OnUpdate()
    {
        look.leads = isSelected && chapter.unlocked;
        size += ((isSelected ? 1 : smaller) - size) * Math.Min(1, growth * Time.RealDelta);
        Transform.LocalScale = new(size, size, 1);
    }
}
