using System.Globalization;
using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>A line of the market's goods: what it is, what it is worth, and what it takes.</summary>
public sealed class ShopResourceInfo : Component
{
    public const int shop = 1;

    const float height = 136, cell = 100, button = 168;

    Image picture = null!;
    Label amount = null!, worth = null!;
    int goods;

    public ShopBoxInfo box = null!;
    ShowResData? thing;

    public static ShopResourceInfo Build()
    {
        var row = new ShopResourceInfo
        {
            amount = Lettering.Name(Words.Plain(""), Lettering.figure, alignment: TextAlignment.MiddleLeft),
            worth = Lettering.Plain(default, Lettering.note, Palette.softInk),
        };
        var (icon, ground) = (Marks.Icon(Place.All(16), "coin"), Panels.Cell());
        row.picture = icon.Get<Image>()!;
        _ = new SceneObject("Goods", new RectTransform { SizeDelta = new(0, height) })
        {
            row, new LayoutElement { PreferredSize = new(-1, height) },
            BaseItemManager.Explaining(new("Cell", Place.At(0, 8, cell, cell)) { ground, icon, Controls.TouchArea(new(cell)) }, ground,
                () => row.thing),
            new SceneObject("Amount", Line(top: 6, 56)) { row.amount },
            new SceneObject("Worth", Line(top: 60, 50)) { row.worth },
            ShopBoxInfo.Build(Place.AtRight(24, 16, button, 84), () => new BuyGoodsCommand(shop, row.goods), out row.box),
        };
        return row;

        static RectTransform Line(float top, float height) => new()
        {
            AnchorMin = new(0, 1), AnchorMax = Vector2.One, OffsetMin = new(cell + 22, -top - height), OffsetMax = new(-button - 40, -top),
        };
    }

    public void ShowGoods(PlayerData player, GoodInfoItem row)
    {
        (goods, var bought) = (row.number, player.sales.GetValueOrDefault(row.number));
        var parcel = ProduceInfo.Instance.Find(row.Awards[0])!;
        var entry = parcel.Product[0]!.list;
        var isHarvest = (ERewardType)entry[0] == ERewardType.TimeGold;
        thing = ShowResData.Create(isHarvest
            ? Thing.Resource(ResourceId.Gold, BaseItemPoolItem.CountOf(new RewardInfoRecord(parcel, 0))) : Thing.Read(entry));
        picture.Sprite = Pictures.Named(thing.icon ?? "");
        amount.Value = Numerals.Count(thing.count);

        var isFilm = row.isPaidByFilm;
        if (isFilm) box.ShowFilm(Film.Parcel, PrivilegeManager.HasPrivilege(PrivilegeKind.SkipAD) ? "Receive" : Words.Plain(""));
        else box.ShowPrice(player, Thing.Read(row.Cost));
        if (row.LimitTimes > 0 && bought >= row.LimitTimes) box.SellOut();
        if (isFilm || row.LimitTimes > 0) worth.words = TimesLeft(isFilm ? ADManager.TimesLeft(Film.Parcel) : row.LimitTimes - bought);
        else if (isHarvest && thing.count > parcel.leastCoins)
            worth.words = new Words("UI/Shop/Gold").With("Timer", Number(entry[1] / 3600));
        else if (thing.entryType == ERewardType.ResourceType && thing.Id == (int)ResourceId.Physical && Prices.OfBattle.count > 0)
            worth.words = new Words("MARKET/FOR_BATTLES").With("Count", Number(thing.count / Prices.OfBattle.count));
        else worth.words = thing.name ?? "";
    }

    static string Number(long number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>Says how often something can still be had today.</summary>
    public static Words TimesLeft(int times) => Words.Plain(LocalizationHelpers.Translate("TheDaySurplusCount") + Number(times));
}
