using Proto;
using Qel.Utilities;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>The handbook of all heroes and gear. What is chosen hangs on a banner beside the list, with a card that tells of it.</summary>
public sealed class HandBookUI : PlayerScreen
{
    const float listWidth = 1328, height = 848, gap = 24, inset = 48, headingHeight = 100;
    const float cardWidth = 712, cardHeight = 576, clothWidth = 616;

    /// <summary>How far the cloth reaches beyond the body: up to the top of the highest screens, and below the card.</summary>
    const float above = 760, below = 820;

    const float faceSize = 364, chin = 24, levelHeight = 176, storyTop = 28;

    /// <summary>How high a head may reach without touching the name. Above a high card it gets smaller.</summary>
    const float highest = -36;

    /// <summary>The height of what it takes to call a hero, at the lower edge of the card.</summary>
    const float callHeight = 222;

    /// <summary>By how much the card and the list are higher on tall screens.</summary>
    const float tallCard = 140, tallList = 140;

    static readonly Cloth leather = new(Tone.Hex("9f7849", "8f6a3d"), null!);

    readonly Label nameLabel = Lettering.Name(default, Lettering.topTitle, Palette.paper);
    readonly Label heroCount = Lettering.Plain(default, Lettering.text, Palette.softInk),
        gearCount = Lettering.Plain(default, Lettering.text, Palette.softInk);
    readonly Label story = Lettering.Story(default), equipOwnedLabel = Lettering.Plain(default, Lettering.text);
    readonly Label joins = Lettering.Name(default, Lettering.text);
    readonly Portrait portraitImage = new() { CatchesPointer = false, radius = 0 };
    readonly Image equipIconImage = new Picture();
    readonly RectTransform tale = Place.AcrossTop(inset, storyTop, 0), head = new()
    {
        AnchorMin = new(0.5f, 1), AnchorMax = new(0.5f, 1), Pivot = new(0.5f, 0), AnchoredPosition = new(0, cardHeight - height - chin),
    };
    Rows<TraitRow> heroTraitTexts = null!;
    readonly Label[] equipLevelTexts = [.. Enumerable.Range(0, 3).Select(static _ => Lettering.Story(default, Lettering.text))];
    Rows<HandBookCell> heroes = null!, gear = null!;
    ScrollView list = null!;
    SceneObject heroPanel = null!, itemPanel = null!, chipNode = null!, combineNode = null!, gearHeading = null!;
    UIClickable heroPage = null!, gearPage = null!;
    readonly List<Image> chipImages = [];
    Label chipText = null!, ownCount = null!;

    /// <summary>The ribbons of a hero who is there. Later lessons take some.</summary>
    SceneObject ownRibbons = null!;
    ScaleBar bar = null!;
    Banner bannerBgImage = null!;
    RectTransform stand = null!;
    MyScrollView equipLevelScroll = null!;
    UIVisibilityAnimated falling = null!;

    /// <summary>What is chosen, and the part of the list to which the player has gone last.</summary>
    HandBookPage selectedKind = HandBookPage.Hero, page = HandBookPage.Hero;
    int selectedHeroId, selectedEquipId;

    public static SceneObject Build()
    {
        var menu = new HandBookUI { tallBody = new(listWidth, 2 * height + gap + tallCard + tallList), tallTitle = 600 };
        var screen = Screens.Full("Handbook", menu, "HANDBOOK/TITLE", menu.List(), menu.Chosen());
        screen.Add(menu.Pages());
        return screen;
    }

    // What it looks like

    /// <summary>The two discs stand on the title's line, and on tall screens over the list.</summary>
    SceneObject Pages()
    {
        const float size = 104, step = 128, width = size + step, bodyWidth = 2064, titleMiddle = 90;
        var forHeroes = Controls.Disc("Heroes", Place.At(0, 0, size, size), "helmet", () => ScrollTo(HandBookPage.Hero));
        var forGear = Controls.Disc("Gear", Place.At(step, 0, size, size), "horn", () => ScrollTo(HandBookPage.Equip));
        (heroPage, gearPage) = (forHeroes.Get<UIClickable>()!, forGear.Get<UIClickable>()!);
        return new("Pages", RectTransform.At(new(0.5f, 1), new(width, size),
            new(listWidth - (bodyWidth + width) / 2, size / 2 - titleMiddle)))
        {
            forHeroes, forGear,
            new TallPlace(new() { SizeDelta = new(width, size), AnchoredPosition = new((width - listWidth) / 2 + 60, -46) }),
        };
    }

