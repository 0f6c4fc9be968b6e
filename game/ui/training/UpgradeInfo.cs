using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>The card that tells of one place of a hero: what the next level brings, what it costs, and what is in the way.</summary>
public sealed class UpgradeInfo : Component
{
    public const float width = 730, height = 800;
    const float inset = Panels.largeInset, raider = 84, raiderCell = 150, loneRaider = 100;

    /// <summary>Room for the rings and dots of what lies at the edge of the card's text.</summary>
    const float side = 30;

    /// <summary>Gap on both sides of the arrow between two levels.</summary>
    const float arrowGap = 6;

    /// <summary>Height of the button with the words above it, of these words alone, and of the card's rim where there is neither.</summary>
    const float lowRow = 228, said = 56, rim = 24;

    static readonly Words none = Words.Plain("");

    readonly Label header = Lettering.Name(default, Lettering.panelTitle, alignment: TextAlignment.LowerLeft);
    readonly Label type = Beside(), levelText = Beside(), nextLevel = Beside();

    /// <summary>What the level does that the hero has, and what the next one adds.</summary>
    readonly Label body = Lettering.Story(default, Lettering.note), body1 = Lettering.Story(default, Lettering.note, Palette.ink);

    readonly Label reason = Lettering.Plain(default, Lettering.note, Palette.softInk);
    readonly Label raidersTitle = Lettering.Plain(default, Lettering.note, Palette.softInk);
    readonly GridLayout faces = new() { Spacing = new(0, 8) };
    SceneObject changesList = null!, raidersRow = null!, choicesRow = null!, closed = null!, find = null!, film = null!;
    SceneObject nextRow = null!, UpObj = null!, traitsList = null!, findMissing = null!;
    ScrollView view = null!;
    readonly RectTransform window = Place.Within(inset - side, 140, inset - side, lowRow);
    readonly RectTransform headerPlace = Place.AcrossTop(inset, 40, 96);

    /// <summary>Type and level stand in it, behind the title.</summary>
    readonly ColumnLayout besideHeader = new() { Alignment = new(1, 0) };

    UIVisibilityPivot buttonSlide = null!;
    bool? isLearning;
    Rows<TraitRow> traits = null!;
    Rows<AttributeInfo> changes = null!;
    Rows<UpgradeToken> choices = null!;
    Rows<Counted> raiders = null!;

    /// <summary>Told of the number of what the player has chosen.</summary>
    [NotCloned] public Action<int>? choose;

    public Offer offer { get; private set; } = null!;

    /// <summary>The thing that the card tells of, as a row of ItemInfo, and the first one that a price lacks.</summary>
    int thing, missing;

    /// <summary>One of the things to choose from, counted from 0.</summary>
    public SceneObject? ChoiceOf(int place) => choicesRow.Children.ElementAtOrDefault(place) ?? choicesRow.Children.FirstOrDefault();

    /// <summary>A raider's face, and how many of his kind.</summary>
    sealed class Counted : Component
    {
        Image picture = null!;
        Label count = null!;
        Proto.MonsterInfoItem? kind;

        public static Counted Make()
        {
            var face = Marks.Icon(RectTransform.At(new(0, 0.5f), new(raider)), "person");
            var made = new Counted { picture = face.Get<Image>()!, count = Lettering.Plain(default, 34) };
            var ground = new RoundedBox { Radius = RoundedBox.Round, Colour = Palette.paper, CatchesPointer = false };
            BaseItemManager.Telling(new SceneObject("Raiders", new RectTransform { SizeDelta = new(raiderCell, raider) })
            {
                made, new SceneObject("Ground", Place.At(0, 0, raider, raider)) { ground }, face,
                new SceneObject("Count", Place.At(raider + 6, 0, raiderCell - raider - 6, raider)) { made.count },
                new SceneObject("Touch", Place.All()) { new EmptyGraphic() },
            }, ground, () =>
            {
                if (made.kind is { } known) BaseItemManager.Instance.Explain(made.picture, known.NameKey, known.DescKey);
            });
            return made;
        }

        public void Show(int raider, int driven)
        {
            kind = Proto.MonsterInfo.Instance.Find(raider);
            picture.Sprite = Pictures.Named(kind?.Small_Icon ?? "person");    // an older game doesn't know the newest raiders
            picture.Colour = kind is null ? Palette.softInk : Colour.White;    // the sign has no colours of its own
            count.words = Words.Plain(driven > 0 ? GameUtils.AbbreviateNumber(driven, decimals: 1) : "");
        }
    }

