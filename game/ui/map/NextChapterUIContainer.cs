using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>The next chapter: how many stars open it, and the way there.</summary>
public sealed class NextChapterUIContainer : PlayerScreen
{
    const float width = 860, inset = Panels.largeInset;

    readonly OneRequest request = new();
    readonly SymbolText content = new();
    readonly Label name = Lettering.Name(default, Lettering.islandName), starText = Lettering.Name(default, Lettering.islandName);
    readonly ControlLook look = new();
    Image picture = null!;

    /// <summary>Heard when the server has opened the chapter.</summary>
    public event Action<int>? chapterOpened;

    static int Next => Math.Min(DataManager.Player!.unlockedChapterId + 1, Proto.ChapterInfo.Instance.Count);

    public static SceneObject Build()
    {
        var menu = new NextChapterUIContainer();
        var (icon, text) = (Marks.Icon(Place.InMiddle(220, 220, 160), "star"), Lettering.Story(default));
        menu.picture = icon.Get<Image>()!;
        text.Alignment = TextAlignment.UpperCentre;
        menu.content.Bind(text);
        return Screens.Dialog("Next chapter", menu, new(width, 680),
            icon, new("Name", Place.InMiddle(width - 2 * inset, 76, 10)) { menu.name },
            new("Content", Place.InMiddle(width - 2 * inset, 60, -50)) { text, menu.content },
            new("Stars", Place.InMiddle(width - 2 * inset, 70, -122)) { menu.starText },
            Controls.Control("Next", Place.AtBottom(inset, 50, width - 2 * inset, 104), menu.look, menu.OnNextBtnClick,
                new SceneObject("Words", Place.Between(40, 40)) { Lettering.Name("CHAPTER/GO", 46) }));
    }

    protected override void Show(PlayerData player)
    {
        var (chapter, stars) = (player.FindChapter(Next)!, player.GetTotalStars());
        var needed = player.GetNextChapterUnlockStars();
        (picture.Sprite, name.words) = (Pictures.Named(chapter.picture), chapter.name);
        content.SetText(new Words("CHAPTER/NEXT").With("1", needed).ToString());
        starText.words = Words.Plain($"{stars}/{needed}");
        look.leads = Obstacle(player) is null;
        starText.Colour = Obstacle(player) == tooFewStars ? Palette.ember : Palette.ink;
    }

    const string tooFewStars = "Error/63";

    /// <summary>What has to be done before the player can go on.</summary>
    static string? Obstacle(PlayerData player) => Conditions.OfChapter(Next) is not var (island, stars) ? null
        : player.FindLevelProgress(island) is not { Won: true } ? "UI/Common/OnLockLevel"
        : player.GetTotalStars() < stars ? tooFewStars : null;

    void OnNextBtnClick()
    {
        if (Obstacle(DataManager.Player!) is { } obstacle) TipManager.Instance.ShowTip(LocalizationHelpers.Translate(obstacle));
        else request.Send(new NextChapterCommand(Next)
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
