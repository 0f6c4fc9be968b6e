using Proto;
using Qel.Utilities;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>The handbook of all heroes and gear. What is chosen hangs on a banner beside the list, with a card that tells of it.</summary>
public sealed class HandBookUI : PlayerScreen
{
    const float listWidth = 1328, height = 848, gap = 24, inset = 48, headingHeight = 108;
    const float cardWidth = 712, cardHeight = 576, clothWidth = 616;

    /// <summary>The part of the card that only heroes need who can still be called. Without it the card is lower.</summary>
    const float callHeight = 180;

    /// <summary>How far the cloth reaches beyond the body: up to the top of the highest screens, and below the card.</summary>
    const float above = 760, below = 820;

    const float faceSize = 364, traitHeight = 55, levelHeight = 176;

    const float firstTrait = 190;

    /// <summary>
    /// Room that the words on what a trait does add to its row, in one line or two smaller ones. It is there once a hero need not be called
    /// any more.
    /// </summary>
    const float traitText = 50;

    static readonly Cloth leather = new(Tone.Hex("9f7849", "8f6a3d"), null!);

    readonly Label title = Lettering.Name(default, Lettering.topTitle, Palette.paper);
    readonly Label heroCount = Lettering.Plain(default, Lettering.text, Palette.softInk),
        gearCount = Lettering.Plain(default, Lettering.text, Palette.softInk);
    readonly Label story = Lettering.Story(default, Lettering.note), owned = Lettering.Plain(default, Lettering.text);
    readonly Label joins = Lettering.Name(default, Lettering.text);
    readonly Portrait face = new() { CatchesPointer = false, radius = 0 };
    readonly Image picture = new Picture();
    readonly (Label name, Label wakes, Label text)[] traits = [.. Enumerable.Range(0, 3).Select(static _ =>
        (Lettering.Plain(default, Lettering.text), Lettering.Plain(default, 34, Palette.softInk, TextAlignment.MiddleRight),
            new Label
            {
                Size = 30, SmallestSize = 24, BestFit = true, Colour = Palette.softInk, Alignment = TextAlignment.UpperLeft,
                CatchesPointer = false,
            }))];
    readonly Label[] levels = [.. Enumerable.Range(0, 3).Select(static _ => Lettering.Story(default, Lettering.text))];
    Rows<HandBookCell> heroes = null!, gear = null!;
    ScrollView list = null!;
    SceneObject heroPart = null!, gearPart = null!, callPart = null!, gearHeading = null!;
    UIClickable heroPage = null!, gearPage = null!, callButton = null!;
    Image ribbon = null!;
    Label ribbons = null!;
    ScaleBar bar = null!;
    Banner cloth = null!;
    RectTransform stand = null!;
    MyScrollView equipLevelScroll = null!;
    UIVisibilityAnimated falling = null!;

    HandBookPage selectedKind = HandBookPage.Hero;
    int selectedHeroId, selectedEquipId;

    public static SceneObject Build()
    {
        var menu = new HandBookUI { tallBody = new(listWidth, 2 * height + gap), tallTitle = 600 };
        return Screens.Full("Handbook", menu, "HANDBOOK/TITLE", menu.Pages(), menu.List(), menu.Chosen());
    }

    // What it looks like

