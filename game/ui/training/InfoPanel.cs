namespace Varnhold.Skerrywar.UI;

/// <summary>The card of one thing in the collection, with a row for each of its levels.</summary>
public sealed class InfoPanel : Component
{
    const float inset = 60, row = 116, cell = 176;

    readonly Label heading = new()
    {
        Size = Lettering.islandName, Weight = FontWeight.Black, Colour = Palette.ink, Alignment = TextAlignment.MiddleLeft,
    };

    Image picture = null!;
    CanvasGroup pictureGroup = null!;
    Rows<Level> levels = null!;
    SceneObject wear = null!, wearer = null!;

    /// <summary>Whether the thing can come along on a voyage.</summary>
    readonly Label startingItemInfo = Lettering.Plain(default, Lettering.note, Palette.softInk, TextAlignment.MiddleCentre);

    /// <summary>What a level does, or that nobody has seen it yet.</summary>
    sealed class Level : Component
    {
        public readonly Label text = new() { Size = 38, Colour = Palette.ink, Alignment = TextAlignment.MiddleLeft },
            number = Lettering.Name(default, 38);
        public readonly RoundedBox disc = Panels.Badge();

        public static Level Make()
        {
            var level = new Level();
            _ = new SceneObject("Level", new RectTransform { SizeDelta = new(0, row) })
            {
                level, new LayoutElement { PreferredSize = new(-1, row) }, Panels.Divider(Place.AcrossTop(0, 0, 2.5f)),
                new SceneObject("Disc", RectTransform.At(new(0, 0.5f), new(60)))
                {
                    level.disc, new SceneObject("Number", Place.All()) { level.number },
                },
                new SceneObject("Text", Place.Between(88, 0, 8)) { level.text },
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
        }
    }

    public static SceneObject Build(RectTransform place, Action wear, out InfoPanel panel)
    {
        panel = new() { pictureGroup = new() };
        var icon = Marks.Icon(new() { SizeDelta = new(cell * 0.72f) }, "rune");
        panel.picture = icon.Get<Image>()!;
        icon.Add(panel.pictureGroup);
        var rows = new SceneObject("Levels", Place.AcrossTop(inset, 262, 3 * row)) { new ColumnLayout { StretchesWidth = true } };
        panel.levels = new(rows, Level.Make);
        panel.wear = Controls.Button("Wear", Place.AtBottom(inset, 50, place.SizeDelta.X - 2 * inset, 112),
            "UI/HERO_MANAGEMENT/EQUIP_ITEM", wear,
            leads: true, size: Lettering.mainButton);
        panel.wearer = Portrait.Disc(RectTransform.At(new(0, 0.5f), new(80), new(24, 0)), default);
        panel.wear.Child("Face/Content")!.Add(panel.wearer);
        return new("Info", place)
        {
            panel, Panels.Sheet(Panels.largeRadius),
            new SceneObject("Picture", Place.At(inset, 56, cell, cell)) { Panels.Cell(), icon },
            new SceneObject("Name", Place.At(inset + cell + 32, 56, place.SizeDelta.X - 2 * inset - cell - 32, cell)) { panel.heading },
            rows, panel.wear,
            new SceneObject("Start", Place.AtBottom(inset, 172, place.SizeDelta.X - 2 * inset, 56)) { panel.startingItemInfo },
        };
    }

    /// <param name="known">The best level that the player has seen; 0 for none.</param>
    /// <param name="hero">Who could wear it, if anybody.</param>
    public void Show(HeroUpgradeDefinition definition, int known, HarbingerData? hero)
    {
        heading.words = known > 0 ? definition.nameTerm : definition.upgradeType.unknownNameTerm;
        (picture.Sprite, pictureGroup.Alpha) = (definition.icon, known > 0 ? 1 : 0.43f);
        picture.Colour = definition.typeEnum == HeroUpgradeTypeEnum.Trait ? Palette.ink : Colour.White;
        levels.Show(Enumerable.Range(0, definition.numLevels), static index => index,
            (level, index) => level.Show(definition, index, known));
        wear.Active = wearer.Active = hero is not null;
        startingItemInfo.Object.Active = false;
        if (hero is null) return;
        wearer.GetBelow<Portrait>(inactive: true)!.likeness = Portraits.Of(hero.Id);
        wear.GetBelow<Label>(inactive: true)!.words = "UI/HERO_MANAGEMENT/EQUIP_ITEM";
        wear.Get<UIClickable>()!.disabled = false;
    }

    /// <summary>Offers to take something along on a voyage, or to leave it at home.</summary>
    /// <param name="isAlong">Whether it comes along already.</param>
    /// <param name="isAlike">Whether it could take the place of what comes along.</param>
    /// <param name="isStarting">Whether voyages can begin with it.</param>
    public void OfferToBring(HeroUpgradeDefinition definition, bool isAlong, bool isAlike, bool isStarting)
    {
        var (kind, isTrait) = (definition.upgradeType, definition.typeEnum == HeroUpgradeTypeEnum.Trait);
        startingItemInfo.Object.Active = definition.canBeStartingItem;
        startingItemInfo.words = isStarting ? kind.startItemUnlockedTerm : kind.startItemLockedTerm;
        wear.Active = isAlike;
        wear.Get<UIClickable>()!.disabled = !isStarting;
        wear.GetBelow<Label>(inactive: true)!.words = (isAlong, isTrait) switch
        {
            (true, true) => "UI/HERO_MANAGEMENT/UNASSIGN_TRAIT",
            (true, false) => "UI/HERO_MANAGEMENT/UNEQUIP_ITEM",
            (false, true) => "UI/HERO_MANAGEMENT/ASSIGN_TRAIT",
            _ => "UI/HERO_MANAGEMENT/EQUIP_ITEM",
        };
    }
}