    SceneObject List()
    {
        const int columns = 7;
        const float listEdge = 24, side = (listWidth - columns * 172) / 2 - listEdge;    // leaves room for the glow around a chosen cell
        SceneObject heroGrid = Grid("Heroes", HandBookCell.room), gearGrid = Grid("Gear", HandBookCell.gearRoom);
        (heroes, gear) = (new(heroGrid, HandBookCell.Hero), new(gearGrid, HandBookCell.Gear));
        gearHeading = Heading("HANDBOOK/GEAR", gearCount);
        var rows = Panels.ScrollList(Place.Within(listEdge, 24, listEdge, 24), Heading("HANDBOOK/HEROES", heroCount), heroGrid,
            gearHeading, gearGrid);
        list = rows.Get<ScrollView>()!;
        return new("Sheet", Place.At(0, 0, listWidth, height))
        {
            Panels.Sheet(Panels.largeRadius), rows, new TallPlace(Place.At(0, height + tallCard + gap, listWidth, height + tallList)),
        };

        static SceneObject Grid(string name, Vector2 cell) => new(name, new RectTransform())
        {
            new GridLayout { CellSize = cell, Columns = columns, Padding = new(side, 0, side, 0) },
        };

        static SceneObject Heading(Words words, Label count)
        {
            var name = Lettering.Name(words, 50, alignment: TextAlignment.MiddleLeft);
            (name.BestFit, count.BestFit) = (false, false);
            return new("Heading", new RectTransform { SizeDelta = new(0, headingHeight) })
            {
                new LayoutElement { PreferredSize = new(-1, headingHeight) },
                new SceneObject("Line", Place.AcrossTop(side + 14, 10, 66))    // clear of the glow below it
                {
                    new RowLayout { Spacing = 24, Alignment = new(0, 0.5f) },
                    new SceneObject("Name", new RectTransform()) { name }, new SceneObject("Count", new RectTransform()) { count },
                },
            };
        }
    }

    /// <summary>The banner with who or what is chosen, and the card before it.</summary>
    SceneObject Chosen()
    {
        var banner = Banner.Hanging(Place.At(inset, -above, clothWidth, above + below), Cloth.tide);
        banner.Add(Banner.Stitches());
        bannerBgImage = banner.Get<Banner>()!;
        stand = Hung(0, cardWidth, height);
        var whole = Place.At(listWidth + gap, 0, cardWidth, height);
        falling = UIVisibilityPivot.From(Vector2.UnitY, whole.Pivot);
        entrance = [.. entrance, falling];
        return new("Chosen", whole)
        {
            falling, banner, new TallPlace(Place.At(listWidth - cardWidth, 0, cardWidth, height)),
            new SceneObject("Name", Place.At(inset + 30, -152, clothWidth - 60, 124)) { nameLabel },
            new SceneObject("Stand", stand)
            {
                new SceneObject("Face", head) { portraitImage },
                new SceneObject("Picture", Place.At((cardWidth - 240) / 2, height - cardHeight - 280, 240, 240)) { equipIconImage },
                new SceneObject("Card", Hung(height - cardHeight, cardWidth, cardHeight))
                {
                    Panels.Sheet(Panels.largeRadius), HeroPart(), GearPart(),
                },
            },
        };
    }

    /// <summary>A place that hangs from its upper left corner, so that it can grow downwards.</summary>
    static RectTransform Hung(float top, float width, float height) => new()
    {
        AnchorMin = new(0, 1), AnchorMax = new(0, 1), Pivot = new(0, 1), AnchoredPosition = new(0, -top), SizeDelta = new(width, height),
    };

