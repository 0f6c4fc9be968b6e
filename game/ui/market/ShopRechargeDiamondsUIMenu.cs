using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>Gems, the month card and the welcome basket, for money. Without a store it says where gems come from instead.</summary>
public sealed class ShopRechargeDiamondsUIMenu : PlayerScreen
{
    const int packs = 6, inARow = 3, welcome = 7;

    readonly ShopRechargeDiamondsItem[] rechargeList = new ShopRechargeDiamondsItem[packs];
    ShopRechargeDiamondsItem monthCard = null!, firstRecharge = null!;

    static bool HasStore => PlatformSdk.Pay is not null;

    public static SceneObject Build()
    {
        const float width = 432, wide = 696, height = 412, gap = 24;
        var menu = new ShopRechargeDiamondsUIMenu
        {
            TopResource = true, tallBody = new(2 * wide + gap, 3 * (height + gap) - gap),
        };
        var slots = new SceneObject[packs + 2];
        for (var i = 0; i < packs; i++)
        {
            var place = Place.At(i % inARow * (width + gap), i / inARow * (height + gap), width, height);
            slots[i] = ShopRechargeDiamondsItem.Build(place, i == 0 ? "gem" : "gems", out menu.rechargeList[i]);
        }
        slots[packs] = ShopRechargeDiamondsItem.Build(Place.AtRight(0, 0, wide, height), "star", out menu.monthCard);
        slots[packs + 1] = ShopRechargeDiamondsItem.Build(Place.AtRight(0, height + gap, wide, height), "purse", out menu.firstRecharge);
        for (var i = 0; i < slots.Length; i++)
        {
            var (inRow, size) = i < packs ? (inARow, width) : (2, wide);
            var step = (2 * wide + gap - size) / (inRow - 1);
            slots[i].Add(new TallPlace(Place.At(i % inARow * step, i / inARow * (height + gap), size, height)));
        }
        return Screens.Full("Gems", menu, "TABLE/RESOURCE/2/NAME", slots);
    }

    public override void OpenMenu()
    {
        if (!HasStore) MessageBoxManagerUIMenu.instance.Show(MessageBoxButtons.ONE, "MARKET/WHERE_GEMS_COME_FROM");
        else if (!isOpen)
        {
            base.OpenMenu();
            new RechargeOpenCommand().Send();
        }
    }

    /// <summary>Whoever has bought or taken something that is gone now, and presses on, doesn't pay for the next thing.</summary>
    protected override IUINavigable? GetDefaultFocus() =>
        (focus ?? previousFocus) is { isNavigable: false } ? monthCard.costsNothing : base.GetDefaultFocus();

    /// <summary>Says that the player has too few gems, and how he gets more.</summary>
    public static void SayTooFewGems()
    {
        if (HasStore) MessageBoxManagerUIMenu.instance.ShowGoToShop("key UI/Tips/Diamond");
        else ShopRechargeDiamondsUIMenu.instance.OpenMenu();
    }

    protected override void Show(PlayerData player)
    {
        var rows = RechargeInfo.Instance._table;
        var gems = rows.Where(static row => row.ChargeType == (int)RechargeItemType.Recharge);
        foreach (var (item, row) in rechargeList.Zip(gems)) item.SetRow(row);
        monthCard.SetRow(rows.Find(static row => row.ChargeType == (int)RechargeItemType.MonthCard)!);
        firstRecharge.SetRow(RechargeInfo.Instance.Find(welcome)!);
        firstRecharge.Object.Active = DataManager.Instance.GetRechargeData(welcome) is null;
    }
}