    /// <summary>Words behind the title. They leave it as much room as they can.</summary>
    static Label Beside()
    {
        var words = Lettering.Note(default);
        words.Size = 32;
        return words;
    }

    public static SceneObject Build(RectTransform place, Action learn, out UpgradeInfo info)
    {
        info = new();
        var list = info.changesList = new("Changes", new RectTransform()) { new ColumnLayout { StretchesWidth = true } };
        info.changes = new(list, AttributeInfo.Make);
        info.choicesRow = new("Choices", new RectTransform())
        {
            new GridLayout { CellSize = new(UpgradeToken.usualSize), Columns = 4, Spacing = new(28, 40), Padding = new(0, 12, 0, 4) },
        };
        info.choices = new(info.choicesRow, UpgradeToken.Make);
        var faces = new SceneObject("Faces", new RectTransform()) { info.faces };
        info.raiders = new(faces, Counted.Make);
        info.raidersRow = new("Raiders", new RectTransform())
        {
            new ColumnLayout { Spacing = 6, StretchesWidth = true },
            new SceneObject("Title", new RectTransform()) { info.raidersTitle }, faces,
        };
        info.traitsList = new("Traits", new RectTransform()) { new ColumnLayout { StretchesWidth = true, Spacing = 14 } };
        info.traits = new(info.traitsList, TraitRow.Make);
        info.nextRow = new("Next", new RectTransform())
        {
            new RowLayout { Spacing = 16, Alignment = new(0, 1) },
            AttributeInfo.Arrow(40),
            new SceneObject("Words", new RectTransform())
            {
                info.body1, new LayoutElement { PreferredSize = new(0, -1), FlexibleSize = new(1, -1) },
            },
        };
        info.UpObj = new("Next", new RectTransform())
        {
            new RowLayout { Spacing = arrowGap, Alignment = new(0, 0.5f) }, AttributeInfo.Arrow(24),
            new SceneObject("Level", new RectTransform()) { info.nextLevel },
        };
        info.closed = Marks.Mark(new() { SizeDelta = new(40) }, "lock", Palette.softInk);
        var made = info;
        const float more = 72;    // the button beside the words
        info.findMissing = Controls.Disc("Find", RectTransform.At(new(1, 0.5f), new(more)), "chevron",
            () => ItemObtainUI.ShowObtainUI(made.missing, HandBookPage.Item));
        var reasons = new SceneObject("Reason", Place.AtBottom(inset, 170, width - 2 * inset, said))
        {
            new SceneObject("Said", Place.All())
            {
                new RowLayout { Spacing = 14, Alignment = new(0, 0.5f) }, info.closed,
                new SceneObject("Words", new RectTransform()) { info.reason },
            },
            info.findMissing,
        };
        info.find = new("Find", new RectTransform())
        {
            new LayoutElement { PreferredSize = new(-1, 88) },
            Controls.Button("Where", Place.At(0, 0, 420, 80), "HEROES/HOW_TO_GET",
                () => ItemObtainUI.ShowObtainUI(made.thing, HandBookPage.Item), size: 36),
        };
        var content = new RectTransform { AnchorMin = Vector2.UnitY, AnchorMax = Vector2.One, Pivot = new(0.5f, 1), SizeDelta = default };
        info.view = new() { Content = content, Horizontal = false, Movement = ScrollMovement.Clamped };
        var body = new SceneObject("Body", info.window)
        {
            new RectMask(), new EmptyGraphic(), info.view, new UIMenuFocusScroller(),
            new SceneObject("Rows", content)
            {
                new ColumnLayout { StretchesWidth = true, Spacing = 20, Padding = new(side, 10, side, side) },
                new SizeFitter { FitsWidth = false },
                new SceneObject("Story", new RectTransform()) { info.body }, info.nextRow, list, info.choicesRow, info.traitsList,
                info.raidersRow, info.find,
            },
            ScrollFade.Build(info.view),
        };
        var buy = Offer.Inline(Place.AtBottom(inset, 44, width - 2 * inset, 112), "BUTTONS/Common/Upgrade", learn, out var offer);
        info.offer = offer;
        offer.button.ignoresHaste = true;
        offer.invites = true;
        info.buttonSlide = UIVisibilityPivot.From(-Vector2.UnitY, new(0.5f));
        buy.Add(info.buttonSlide);
        buy.Add(new CanvasGroup());
        info.film = Marks.Mark(new() { SizeDelta = new(56) }, "film");
        buy.Child("Face/Content/Offer")!.Add(info.film);
        info.film.SiblingIndex = 0;
        return new("Info", place)
        {
            info, Panels.Sheet(Panels.largeRadius),
            new SceneObject("Title", info.headerPlace) { info.header },
            new SceneObject("Beside title", Place.AtRight(inset, 40, 300, 84))
            {
                info.besideHeader, new SceneObject("Type", new RectTransform()) { info.type },
                new SceneObject("Level", new RectTransform())
                {
                    new RowLayout { Spacing = arrowGap, Alignment = new(1, 0.5f) },
                    new SceneObject("Now", new RectTransform()) { info.levelText }, info.UpObj,
                },
            },
            body, reasons, buy,
        };
    }

