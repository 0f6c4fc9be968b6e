using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>The card of one thing in the collection, with a row for each of its levels.</summary>
public sealed class InfoPanel : Component
{
    const float inset = 60, row = 116, cell = 176, priceWidth = 124, textInset = 8;

    /// <summary>What the sign for voyages takes of the line that it stands before.</summary>
    const float signRoom = 60;

    const int mostLevels = 3;

    /// <summary>How far aside another thing comes in from.</summary>
    const float slide = 20;

    readonly Label heading = new()
    {
        Size = Lettering.islandName, Weight = FontWeight.Black, Colour = Palette.ink, Alignment = TextAlignment.MiddleLeft,
        BestFit = true, SmallestSize = 36,    // a long word is not torn
    };

    Image picture = null!;
    CanvasGroup pictureGroup = null!;
    Rows<Level> levels = null!;
    SceneObject wear = null!, wearer = null!, sail = null!;

    /// <summary>Holds all that is about the thing. Another one slides in from the side on which it lies in the list.</summary>
    readonly CanvasGroup about = new();

    readonly RectTransform sheet = Place.All();
    readonly AgentStateRoot motions = new(1);
    readonly TargetAnimator<Vector2> sliding;
    Banner pennant = null!;

    InfoPanel() => sliding = new("Slide", () => sheet.AnchoredPosition, Slide, motions.rootState, LerpTowardsVector2.standard);

    /// <summary>The button below, if it can be pressed now.</summary>
    public UIClickable? offered => wear is { Active: true } && wear.Get<UIClickable>() is { disabled: false } button ? button : null;

    /// <summary>Whether the thing can come along on a voyage.</summary>
    readonly Label startingItemInfo = Lettering.Plain(default, Lettering.note, Palette.softInk, TextAlignment.MiddleCentre);

    readonly RectTransform startWords = Place.All();

    /// <summary>What a level does, or that nobody has seen it yet.</summary>
    sealed class Level : Component
    {
        public readonly Label text = new() { Size = 38, Colour = Palette.ink, Alignment = TextAlignment.MiddleLeft },
            number = Lettering.Name(default, 38);
        public readonly RoundedBox disc = Panels.Badge();
        readonly RectTransform textPlace = Place.Between(88, 0, textInset);
        readonly LayoutElement room = new() { PreferredSize = new(-1, row) };
        float width;

        /// <summary>The height that the row may take: all levels share that of the card.</summary>
        float highest = row;

        Prizes price = null!;
        Label unknownPrice = null!;

        public static Level Make(float width)
        {
            const float letters = 40;
            var level = new Level
            {
                width = width, unknownPrice = Lettering.Plain(Words.Plain("?"), 38, Palette.softInk, TextAlignment.MiddleRight),
            };
            (level.text.BestFit, level.text.SmallestSize) = (true, 28);
            level.text.Localized += level.Grow;
            var prices = Prizes.Build(Place.AtRight(0, 0, priceWidth, row), letters,
                new ColumnLayout { Spacing = 8, Alignment = new(1, 0.5f) }, out level.price);
            _ = new SceneObject("Level", new RectTransform { SizeDelta = new(0, row) })
            {
                level, level.room, Panels.Divider(Place.AcrossTop(0, 0, 2.5f)),
                new SceneObject("Disc", RectTransform.At(new(0, 0.5f), new(60)))
                {
                    level.disc, new SceneObject("Number", Place.All()) { level.number },
                },
                new SceneObject("Text", level.textPlace) { level.text }, prices,
                new SceneObject("Unknown price", Place.AtRight(0, 0, priceWidth, row)) { level.unknownPrice },
            };
            return level;
        }

