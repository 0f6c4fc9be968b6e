namespace Varnhold.Skerrywar.UI;

/// <summary>All gear, skills and traits that there are, and what the player knows of them. He can dress a hero from here.</summary>
public sealed class MetaInventoryMenu : PlayerScreen
{
    const float inset = 60, step = 152, listWidth = 1328, cardWidth = 712, height = 848;

    /// <summary>A kind of things, and where it stands in the list.</summary>
    readonly record struct Group(HeroUpgradeTypeEnum kind, Words title, float top);

    static readonly Group[] groups =
    [
        new(HeroUpgradeTypeEnum.Item, "UPGRADES/TYPES/ITEM/NAME", 28), new(HeroUpgradeTypeEnum.Skill, "COLLECTION/SKILLS", 240),
        new(HeroUpgradeTypeEnum.Trait, "COLLECTION/TRAITS", 452),
    ];

    readonly List<InventoryToken> tokens = [];
    readonly List<(HeroUpgradeTypeEnum kind, Label count)> counts = [];
    SceneObject list = null!;
    InfoPanel panel = null!;
    InventoryToken chosen = null!;
    HarbingerData? hero;
    Action<int>? wear;

    public static SceneObject Build()
    {
        var menu = new MetaInventoryMenu();
        menu.list = new("Things", Place.At(0, 0, listWidth, height)) { Panels.Sheet(Panels.largeRadius) };
        return Screens.Full("Collection", menu, "COLLECTION/TITLE", menu.list,
            InfoPanel.Build(Place.At(listWidth + 24, 0, cardWidth, height), menu.Wear, out menu.panel));
    }

    void Fill(Group group)
    {
        const int inRow = 8;
        var (title, count) = (Lettering.Name(group.title, 50), Lettering.Plain(default, colour: Palette.softInk));
        title.BestFit = count.BestFit = false;
        list.Add(new SceneObject("Title", Place.At(inset, group.top, 800, 64))
        {
            new RowLayout { Spacing = 22, Alignment = new(0, 0.5f) },
            new SceneObject("Name", new RectTransform()) { title }, new SceneObject("Count", new RectTransform()) { count },
        });
        counts.Add((group.kind, count));
        var things = HeroUpgrades.All.Where(upgrade => upgrade.typeEnum == group.kind
            && (upgrade.typeEnum != HeroUpgradeTypeEnum.Trait || upgrade.infoSprite is not null)).ToList();
        foreach (var (i, thing) in things.Index())
        {
            var token = InventoryToken.Make(thing,
                Place.At(inset + 8 + i % inRow * step, group.top + 80 + i / inRow * 140, InventoryToken.size, InventoryToken.size),
                (float)i / things.Count, Choose);
            tokens.Add(token);
            list.Add(token.Object);
        }
    }

    public override void OpenMenu()
    {
        if (tokens.Count == 0)    // the tables come later than the screens
        {
            foreach (var group in groups) Fill(group);
            chosen = tokens[0];
        }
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

    protected override void Show(PlayerData player)
    {
        var levels = tokens.ToDictionary(static token => token, token => Collection.LevelOf(player, token.definition));
        foreach (var (token, level) in levels) token.Show(level > 0, token == chosen);
        foreach (var (kind, count) in counts)
        {
            var all = levels.Where(one => one.Key.definition.typeEnum == kind).ToList();
            count.words = Words.Plain($"{all.Count(static one => one.Value > 0)}/{all.Count}");
        }
        panel.Show(chosen.definition, levels[chosen], Owned(player) is not null ? hero : null);
    }

    /// <summary>The chosen gear, if it lies there for a hero who has none.</summary>
    ItemData? Owned(PlayerData player) => hero is { equip: null } && chosen.definition.typeEnum == HeroUpgradeTypeEnum.Item
        ? player.GetItemsSorted().FindLast(item => item.Id / 100 == chosen.definition.ConfigId && item is { Id: > 100, count: > 0 }) : null;

    void Choose(InventoryToken token)
    {
        UiSounds.Post(UiSounds.ClickSound());
        chosen = token;
        Refresh();
    }

    void Wear()
    {
        if (DataManager.Player is not { } player || Owned(player) is not { } item) return;
        CloseMenu();
        wear?.Invoke(item.Id);
    }
}
