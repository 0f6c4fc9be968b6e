
namespace Varnhold.Skerrywar.UI;

/// <summary>The chances of all that a chest can hold, with and without better luck. They lie over the market's goods.</summary>
public sealed class ShopPoolProbabilityUIMenu : UIScreen
{
    const float inset = 40, row = 76;

    Rows<ListRow> rows = null!;
    Label chestName = null!;
    SceneObject luck = null!;
    SwitchLook luckSwitch = null!;
    int chest;

    public static SceneObject Build()
    {
        var menu = new ShopPoolProbabilityUIMenu
        {
            TopResource = true,
            chestName = Lettering.Plain(default, Lettering.note, Palette.softInk, TextAlignment.MiddleRight),
        };
        var list = Panels.ScrollList(Place.Within(inset / 2, 130, inset / 2, 110));
        menu.rows = new(list.Child("Rows")!, ListRow.Maker(row));
        var isLucky = Controls.Switch("Switch", Place.AtRight(0, 4, 112, 60), isOn: false, _ => menu.Fill());
        menu.luckSwitch = isLucky.Get<SwitchLook>()!;
        menu.luck = new("Luck", Place.Within(inset, 752, inset, 28))
        {
            new SceneObject("Words", Place.Between(0, 130)) { Lettering.Plain("MARKET/WITH_LUCK") }, isLucky,
        };
        return Screens.Open("Chances", Place.All(), menu,
            new SceneObject("Sheet", Place.All()) { Panels.Sheet(Panels.largeRadius) },
            new SceneObject("Title", Place.AcrossTop(inset, 40, 70))
            {
                Lettering.Name("MARKET/CHANCES", 50, alignment: TextAlignment.MiddleLeft),
            },
            new SceneObject("Chest", Place.AcrossTop(inset, 46, 60)) { menu.chestName }, list, menu.luck);
    }

    public void Open(ShopTreasureChestInfo card)
    {
        chest = card.chest;
        chestName.words = $"MARKET/CHEST/{chest}";
        luck.Active = chest != ShopTreasureChestInfo.barrel;
        luckSwitch.isOn = luck.Active && card.LuckySeconds > 0;
        Fill();
        if (!isOpen) OpenMenu();
    }

    void Fill() => rows.Show(ChestContent.Of(chest, luckSwitch.isOn),
        static content => (long)content.thing.entryType << 32 | (uint)content.thing.Id, static (row, content) =>
        {
            (row.mark.Sprite, row.mark.Colour) = (Pictures.Named(content.thing.icon ?? ""), Colour.White);
            row.words.words = Words.Plain(content.thing.label);
            row.note.Value = Numerals.Percent(content.chance, digits: 2);
            row.press = () => BaseItemManager.Instance.Explain(content.thing, row.mark);
        });
}