    /// <param name="owned">How much there is of what the player pays with.</param>
    /// <param name="choice">What the player has chosen of what there is to choose from.</param>
    public void Show(Func<Thing, double> owned, Lesson lesson, int choice)
    {
        if (header.words != lesson.title) view.VerticalPosition = 1;
        (header.words, type.words, body.words, body1.words) = (lesson.title, lesson.type ?? none, lesson.story, lesson.next ?? none);
        nextRow.Active = lesson.next is not null;
        traitsList.Active = lesson.traits.Count > 0;
        traits.Show(lesson.traits.Index(), static trait => trait.Index, static (row, trait) => row.Show(trait.Item));
        ShowLevel(lesson.level, hasNext: lesson.price is not null);
        changesList.Active = lesson.changes.Count > 0;
        changes.Show(lesson.changes.Index(), static change => change.Index, static (row, change) => row.Show(change.Item));
        choicesRow.Active = lesson.choices.Count > 0;
        choices.Show(lesson.choices, static one => one.number,
            (token, one) => token.Show(one, one.number == choice, () => choose?.Invoke(one.number)));
        raidersRow.Active = lesson.raiders.Count > 0;
        raidersTitle.words = lesson.raidersTitle;
        // Without numbers beside them all have room in one row, and none lies behind the button
        (faces.CellSize, faces.Columns) =
            lesson.raiders.Any(static one => one.count > 0) ? (new(raiderCell, raider), 4) : (new Vector2(loneRaider, raider), 6);
        raiders.Show(lesson.raiders, static one => one.kind, static (cell, one) => cell.Show(one.kind, one.count));
        var hasButton = lesson.price is not null;
        if (isLearning != hasButton) buttonSlide.SetVisible(hasButton, instant: isLearning is null || !Object.ActiveInScene);
        isLearning = hasButton;
        offer.words.words = lesson.action;
        film.Active = lesson.film is not null && !PrivilegeManager.HasPrivilege(Proto.PrivilegeKind.SkipAD);
        thing = lesson.thing;
        find.Active = HasWay(thing);
        offer.Show(owned, lesson.price, isOpen: lesson.obstacle is null, lesson.discount);
        closed.Active = lesson.obstacle is not null;
        missing = 0;
        // The raiders whom a class beats need the room. That it can't be paid is seen on its picture, too
        var lack = lesson.raiders.Count > 0 ? null : Missing(owned, lesson);
        reason.words = lesson.obstacle ?? lack ?? lesson.hint ?? none;
        findMissing.Active = HasWay(missing) && missing != thing;
        window.OffsetMin = window.OffsetMin with
        {
            Y = reason.Value.Length > 0 ? lowRow : lesson.price is null ? rim : lowRow - said,
        };
        ((RectTransform)reason.Object.Parent!.Transform).OffsetMax = new(findMissing.Active ? -90 : 0, 0);
    }

    /// <summary>Says how far the hero is, and leaves the rest of the row to the title.</summary>
    /// <param name="level">0 for what has no levels.</param>
    void ShowLevel(int level, bool hasNext)
    {
        levelText.Object.Parent!.Active = level > 0;
        UpObj.Active = hasNext;
        levelText.words = new Words("HEROES/LEVEL").With("1", $"{level}");
        nextLevel.words = Words.Plain($"{level + 1}");
        headerPlace.OffsetMax = headerPlace.OffsetMax with { X = -inset - besideHeader.Wish(0).Preferred - 10 };
    }

    static bool HasWay(int thing) => Proto.ItemInfo.Instance.Find(thing) is { GetPath.Count: > 0 };

    /// <summary>Says how much the player lacks.</summary>
    Words? Missing(Func<Thing, double> owned, Lesson lesson)
    {
        if (lesson.price?.FirstOrDefault(thing => owned(thing) < thing.count) is not { count: > 0 } thing) return null;
        if (thing.kind == ERewardType.ItemType) missing = thing.id;
        return new Words("HEROES/MISSING").With("NAME", (Words)(ShowResData.Create(thing).name ?? ""))
            .With("COUNT", $"{thing.count - (long)owned(thing)}");
    }
}
