using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>The next chapter: how many stars open it, and the way there.</summary>
public sealed class NextChapterUIContainer : PlayerScreen
{
    const float width = 860, inset = Panels.largeInset;

    readonly OneRequest request = new();
    readonly SymbolText content = new();
    readonly Label name = Lettering.Name(default, Lettering.islandName);
    readonly Label starText = Lettering.Plain(default, Lettering.text), islandText = Lettering.Plain(default, Lettering.text);
    readonly ControlLook look = new();
    Image picture = null!;
    SceneObject hasStars = null!, isHeld = null!;
    UIClickable next = null!;

    /// <summary>Heard when the server has opened the chapter.</summary>
    public event Action<int>? chapterOpened;

    static int Next => Math.Min(DataManager.Player!.unlockedChapterId + 1, Proto.ChapterInfo.Instance.Count);

    public static SceneObject Build()
    {
        var menu = new NextChapterUIContainer();
        var (icon, text) = (Marks.Icon(Place.InMiddle(230, 230, 206), "star"), Lettering.Story(default));
        menu.picture = icon.Get<Image>()!;
        (text.Alignment, text.BestFit, text.SmallestSize) = (TextAlignment.UpperCentre, true, 30);    // the next line is close below
        menu.content.Bind(text);
        var next = Controls.Control("Next", Place.AtBottom(inset, 50, width - 2 * inset, 104), menu.look, menu.OnNextBtnClick,
            new SceneObject("Words", Place.Between(40, 40)) { Lettering.Name("CHAPTER/GO", 46) });
        menu.next = next.Get<UIClickable>()!;
        menu.next.disabledClicked += static () => TipsManagerUIMenu.Instance.ShowTip(Obstacle(DataManager.Player!)!);
        return Screens.Dialog("Next chapter", menu, new(width, 740),
            icon, new("Name", Place.InMiddle(width - 2 * inset, 76, 50)) { menu.name },
            new("Content", Place.InMiddle(width - 2 * inset, 60, -20)) { text, menu.content },
            Condition("Stars", -80, menu.starText, out menu.hasStars), Condition("Island", -136, menu.islandText, out menu.isHeld), next);
    }

    /// <summary>A line about what has to be done first, with a tick once it is.</summary>
    static SceneObject Condition(string name, float up, Label words, out SceneObject tick)
    {
        const float ring = 40;
        words.BestFit = false;
        tick = new("Done", Place.All()) { Panels.Badge(), Marks.Mark(Place.All(8), "check", Palette.paper) };
        return new(name, Place.InMiddle(width - 2 * inset, 52, up))
        {
            new RowLayout { Spacing = 16, Alignment = new(0.5f) },
            new SceneObject("Met", new RectTransform { SizeDelta = new(ring) })
            {
                new SceneObject("Ring", Place.All())
                {
                    new RoundedBox { Radius = RoundedBox.Round, Colour = Colour.Clear, Line = 4, LineColour = Palette.softInk },
                },
                tick,
            },
            new SceneObject("Words", new RectTransform()) { words },
        };
    }

    protected override void Show(PlayerData player)
    {
        var (chapter, stars) = (player.FindChapter(Next)!, player.GetTotalStars());
        var needed = player.GetNextChapterUnlockStars();
        (picture.Sprite, name.words) = (Pictures.Named(chapter.picture), chapter.name);
        content.SetText(new Words("CHAPTER/NEXT").With("1", needed).ToString());
        starText.words = Words.Plain($"{stars}/{needed}");
        var (island, least) = Conditions.OfChapter(Next) ?? default;
        if (Proto.LevelInfo.Instance.Find(island) is { } last) islandText.words = new Words("CHAPTER/HELD").With("ISLAND", last.Name);
        (hasStars.Active, isHeld.Active) = (stars >= least, Obstacle(player) != isOpenStill);
        look.leads = Obstacle(player) is null;
        next.disabled = !look.leads;
    }

    const string isOpenStill = "UI/Common/OnLockLevel", tooFewStars = "Error/63";

    /// <summary>What has to be done before the player can go on.</summary>
    static string? Obstacle(PlayerData player) => Conditions.OfChapter(Next) is not var (island, stars) ? null
        : player.FindLevelProgress(island) is not { Won: true } ? isOpenStill
        : player.GetTotalStars() < stars ? tooFewStars : null;

    void OnNextBtnClick()
    {
        request.Send(new NextChapterCommand(Next)
        {
            callback = reply =>
            {
                if (!isOpen) return;    // the answer was long on its way, and the player may be in a battle by now
                CloseMenu();
                chapterOpened?.Invoke(reply.ChapterID);
            },
        });
    }
}
