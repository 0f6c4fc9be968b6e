using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>Says where the player can find a hero's ribbons, a piece of gear or a thing, and leads there.</summary>
public sealed class ItemObtainUI : UIScreen
{
    const float width = 900, row = 104;

    /// <summary>Where each way leads. A way without a line is not shown.</summary>
    static readonly Dictionary<ObtainPath, (string mark, Words title, Action go)> ways = new()
    {
        [ObtainPath.Level] = ("ship", "UI/Handbook/Obtain/1", GoToChart),
        [ObtainPath.Shop] = ("shop", "UI/Main/Shop", static () => SuperUpgradeMenuShopContainer.instance.OpenMenu()),
        [ObtainPath.Task] = ("tally", "UI/Handbook/Obtain/2", static () => NewsMenu.instance.OpenTasks()),
        [ObtainPath.WarToken] = ("ship", "UI/WarToken/WarToken", static () => NewsMenu.instance.OpenMenu()),
        [ObtainPath.SignIn] = ("loaf", "sign in", static () => SignInUIContainer.instance.OpenMenu()),
    };

    Image picture = null!;
    Label thingName = null!;
    Rows<ListRow> rows = null!;

    public static SceneObject Build()
    {
        var menu = new ItemObtainUI { thingName = Lettering.Name(default, Lettering.islandName) };
        var icon = Marks.Icon(Place.InMiddle(180, 180, 210), "coin");
        menu.picture = icon.Get<Image>()!;
        var list = Panels.ScrollList(Place.InMiddle(width - 2 * Panels.largeInset, 3 * row, -150));
        menu.rows = new(list.Child("Rows")!, ListRow.Maker(row));
        return Screens.Dialog("Find", menu, new(width, 720),
            icon, new SceneObject("Name", Place.InMiddle(width - 2 * Panels.largeInset, 90, 70)) { menu.thingName }, list);
    }

    /// <param name="id">The row in the table of its kind.</param>
    public static void ShowObtainUI(int id, HandBookPage page)
    {
        if (ItemOf(id, page) is { } item) ItemObtainUI.instance.Show(item);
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

    void Show(ItemInfoItem item)
    {
        (picture.Sprite, thingName.words) = (Pictures.Named(item.Icon), item.Name);
        rows.Show(item.GetPath.Select(static path => (ObtainPath)path).Where(ways.ContainsKey), static path => (long)path, (row, path) =>
        {
            (row.mark.Sprite, row.words.words) = (Pictures.Named(ways[path].mark), ways[path].title);
            row.press = () =>
            {
                CloseMenu();
                ways[path].go();
            };
        });
        OpenMenu();
    }

    /// <summary>Leaves all that was opened over the chart, where the islands are chosen.</summary>
    static void GoToChart()
    {
        while (UIManager.Instance.topMenu is { _wantsBackButton: true } menu) menu.CloseMenu();
    }
}
