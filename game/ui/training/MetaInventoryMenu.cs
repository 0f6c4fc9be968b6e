namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The collection: all gear, skills and traits that there are, and what the player knows of them. He can dress a hero from here, and choose
/// what comes along on a voyage.
/// </summary>
public sealed class MetaInventoryMenu : PlayerScreen
{
    const float inset = 60, step = 152, listWidth = 1328, cardWidth = 712, height = 848, gap = 24;

    /// <summary>A kind of things, and where it stands in the list.</summary>
    readonly record struct Group(HeroUpgradeTypeEnum kind, Words title, float top, float left = inset);

    static readonly Group[] groups =
    [
        new(HeroUpgradeTypeEnum.Item, "UPGRADES/TYPES/ITEM/NAME", 28), new(HeroUpgradeTypeEnum.Skill, "COLLECTION/SKILLS", 240),
        new(HeroUpgradeTypeEnum.Trait, "COLLECTION/TRAITS", 452),
        new(HeroUpgradeTypeEnum.Consumable, "UPGRADES/TYPES/CONSUMABLE/NAME", 240, inset + 5 * step),
    ];

    readonly List<InventoryToken> tokens = [];
    readonly List<(HeroUpgradeTypeEnum kind, Label count)> counts = [];

    /// <summary>What is met on voyages only.</summary>
    readonly SceneObject onVoyages = new("On voyages", Place.All());

    SceneObject list = null!;
    InfoPanel panel = null!;
    InventoryToken chosen = null!;
    HarbingerData? hero;
    Action<int>? wear;

    /// <summary>What would come along on a voyage, and who is told of another choice. Null if it is taken out.</summary>
    HeroUpgradeDefinition? currentDefinition;

    Action<HeroUpgradeDefinition?>? resultCallback;

    /// <summary>What would change nothing for the hero.</summary>
    IReadOnlyCollection<HeroUpgradeDefinition?> useless = [];

    public static SceneObject Build()
    {
        var menu = new MetaInventoryMenu { tallBody = new(listWidth, 2 * height + gap) };
        menu.list = new("Things", Place.At(0, 0, listWidth, height)) { Panels.Sheet(Panels.largeRadius), menu.onVoyages };
        Screens.Sound(menu, "Amb/Codec");
        menu.focusChanged += menu.FollowFocus;
        var card = InfoPanel.Build(Place.At(listWidth + gap, 0, cardWidth, height), menu.Wear, out menu.panel);
        card.Add(new TallPlace(Place.At((listWidth - cardWidth) / 2, height + gap, cardWidth, height)));
        return Screens.Full("Collection", menu, "COLLECTION/TITLE", menu.list, card);
    }

    void Fill(Group group)
    {
        const int usual = 8, rows = 2;
        var place = group.kind == HeroUpgradeTypeEnum.Consumable ? onVoyages : list;
        var (title, count) = (Lettering.Name(group.title, 50), Lettering.Plain(default, colour: Palette.softInk));
        title.BestFit = count.BestFit = false;
        place.Add(new SceneObject("Title", Place.At(group.left, group.top, 800, 64))
        {
            new RowLayout { Spacing = 22, Alignment = new(0, 0.5f) },
            new SceneObject("Name", new RectTransform()) { title }, new SceneObject("Count", new RectTransform()) { count },
        });
        counts.Add((group.kind, count));
        var things = HeroUpgrades.All.Where(upgrade => upgrade.typeEnum == group.kind
            && (upgrade.typeEnum != HeroUpgradeTypeEnum.Trait || upgrade.infoSprite is not null)).ToList();
        var inRow = Math.Max(usual, (things.Count + rows - 1) / rows);
        foreach (var (i, thing) in things.Index())
        {
            var (x, y) = (group.left + 8 + i % inRow * step * usual / inRow, group.top + 80 + i / inRow * 140);
            var where = Place.At(x, y, InventoryToken.size, InventoryToken.size);
            var token = InventoryToken.Make(thing, where, (float)i / things.Count, Choose);
            tokens.Add(token);
            place.Add(token.Object);
        }
    }

    public override void OpenMenu()
    {
        if (tokens.Count == 0)    // the tables come later than the screens
        {
            foreach (var group in groups) Fill(group);
            chosen = tokens[0];
        }
        if (currentDefinition is null && chosen.Object.Parent == onVoyages) chosen = tokens[0];    // that one isn't seen now
        base.OpenMenu();
    }

