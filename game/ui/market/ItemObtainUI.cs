using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>Where to find something: a hero's ribbons, a piece of gear or a thing. It leads there, too.</summary>
public sealed class ItemObtainUI : UIScreen
{
    const float width = 860, gap = 24, top = 372, inset = Panels.largeInset;

    static SuperUpgradesManager Can => SuperUpgradesManager.Instance;

    /// <summary>Where each way leads, and whether the player may go there now.</summary>
    static readonly Dictionary<ObtainPath, (string picture, Words title, Func<bool> isOpen, Action go)> ways = new()
    {
        [ObtainPath.Level] = ("house", "UI/Handbook/Obtain/1", static () => true, GoToChart),
        [ObtainPath.Shop] = ("chest-gold", "UI/Main/Shop", static () => Can.IsUnlocked(GameFunction.Market)
            && !Stack.Instance.islandState.IsActive,
            static () => SuperUpgradeMenuShopContainer.instance.OpenMenu()),
        [ObtainPath.Task] = ("star", "UI/Handbook/Obtain/2", static () => Can.IsUnlocked(GameFunction.TasksAndTrail),
            static () => NewsMenu.instance.OpenTasks()),
        [ObtainPath.WarToken] = ("ship-own", "UI/WarToken/WarToken",
            static () => Can.IsUnlocked(GameFunction.TasksAndTrail) && ServerClock.MsUntil(DataManager.Player!.warTokenEndTime) > 0,
            static () => NewsMenu.instance.OpenMenu()),
        [ObtainPath.SignIn] = ("days", "sign in", static () => Can.IsUnlocked(GameFunction.LettersAndDays),
            static () => SignInUIContainer.instance.OpenMenu()),
    };

    Image picture = null!;
    SceneObject person = null!;
    Label thingName = null!;
    Rows<ItemObtainPoolCell> rows = null!;
    RectTransform card = null!;

    public static SceneObject Build()
    {
        var menu = new ItemObtainUI { thingName = Lettering.Name(default, Lettering.islandName) };
        var icon = Marks.Icon(Top(110, 170), "coin");
        menu.picture = icon.Get<Image>()!;
        menu.person = new("Hero", Top(122, 136)) { RarityFrame.Build(), Portrait.Disc(Place.All(), default) };
        var list = new SceneObject("Ways", Place.Within(inset, top, inset, inset))
        {
            new ColumnLayout { Spacing = gap, StretchesWidth = true },
        };
        menu.rows = new(list, ItemObtainPoolCell.Make);
        var screen = Screens.Dialog("Find", menu, new(width, 720),
            new SceneObject("Title", Place.AcrossTop(inset, 40, 60))
            {
                Lettering.Plain("HEROES/HOW_TO_GET", colour: Palette.softInk, alignment: TextAlignment.MiddleCentre),
            },
            icon, menu.person, new SceneObject("Name", Place.AcrossTop(inset, 272, 70)) { menu.thingName }, list);
        menu.card = (RectTransform)screen.Child("Card")!.Transform;
        return screen;

        static RectTransform Top(float down, float size) => RectTransform.At(new(0.5f, 1), new(size), new(0, -down));
    }

    /// <param name="id">The row in the table of its kind.</param>
    public static void ShowObtainUI(int id, HandBookPage page)
    {
        if (ItemOf(id, page) is { } item) ItemObtainUI.instance.Show(item, page == HandBookPage.Hero ? HeroInfo.Instance.Find(id) : null);
    }

    /// <summary>The thing that is to be found: for heroes their ribbons, for gear the piece that one begins with.</summary>
    static ItemInfoItem? ItemOf(int id, HandBookPage page) => page switch
    {
        HandBookPage.Hero when HeroInfo.Instance.Find(id) is { } hero => ItemInfo.Instance.Find(hero.ChipId),
        HandBookPage.Equip when EquipInfo.Instance.Find(id) is { } gear && EquipLevelInfo.Instance.Find(gear.Levels[0]) is { } level =>
            ItemInfo.Instance.Find(level.ItemConfigId[0]),
        HandBookPage.Item => ItemInfo.Instance.Find(id),
        _ => null,
    };

    /// <param name="hero">Whose ribbons the thing is, if the player looks for him.</param>
    void Show(ItemInfoItem item, HeroInfoItem? hero)
    {
        (picture.Sprite, thingName.words) = (Pictures.Named(item.Icon), hero?.Name ?? item.Name);
        (picture.Object.Active, person.Active) = (hero is null, hero is not null);
        if (hero is not null)
        {
            person.GetBelow<Portrait>(inactive: true)!.likeness = Portraits.Of(hero.number);
            person.GetBelow<RarityFrame>(inactive: true)!.Show(hero.number);
        }
        var paths = item.GetPath.FindAll(path => (ObtainPath)path switch
        {
            ObtainPath.Level => IsOnIslands(item),
            ObtainPath.SignIn => IsAmongGifts(item),
            _ => true,
        });
        rows.Show(paths, static path => path, (cell, path) =>
        {
            var (shown, title, isOpen, go) = ways[(ObtainPath)path];
            cell.SetPath(shown, title, isOpen(), () =>
            {
                CloseMenu();
                HandBookUI.instance.CloseMenu();
                go();
            });
        });
        card.SizeDelta = new(width, top + paths.Count * (ItemObtainPoolCell.height + gap) - gap + inset);
        OpenMenu();
    }

    /// <summary>Whether islands still bring a thing. Gear lies on a single one, which gives it once.</summary>
    static bool IsOnIslands(ItemInfoItem item) => HandBookManager.IslandWith(ERewardType.ItemType, item.number) is not { } island
        || DataManager.Player!.FindLevelProgress(island.number) is not { Won: true };

    /// <summary>Whether one of the seven gifts that the player has yet to take brings a thing.</summary>
    static bool IsAmongGifts(ItemInfoItem item) => SevenDayInfo.Instance._table.Exists(day =>
        !DataManager.Player!.signIn.receivedDays.Contains(day.number)
            && RewardManager.ThingsIn(day.reward).Exists(gift => gift.entryType == ERewardType.ItemType && gift.Id == item.number));

    /// <summary>Leaves all that was opened over the chart, where the islands are chosen.</summary>
    static void GoToChart()
    {
        while (UIManager.Instance.topMenu is { _wantsBackButton: true } menu)
        {
            menu.OnBack();
            if (menu.isOpen) return;    // on an island, whose line-up goes once the fog has closed
        }
    }
}
