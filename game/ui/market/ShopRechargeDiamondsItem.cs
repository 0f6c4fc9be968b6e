using System.Globalization;
using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>Something that is sold for money. It is the player's once the server says that it has been paid for.</summary>
public sealed class ShopRechargeDiamondsItem : Component
{
    const float button = 104, inset = 40;

    Label name = null!, text = null!, price = null!;
    UIClickable buyBtn = null!, dayDiamonds = null!;
    readonly OneRequest request = new();
    int recharge;
    bool isPaying;
    Prizes gifts = null!;

    /// <summary>Leads to all that the month card brings, which is more than there is room for.</summary>
    SceneObject why = null!;

    /// <param name="place">As high as half a screen's body.</param>
    public static SceneObject Build(RectTransform place, string picture, out ShopRechargeDiamondsItem item)
    {
        const float icon = 116;
        var made = item = new()
        {
            name = Lettering.Name(Words.Plain(""), 50), price = Lettering.Name(Words.Plain(""), Lettering.button),
            text = Lettering.Plain(Words.Plain(""), Lettering.note, Palette.softInk, TextAlignment.MiddleCentre),
        };
        var width = place.SizeDelta.X - 2 * inset;
        var buy = Controls.Control("Buy", Place.AtBottom(inset, inset, width, button), new ControlLook(), made.OnBuyBtnClick,
            new SceneObject("Price", Place.Between(30, 30)) { made.price });
        var daily = Controls.Button("Today", Place.AtBottom(inset, inset, width, button), "Receive",
            made.OnDayDiamondsIconClick, leads: true);
        made.why = Controls.Control("Why", Place.AtRight(24, 24, 80, 80), new ControlLook { relief = Relief.cell }, made.Explain,
            new SceneObject("Sign", Place.All()) { Lettering.Name(Words.Plain("?"), 50) });
        (made.buyBtn, made.dayDiamonds) = (buy.Get<UIClickable>()!, daily.Get<UIClickable>()!);
        return new(picture, place)
        {
            made, Panels.Sheet(Panels.largeRadius), Marks.Icon(Place.InMiddle(icon, icon, 126), picture),
            new SceneObject("Name", Place.InMiddle(width, 64, 34)) { made.name },
            new SceneObject("Text", Place.InMiddle(width, 46, -20)) { made.text },
            Prizes.Build(Place.InMiddle(width, 60, -24), 48, new RowLayout { Spacing = 20, Alignment = new(0.5f) }, out made.gifts),
            buy, daily, made.why,
        };
    }

    public void SetRow(RechargeInfoItem row)
    {
        recharge = row.number;
        price.words = new Words("UI/MonthCard/Price")
            .With("Price", PlatformSettings.GetCurrencyPrefix(recharge) + PlatformSettings.GetPriceText(recharge));
        var isCard = row.ChargeType == (int)RechargeItemType.MonthCard;
        why.Active = isCard;
        name.words = isCard ? "MARKET/MONTH_CARD"
            : row.RewardDiamond > 0 ? Words.Plain(Numerals.Count(row.RewardDiamond)) : "MARKET/FIRST_PURCHASE";
        gifts.Show(isCard ? []
            : row.Rewards.SelectMany(static parcel => RewardManager.ToShowResInfos(ProduceInfo.Instance.Find(parcel)!.Product)));
        text.words = !isCard ? default
            : ServerClock.MsUntil(PrivilegeManager.CardEnds) is > 0 and var left
                ? new Words("UI/MonthCard/Timer").With("Day", Number(left / 86_400_000))
            : new Words("MARKET/GEMS_A_DAY").With("Count", Number(ConfigInfo.Of(24)[2]));
        dayDiamonds.Object.Active = isCard && PrivilegeManager.HasGemsToday;
        buyBtn.Object.Active = !dayDiamonds.Object.Active;
    }

    void Explain() => MessageBoxManagerUIMenu.instance.Show(MessageBoxButtons.ONE, new Words("MARKET/CARD_BRINGS")
        .With("Now", Number(RechargeInfo.Instance.Find(recharge)!.RewardDiamond)).With("Count", Number(ConfigInfo.Of(24)[2])));

    static string Number(long number) => number.ToString(CultureInfo.InvariantCulture);

    protected override void OnUpdate() =>
        buyBtn.disabled = dayDiamonds.disabled = isPaying || request.isUnderWay;

    void OnBuyBtnClick()
    {
        isPaying = true;
        Send(new CreateOrderCommand(recharge, (_, _) => isPaying = false) { onFailure = _ => isPaying = false });
    }

    void OnDayDiamondsIconClick() => Send(new ReceiveCardRewardCommand(recharge));

    void Send(GameCommand command)
    {
        request.Send(command);
        OnUpdate();
    }
}