    /// <param name="hero">Who could wear what is chosen.</param>
    /// <param name="wear">Told of the thing that he shall wear.</param>
    public void Open(HarbingerData hero, Action<int> wear)
    {
        (this.hero, this.wear) = (hero, wear);
        UiSounds.Post("UI/Menu/Inventory");
        OpenMenu();
    }

    /// <summary>Lets the player choose something else that comes along on a voyage, or nothing.</summary>
    /// <param name="useless">What would change nothing for the hero.</param>
    public void OpenFor(HeroUpgradeDefinition current, IReadOnlyCollection<HeroUpgradeDefinition?> useless,
        Action<HeroUpgradeDefinition?> callback)
    {
        (hero, currentDefinition, resultCallback, this.useless) = (null, current, callback, useless);
        OpenMenu();
        Look(tokens.Find(token => token.definition == current) ?? tokens[0]);
    }

    public override void CloseMenu()
    {
        base.CloseMenu();
        (currentDefinition, resultCallback) = (null, null);
    }

    protected override void Show(PlayerData player)
    {
        onVoyages.Active = currentDefinition is not null;
        var levels = tokens.ToDictionary(static token => token, token => Collection.LevelOf(player, token.definition));
        foreach (var (token, level) in levels) token.Show(level > 0, token == chosen, Profile.user.inventory.IsStarting(token.definition));
        foreach (var (kind, count) in counts)
        {
            var all = levels.Where(one => one.Key.definition.typeEnum == kind).ToList();
            count.words = Words.Plain($"{all.Count(static one => one.Value > 0)}/{all.Count}");
        }
        panel.Show(chosen.definition, levels[chosen], Owned(player) is not null ? hero : null, chosen.tone);
        if (currentDefinition is not { } current) return;
        panel.OfferToBring(chosen.definition, isAlong: chosen.definition == current,
            isAlike: chosen.definition.canBeStartingItem && IsTrait(chosen.definition) == IsTrait(current),
            Profile.user.inventory.IsStarting(chosen.definition), isOpen: !useless.Contains(chosen.definition));

        static bool IsTrait(HeroUpgradeDefinition definition) => definition.typeEnum == HeroUpgradeTypeEnum.Trait;
    }

    /// <summary>The chosen gear, if it lies there for a hero who has none.</summary>
    ItemData? Owned(PlayerData player) => hero is { equip: null } && chosen.definition.typeEnum == HeroUpgradeTypeEnum.Item
        ? player.GetItemsSorted().FindLast(item => item.Id / 100 == chosen.definition.ConfigId && item is { Id: > 100, count: > 0 }) : null;

    /// <summary>The first press shows a thing. With keys or a gamepad, which have shown it already, it takes the thing along.</summary>
    void Choose(InventoryToken token)
    {
        var isSeen = token == chosen && token.Get<UINavigable>() is { hasFocus: true };
        if (isSeen && resultCallback is not null && panel.offered is not null)
        {
            Wear();
            return;
        }
        UiSounds.Post(token == chosen ? UiSounds.error : UiSounds.ClickSound());    // that one is seen already
        Look(token);
    }

    void Look(InventoryToken token)
    {
        if (token != chosen) panel.ComeFrom((token.Transform.Position - chosen.Transform.Position).XY());
        chosen = token;
        Refresh();
    }

    /// <summary>Whatever gets the focus is shown at once.</summary>
    void FollowFocus(IUINavigable? control)
    {
        if (control?.transform.Object.Get<InventoryToken>() is { } token && token != chosen) Look(token);
    }

    protected override IUINavigable? GetDefaultFocus() =>
        focus is { isNavigable: true } || previousFocus is { isNavigable: true } ? base.GetDefaultFocus() : chosen.Get<UINavigable>();

    void Wear()
    {
        if (resultCallback is { } choose)
        {
            var wanted = chosen.definition == currentDefinition ? null : chosen.definition;
            if (wanted is null) UiSounds.Post(UiSounds.back);
            else AudioEventWrapper.PostEvent(wanted.uiPurchaseAudioId);
            CloseMenu();
            choose(wanted);
            return;
        }
        if (DataManager.Player is not { } player || Owned(player) is not { } item) return;
        CloseMenu();
        wear?.Invoke(item.Id);
    }
}