        public void Show(HeroUpgradeDefinition definition, int index, int known)
        {
            var isReached = index < known;
            text.words = isReached ? definition.DescriptionAt(index)
                : index == 0 ? definition.upgradeType.unknownDescriptionTerm : "META_INVENTORY/UNKNOWN/UPGRADE_TEXT";
            text.Colour = isReached ? Palette.ink : Palette.softInk;
            (disc.Colour, number.Colour) = isReached ? (Palette.ink, Palette.paper) : (Palette.shadedPaper, Palette.softInk);
            number.words = Words.Plain($"{index + 1}");
            disc.Object.Active = definition.numLevels > 1;    // what has one level only needs no number
            var price = PriceOf(definition, index);
            this.price.Object.Active = isReached && price.Length > 0;
            unknownPrice.Object.Active = !isReached && price.Length > 0;
            this.price.Show(price.Select(ShowResData.Create));
            (textPlace.OffsetMin, textPlace.OffsetMax) =
                (new(definition.numLevels > 1 ? 88 : 0, textInset), new(price.Length > 0 ? -priceWidth - 12 : 0, -textInset));
            highest = Math.Max(row, mostLevels * row / Math.Max(definition.numLevels, 1));
            Grow();
        }

        /// <summary>Makes the row as high as its text.</summary>
        void Grow()
        {
            var needed = text.Measure(width - textPlace.OffsetMin.X + textPlace.OffsetMax.X).Y + 2 * textInset;
            room.PreferredSize = new(-1, Math.Clamp(needed, row, highest));
        }

        /// <summary>What a level costs: on a voyage its own coins, else what the server wants.</summary>
        static Thing[] PriceOf(HeroUpgradeDefinition definition, int level)
        {
            if (Profile.campaign is { isVoyage: true })
                return definition.CostAt(level) is > 0 and var coins ? [Thing.Resource(Proto.ResourceId.Gold, coins)] : [];
            var price = definition.typeEnum switch
            {
                HeroUpgradeTypeEnum.Skill => Prices.OfSkill(definition.ConfigId, level),
                HeroUpgradeTypeEnum.Item when level > 0 => Prices.OfGear(definition.ConfigId, level),
                _ => null,
            };
            return [.. (price ?? []).Where(static thing => thing.count > 0)];
        }
    }

    public static SceneObject Build(RectTransform place, Action wear, out InfoPanel panel)
    {
        var width = place.SizeDelta.X - 2 * inset;
        panel = new() { pictureGroup = new() };
        var icon = Marks.Icon(new() { SizeDelta = new(cell * 0.72f) }, "rune");
        panel.picture = icon.Get<Image>()!;
        icon.Add(panel.pictureGroup);
        var rows = new SceneObject("Levels", Place.AcrossTop(inset, 262, mostLevels * row)) { new ColumnLayout { StretchesWidth = true } };
        panel.levels = new(rows, () => Level.Make(width));
        panel.wear = Controls.Button("Wear", Place.AtBottom(inset, 50, width, 112),
            "UI/HERO_MANAGEMENT/EQUIP_ITEM", wear, leads: true, size: Lettering.mainButton);
        panel.sail = Sail(Place.AtBottom(inset, 178, 44, 44));
        var hanging = Banner.Hanging(Place.InMiddle(cell * 0.72f, cell * 0.78f), Cloth.tide);
        panel.pennant = hanging.Get<Banner>()!;
        panel.wearer = Portrait.Disc(RectTransform.At(new(0, 0.5f), new(80), new(24, 0)), default);
        panel.wear.Child("Face/Content")!.Add(panel.wearer);
        return new("Info", place)
        {
            panel, Panels.Sheet(Panels.largeRadius),
            new SceneObject("About", panel.sheet)
            {
                panel.about, new SceneObject("Picture", Place.At(inset, 56, cell, cell)) { Panels.Cell(), hanging, icon },
                new SceneObject("Name", Place.At(inset + cell + 32, 56, width - cell - 32, cell)) { panel.heading },
                rows, panel.wear, panel.sail,
                new SceneObject("Start", Place.AtBottom(inset, 172, width, 56))
                {
                    new SceneObject("Words", panel.startWords) { panel.startingItemInfo },
                },
            },
        };
    }