    SceneObject Pages()
    {
        const float size = 104, step = 128, top = -144;
        var forHeroes = Controls.Disc("Heroes", Place.At(listWidth - size - step, top, size, size), "helmet", () => ScrollTo(0));
        var forGear = Controls.Disc("Gear", Place.At(listWidth - size, top, size, size), "horn", () => ScrollTo(1));
        (heroPage, gearPage) = (forHeroes.Get<UIClickable>()!, forGear.Get<UIClickable>()!);
        return new("Pages", Place.All())
        {
            forHeroes, forGear, new TallPlace(Place.At(2 * size - listWidth + step, height + gap, listWidth, height)),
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
            Panels.Sheet(Panels.largeRadius), rows, new TallPlace(Place.At(0, height + gap, listWidth, height)),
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
                new RowLayout { Spacing = 24, Padding = new(side + 14, 0, 0, 14), Alignment = new(0, 0.5f) },
                new SceneObject("Name", new RectTransform()) { name }, new SceneObject("Count", new RectTransform()) { count },
            };
        }
    }

    /// <summary>The banner with who or what is chosen, and the card before it.</summary>
    SceneObject Chosen()
    {
        var banner = Banner.Hanging(Place.At(inset, -above, clothWidth, above + below), Cloth.tide);
        banner.Add(Banner.Stitches());
        cloth = banner.Get<Banner>()!;
        stand = Hung(0, cardWidth, height);
        var whole = Place.At(listWidth + gap, 0, cardWidth, height);
        falling = UIVisibilityPivot.From(Vector2.UnitY, whole.Pivot);
        entrance = [.. entrance, falling];
        return new("Chosen", whole)
        {
            falling, banner, new TallPlace(Place.At(listWidth - cardWidth, 0, cardWidth, height)),
            new SceneObject("Name", Place.At(inset + 30, -152, clothWidth - 60, 124)) { title },
            new SceneObject("Stand", stand)
            {
                new SceneObject("Face", Place.At((cardWidth - faceSize) / 2, height - cardHeight - faceSize + 24, faceSize,
                    faceSize)) { face },
                new SceneObject("Picture", Place.At((cardWidth - 240) / 2, height - cardHeight - 280, 240, 240)) { picture },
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
        (story.BestFit, story.SmallestSize) = (true, 28);
        heroPart = new("Hero", Place.All())
        {
            new SceneObject("Story", Place.At(inset, 28, width, 150)) { story }, Panels.Divider(Place.At(inset, 184, width, 2.5f)),
        };
        for (var i = 0; i < traits.Length; i++)
        {
            var (place, text) = (i, traits[i].text);
            heroPart.Add(new SceneObject("Trait", Place.At(inset, firstTrait + i * traitHeight, width, traitHeight))
            {
                new SceneObject("Touch", Place.All()) { new EmptyGraphic() },
                new SceneObject("Name", Place.At(0, 0, 290, traitHeight)) { traits[i].name },
                new SceneObject("Wakes", Place.AtRight(0, 0, width - 300, traitHeight)) { traits[i].wakes },
                new SceneObject("Text", Place.At(0, traitHeight - 8, width, traitText + 12)) { text },
            }.Pressable(() => BaseItemManager.Instance.Explain(traits[place].name, traits[place].name.words.text, text.words.text)));
        }
        var scale = Marks.Bar(Place.At(inset, 392, width, 26), 0, parts: 1);
        bar = scale.Get<ScaleBar>()!;
        var purse = Controls.Purse("Ribbons", Place.AtBottom(inset, 44, 296, 88), "hero-1-ribbon", out ribbons, Find);
        ribbon = purse.Child("Face/Content")!.GetBelow<Image>(inactive: true)!;
        var button = Controls.Button("Call", Place.AtBottomRight(inset, 44, 296, 88), "HANDBOOK/CALL",
            () => HandBookManager.RequestCompose(selectedHeroId), leads: true, size: 46);
        callButton = button.Get<UIClickable>()!;
        callPart = new("To call", Place.All())
        {
            Panels.Divider(Place.At(inset, 366, width, 2.5f)), scale,
            new SceneObject("Joins", Place.At(inset, 374, width, 58)) { joins }, purse, button,
        };
        heroPart.Add(callPart);
        return heroPart;
    }

    SceneObject GearPart()
    {
        const float width = cardWidth - 2 * inset, mark = 56;
        var strip = new RectTransform
        {
            AnchorMin = new(0, 0), AnchorMax = new(0, 1), Pivot = new(0, 0.5f),
            SizeDelta = new(levels.Length * width, 0)
        };
        var pages = new SceneObject("Levels", strip);
        for (var i = 0; i < levels.Length; i++)
            pages.Add(new SceneObject("Level", Place.At(i * width, 0, width, levelHeight))
            {
                new SceneObject("Number", Place.At(0, 8, 60, 60)) { Panels.Badge(), Figure(i + 1) },
                new SceneObject("Text", Place.At(84, 8, width - 84, levelHeight - 8)) { levels[i] },
            });
        foreach (var level in levels) (level.BestFit, level.SmallestSize) = (true, 30);
        var view = new ScrollView { Content = strip, Vertical = false, Inertia = false };
        SceneObject left = Turner("Before", Place.AtBottom(inset, 152, mark, mark), -1),
            right = Turner("Next", Place.AtBottomRight(inset, 152, mark, mark), 1);
        equipLevelScroll = new() { scrollView = view, m_leftImage = left, m_rightImage = right };
        return gearPart = new("Gear", Place.All())
        {
            new SceneObject("Owned", Place.At(inset, 34, width, 60)) { owned }, Panels.Divider(Place.At(inset, 108, width, 2.5f)),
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
            var control = Controls.Disc(name, place, "chevron", () => equipLevelScroll.Turn(pages));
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

    void ScrollTo(int page)
    {
        var room = ((RectTransform)list.Transform).Rect.Height;
        var hidden = list.Content!.Rect.Height - room;
        var start = page == 0 ? 0 : -((RectTransform)gearHeading.Transform).LocalPosition.Y - headingHeight / 2;
        list.VerticalPosition = 1 - Math.Clamp(start / Math.Max(hidden, 1), 0, 1);
    }

    /// <summary>Shows a hero or a piece of gear; other things have no page.</summary>
    public void Select(int id, HandBookPage kind)
    {
        if (kind is not (HandBookPage.Hero or HandBookPage.Equip)) return;
        selectedKind = kind;
        if (kind == HandBookPage.Hero) selectedHeroId = id;
        else selectedEquipId = id;
        equipLevelScroll.SetPagingEnabled(true);
        if (!isOpen) return;
        UiSounds.Post("UI/Handbook/Page");
        falling.SetVisible(false, instant: true);
        falling.SetVisible(true, instant: false);
        Refresh();
    }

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

        var isHero = selectedKind == HandBookPage.Hero;
        (heroPage.selected, gearPage.selected) = (isHero, !isHero);
        (heroPart.Active, gearPart.Active, face.Object.Active, picture.Object.Active) = (isHero, !isHero, isHero, !isHero);
        if (isHero && HeroInfo.Instance.Find(selectedHeroId) is { } chosen) ShowHeroDetail(player, chosen);
        else if (!isHero && EquipInfo.Instance.Find(selectedEquipId) is { } piece) ShowEquipDetail(player, piece);
    }

    void ShowHeroDetail(PlayerData player, HeroInfoItem hero)
    {
        var (likeness, isThere, canCall) =
            (Portraits.Of(hero.number), player.FindHarbingerByConfigId(hero.number) is not null, HandBookManager.CanCall(player, hero));
        cloth.cloth = likeness.cloth;
        title.Colour = likeness.cloth.letters;
        HandBookCell.PaintFace(face, likeness, isThere || canCall);
        (title.words, story.words) = (hero.Name, $"HANDBOOK/HERO/{hero.number}/TEXT");
        for (var i = 0; i < traits.Length; i++)
        {
            var trait = i < hero.Traites.Count ? hero.Traites[i]!.list[0] : 0;
            traits[i].name.words = trait > 0 ? $"TABLE/TRAIT/{trait}/NAME" : i == 0 ? "UI/HandBook/EmptyTraites" : "";
            traits[i].wakes.words = trait > 0 ? hero.TraitesLockDesc[i] : "";
            traits[i].text.words = trait > 0 ? $"TABLE/TRAIT/{trait}/TEXT" : "";
            traits[i].text.Object.Active = isThere;
            var line = traits[i].name.Object.Parent!;
            line.Get<UIClickable>()!.Enabled = trait > 0 && !isThere;
            var place = (RectTransform)line.Transform;
            var step = traitHeight + (isThere ? traitText : 0);
            place.AnchoredPosition = place.AnchoredPosition with { Y = -firstTrait - i * step - traitHeight / 2 };
        }
        callPart.Active = !isThere;
        SetCardHeight(isThere ? cardHeight - callHeight + traits.Length * traitText : cardHeight);
        if (isThere) return;
        var (count, needed, island) = (HandBookManager.RibbonsOf(player, hero), HandBookManager.RibbonsToCall,
            HandBookManager.IslandOf(hero));
        (bar.Parts, bar.Amount, bar.Object.Active) = (needed, Math.Min(count / (float)needed, 1), island is null);
        joins.Object.Active = island is not null;
        if (island is not null) joins.words = new Words("HANDBOOK/JOINS").With("ISLAND", island.Name);
        (ribbon.Sprite, ribbons.words) = (Pictures.Named($"hero-{hero.number}-ribbon"), Words.Plain($"{count}/{needed}"));
        callButton.disabled = !canCall;
    }

    void ShowEquipDetail(PlayerData player, EquipInfoItem piece)
    {
        var isOwned = HandBookManager.IsEquipOwned(player, piece);
        var item = ItemInfo.Instance.Find(piece.Levels[0])!;
        (cloth.cloth, title.Colour) = (leather, Palette.paper);
        (title.words, picture.Sprite, picture.Colour) = (item.Name, Pictures.Named(item.Icon), isOwned
            ? Colour.White : HandBookCell.lockedColor);
        owned.words = isOwned ? "UI/Common/AlreadyHave" : "UI/Common/DontHave";
        for (var i = 0; i < levels.Length; i++)
        {
            levels[i].Object.Parent!.Active = i < piece.Levels.Count;
            if (i < piece.Levels.Count) levels[i].words = ItemInfo.Instance.Find(piece.Levels[i])!.Describe;
        }
        SetCardHeight(cardHeight - 40);
    }

    /// <summary>Lets a card that has less to say stand lower, with whoever is behind it.</summary>
    void SetCardHeight(float needed)
    {
        stand.AnchoredPosition = new(0, needed - cardHeight);
        var card = (RectTransform)stand.Object.Child("Card")!.Transform;
        card.SizeDelta = card.SizeDelta with { Y = needed };
    }
}