    SceneObject HeroPart()
    {
        const float width = cardWidth - 2 * inset;
        var list = new SceneObject("Traits", new RectTransform()) { new ColumnLayout { StretchesWidth = true } };
        heroTraitTexts = new(list, TraitRow.Make);
        heroPanel = new("Hero", Place.All())
        {
            new SceneObject("Tale", tale)
            {
                new ColumnLayout { StretchesWidth = true, Spacing = 14 }, new SizeFitter { FitsWidth = false },
                new SceneObject("Story", new RectTransform()) { story }, list,
            },
        };
        var scale = Marks.Bar(Place.AtBottom(inset, 158, width, 26), 0, parts: 1);
        bar = scale.Get<ScaleBar>()!;
        combineNode = Controls.Button("Call", Place.AtBottomRight(inset, 44, 296, 88), "HANDBOOK/CALL",
            () => HandBookManager.RequestCompose(selectedHeroId), leads: true, size: 46);
        chipNode = new("To call", Place.All())
        {
            Panels.Divider(Place.AtBottom(inset, 208, width, 2.5f)), scale,
            new SceneObject("Joins", Place.AtBottom(inset, 144, width, 58)) { joins },
            Ribbons("Ribbons", Place.AtBottom(inset, 44, 296, 88), out chipText), combineNode,
        };
        heroPanel.Add(chipNode);
        ownRibbons = Ribbons("Own ribbons", Place.AtRight(16, -100, 216, 88), out ownCount);    // above the edge of the card
        heroPanel.Add(ownRibbons);
        return heroPanel;
    }

    SceneObject Ribbons(string name, RectTransform place, out Label amount)
    {
        var purse = Controls.Purse(name, place, "hero-1-ribbon", out amount, Find);
        chipImages.Add(purse.Child("Face/Content")!.GetBelow<Image>(inactive: true)!);
        return purse;
    }

    SceneObject GearPart()
    {
        const float width = cardWidth - 2 * inset, mark = 56;
        var strip = new RectTransform
        {
            AnchorMin = new(0, 0), AnchorMax = new(0, 1), Pivot = new(0, 0.5f),
            SizeDelta = new(equipLevelTexts.Length * width, 0)
        };
        var pages = new SceneObject("Levels", strip);
        for (var i = 0; i < equipLevelTexts.Length; i++)
            pages.Add(new SceneObject("Level", Place.At(i * width, 0, width, levelHeight))
            {
                new SceneObject("Number", Place.At(0, 8, 60, 60)) { Panels.Badge(), Figure(i + 1) },
                new SceneObject("Text", Place.At(84, 8, width - 84, levelHeight - 8)) { equipLevelTexts[i] },
            });
        foreach (var level in equipLevelTexts) (level.BestFit, level.SmallestSize) = (true, 30);
        var view = new ScrollView { Content = strip, Vertical = false, Inertia = false };
        SceneObject left = Turner("Before", Place.AtBottom(inset, 152, mark, mark), -1),
            right = Turner("Next", Place.AtBottomRight(inset, 152, mark, mark), 1);
        equipLevelScroll = new() { scrollView = view, m_leftImage = left, m_rightImage = right };
        return itemPanel = new("Gear", Place.All())
        {
            new SceneObject("Owned", Place.At(inset, 34, width, 60)) { equipOwnedLabel }, Panels.Divider(Place.At(inset, 108, width, 2.5f)),
            new SceneObject("Pages", Place.At(inset, 124, width, levelHeight)) { new RectMask(), new EmptyGraphic(), view,
                equipLevelScroll, pages },
            left, right,
            Controls.Button("Find", Place.AtBottom(inset, 44, width, 88), "HEROES/HOW_TO_GET", Find),
        };

        static SceneObject Figure(int number) => new("Figure", Place.All())
        {
            Lettering.Name(Words.Plain(IntStringCache.GetNumber(number)), 38, Palette.paper),
        };

        SceneObject Turner(string name, RectTransform place, int pages)
        {
            var control = Controls.Disc(name, place, "chevron", () => TurnPage(pages));
            if (pages < 0) control.Child("Face/Content")!.Transform.LocalScale = new(-1, 1, 1);
            return control;
        }
    }