    /// <summary>Marks what can come along on a voyage.</summary>
    internal static SceneObject Sail(RectTransform place) => new("Sail", place)
    {
        Panels.Badge(rim: 4), Marks.Mark(Place.All(8), "sail", Palette.paper),
    };

    void Slide(Vector2 value)
    {
        sheet.AnchoredPosition = value;
        about.Alpha = 1 - Math.Min(value.Length() / slide, 1);
    }

    protected override void OnUpdate() => motions.UpdateStates();

    /// <param name="from">The way from the thing that was shown before.</param>
    public void ComeFrom(Vector2 from)
    {
        if (from.Equals(Vector2.Zero)) return;
        sliding.ApplyAndPlay(slide * from.Normalised());
    }

    /// <param name="known">The best level that the player has seen; 0 for none.</param>
    /// <param name="hero">Who could wear it, if anybody.</param>
    /// <param name="pennantTone">The colours of a trait's pennant.</param>
    public void Show(HeroUpgradeDefinition definition, int known, HarbingerData? hero, Tone? pennantTone)
    {
        heading.words = known > 0 ? definition.nameTerm : definition.upgradeType.unknownNameTerm;
        (picture.Sprite, pictureGroup.Alpha) = (definition.icon, known > 0 ? 1 : 0.43f);
        picture.Colour = pennantTone is null ? Colour.White : Palette.paper;
        pennant.Object.Active = pennantTone is not null;
        if (pennantTone is { } tone) pennant.cloth = new(tone, null!);
        levels.Show(Enumerable.Range(0, definition.numLevels), static index => index,
            (level, index) => level.Show(definition, index, known));
        wear.Active = wearer.Active = hero is not null;
        var (kind, canStart, isStarting) =
            (definition.upgradeType, definition.canBeStartingItem, Profile.user.inventory.IsStarting(definition));
        startingItemInfo.Object.Active = hero is not null || canStart;
        sail.Active = hero is null && canStart && isStarting;
        startWords.OffsetMin = new(sail.Active ? signRoom : 0, 0);
        startingItemInfo.Colour = sail.Active ? Palette.ink : Palette.softInk;
        // What is for good is said first
        startingItemInfo.words = hero is not null ? Lessons.KeepsIt(hero.name)
            : isStarting ? kind.startItemUnlockedTerm : kind.startItemLockedTerm;
        if (hero is null) return;
        wearer.GetBelow<Portrait>(inactive: true)!.likeness = Portraits.Of(hero.Id);
        wear.GetBelow<Label>(inactive: true)!.words = "UI/HERO_MANAGEMENT/EQUIP_ITEM";
        wear.Get<UIClickable>()!.disabled = false;
    }

    /// <summary>Offers to take something along on a voyage, or to leave it at home.</summary>
    /// <param name="isAlong">Whether it comes along already.</param>
    /// <param name="isAlike">Whether it could take the place of what comes along.</param>
    /// <param name="isStarting">Whether voyages can begin with it.</param>
    /// <param name="isOpen">Whether the hero has use for it.</param>
    public void OfferToBring(HeroUpgradeDefinition definition, bool isAlong, bool isAlike, bool isStarting, bool isOpen)
    {
        var isTrait = definition.typeEnum == HeroUpgradeTypeEnum.Trait;
        wear.Active = isAlike;
        wear.Get<UIClickable>()!.disabled = !isStarting || !isOpen;
        wear.GetBelow<Label>(inactive: true)!.words = (isAlong, isTrait) switch
        {
            (true, true) => "UI/HERO_MANAGEMENT/UNASSIGN_TRAIT",
            (true, false) => "UI/HERO_MANAGEMENT/UNEQUIP_ITEM",
            (false, true) => "UI/HERO_MANAGEMENT/ASSIGN_TRAIT",
            _ => "UI/HERO_MANAGEMENT/EQUIP_ITEM",
        };
    }
}