    // What it does

    public override void OnGameAwake()
    {
        base.OnGameAwake();
        BaseItemPoolItem.explained += OnExplained;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        BaseItemPoolItem.explained -= OnExplained;
    }

    static void OnExplained(InfoRecord.InfoKind kind, int id) =>
        HandBookManager.OpenAt(id, kind == InfoRecord.InfoKind.Hero ? HandBookPage.Hero : HandBookPage.Equip);

    void ScrollTo(HandBookPage page)
    {
        this.page = page;
        Refresh();
        var room = ((RectTransform)list.Transform).Rect.Height;
        var hidden = list.Content!.Rect.Height - room;
        var start = page == HandBookPage.Hero ? 0 : -((RectTransform)gearHeading.Transform).LocalPosition.Y - headingHeight / 2;
        list.VerticalPosition = 1 - Math.Clamp(start / Math.Max(hidden, 1), 0, 1);
    }

    /// <summary>Shows a hero or a piece of gear; other things have no page.</summary>
    public void Select(int id, HandBookPage kind)
    {
        if (kind is not (HandBookPage.Hero or HandBookPage.Equip)) return;
        selectedKind = page = kind;
        if (kind == HandBookPage.Hero) selectedHeroId = id;
        else selectedEquipId = id;
        equipLevelScroll.SetPagingEnabled(true);
        if (!isOpen) return;
        UiSounds.Post("UI/Handbook/Page");
        falling.SetVisible(false, instant: true);
        falling.SetVisible(true, instant: false);
        Refresh();
    }

    /// <summary>The way on goes at the last page. The focus then moves to the way back, and not to other gear.</summary>
    void TurnPage(int pages)
    {
        equipLevelScroll.Turn(pages);
        var back = pages > 0 ? equipLevelScroll.m_leftImage : equipLevelScroll.m_rightImage;
        if (focus is { isNavigable: false }) SetFocus(back.Get<IUINavigable>());
    }

    protected override IUINavigable? beginsAt =>
        (selectedKind == HandBookPage.Hero ? heroes.Of(selectedHeroId) : gear.Of(selectedEquipId))?.button.navigable;

    void Find() => ItemObtainUI.ShowObtainUI(selectedKind == HandBookPage.Hero ? selectedHeroId : selectedEquipId, selectedKind);

    protected override void Show(PlayerData player)
    {
        var (allHeroes, allGear) = (HeroInfo.Instance._table, EquipInfo.Instance._table);
        if (selectedHeroId == 0 && allHeroes is [var first, ..]) selectedHeroId = first.number;
        heroes.Show(allHeroes, static hero => hero.number, (cell, hero) => cell.ShowHero(player, hero,
            selectedKind == HandBookPage.Hero && hero.number == selectedHeroId, () => Select(hero.number, HandBookPage.Hero),
            () => HandBookManager.RequestCompose(hero.number)));
        gear.Show(allGear, static piece => piece.number, (cell, piece) => cell.ShowGear(player, piece,
            selectedKind == HandBookPage.Equip && piece.number == selectedEquipId, () => Select(piece.number, HandBookPage.Equip)));
        var known = allHeroes.Count(hero => player.FindHarbingerByConfigId(hero.number) is not null);
        heroCount.words = Words.Plain($"{known}/{allHeroes.Count}");
        gearCount.words = Words.Plain($"{allGear.Count(piece => HandBookManager.IsEquipOwned(player, piece))}/{allGear.Count}");

        (heroPage.selected, gearPage.selected) = (page == HandBookPage.Hero, page == HandBookPage.Equip);
        var isHero = selectedKind == HandBookPage.Hero;
        heroPanel.Active = portraitImage.Object.Active = isHero;
        itemPanel.Active = equipIconImage.Object.Active = !isHero;
        if (isHero && HeroInfo.Instance.Find(selectedHeroId) is { } chosen) ShowHeroDetail(player, chosen);
        else if (!isHero && EquipInfo.Instance.Find(selectedEquipId) is { } piece) ShowEquipDetail(player, piece);
    }

    void ShowHeroDetail(PlayerData player, HeroInfoItem hero)
    {
        var (likeness, isThere, canCall) =
            (Portraits.Of(hero.number), player.FindHarbingerByConfigId(hero.number) is not null, HandBookManager.CanCall(player, hero));
        bannerBgImage.cloth = likeness.cloth;
        nameLabel.Colour = likeness.cloth.letters;
        HandBookCell.PaintFace(portraitImage, likeness, isThere || canCall);
        (nameLabel.words, story.words) = (hero.Name, $"HANDBOOK/HERO/{hero.number}/TEXT");
        var known = hero.Traites.Select((trait, i) => (number: trait!.list[0], wakes: hero.TraitesLockDesc[i]));
        heroTraitTexts.Show(hero.Traites.Count > 0 ? known : [default], static trait => trait.number, (row, trait) => row.Show(
            trait.number == 0
            ? new("UI/HandBook/EmptyTraites", "", "")
            : new($"TABLE/TRAIT/{trait.number}/NAME", $"TABLE/TRAIT/{trait.number}/TEXT", trait.wakes), tellsAll: isThere));
        var (count, needed, island) = (HandBookManager.RibbonsOf(player, hero), HandBookManager.RibbonsToCall,
            HandBookManager.IslandWith(ERewardType.HeroType, hero.number));
        (chipNode.Active, ownRibbons.Active) = (!isThere, isThere);
        foreach (var image in chipImages) image.Sprite = Pictures.Named($"hero-{hero.number}-ribbon");
        (chipText.words, ownCount.words) = (Words.Plain($"{count}/{needed}"), Words.Plain($"{count}"));
        (bar.Parts, bar.Amount, bar.Object.Active) = (needed, Math.Min(count / (float)needed, 1), island is null);
        joins.Object.Active = island is not null;
        if (island is not null) joins.words = new Words("HANDBOOK/JOINS").With("ISLAND", island.Name);
        combineNode.Get<UIClickable>()!.disabled = !canCall;
    }

    void ShowEquipDetail(PlayerData player, EquipInfoItem piece)
    {
        var isOwned = HandBookManager.IsEquipOwned(player, piece);
        var item = ItemInfo.Instance.Find(piece.Levels[0])!;
        (bannerBgImage.cloth, nameLabel.Colour) = (leather, Palette.paper);
        (nameLabel.words, equipIconImage.Sprite, equipIconImage.Colour) = (item.Name, Pictures.Named(item.Icon), isOwned
            ? HandBookCell.ownedColor : HandBookCell.lockedColor);
        equipOwnedLabel.words = isOwned ? "UI/Common/AlreadyHave" : "UI/Common/DontHave";
        for (var i = 0; i < equipLevelTexts.Length; i++)
        {
            equipLevelTexts[i].Object.Parent!.Active = i < piece.Levels.Count;
            if (i < piece.Levels.Count) equipLevelTexts[i].words = ItemInfo.Instance.Find(piece.Levels[i])!.Describe;
        }
    }

    /// <summary>The height of the card for what it has to say.</summary>
    float NeededHeight => itemPanel.Active ? cardHeight - 40 : storyTop + tale.Size.Y + (chipNode.Active ? callHeight : storyTop);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (isOpen) FitCard();
    }

    /// <summary>Lets a card that has less to say stand lower, with whoever is behind it.</summary>
    void FitCard()
    {
        story.Size = TraitRow.Letters;
        var needed = NeededHeight;
        var up = needed - cardHeight - (TallPlace.isNeeded ? tallCard : 0);
        stand.AnchoredPosition = new(0, up);
        head.SizeDelta = new(Math.Min(faceSize, height - cardHeight - up - highest + chin));
        var card = (RectTransform)stand.Object.Child("Card")!.Transform;
        card.SizeDelta = card.SizeDelta with { Y = needed };
    }
}
