using System.Globalization;
using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>Something that is sold for money. It is the player's once the server says that it has been paid for.</summary>
public sealed class ShopRechargeDiamondsItem : Component
{
    const float button = 104, inset = 40;

    Label name = null!, text = null!, priceText = null!, m_DayDiamondsText = null!;
    UIClickable buyBtn = null!, m_DayDiamondsIcon = null!;
    readonly OneRequest request = new();
    RechargeInfoItem rechargeRow = null!;
    bool isPaying;
    Prizes gifts = null!;

    /// <summary>Leads to all that the month card brings, which is more than there is room for.</summary>
    SceneObject why = null!;

    /// <summary>The gems of the day, or else what the month card brings.</summary>
    public IUINavigable? costsNothing => (m_DayDiamondsIcon.IsRunning ? m_DayDiamondsIcon.Object : why).Get<IUINavigable>();

    /// <param name="place">As high as half a screen's body.</param>
    public static SceneObject Build(RectTransform place, string picture, out ShopRechargeDiamondsItem item)
    {
        const float icon = 116;
        var made = item = new()
        {
            name = Lettering.Name(Words.Plain(""), 50), priceText = Lettering.Name(Words.Plain(""), Lettering.button),
            text = Lettering.Plain(Words.Plain(""), Lettering.note, Palette.softInk, TextAlignment.MiddleCentre),
            m_DayDiamondsText = Lettering.Name(Words.Plain(""), Lettering.button),
        };
        var width = place.SizeDelta.X - 2 * inset;
        var buy = Controls.Control("Buy", Place.AtBottom(inset, inset, width, button), new ControlLook(), made.OnBuyBtnClick,
            new SceneObject("Price", Place.Between(30, 30)) { made.priceText });
        var daily = Controls.Control("Today", Place.AtBottom(inset, inset, width, button), new ControlLook { leads = true },
            made.OnDayDiamondsIconClick, new SceneObject("Gift", Place.All())
            {
                new RowLayout { Spacing = 16, Alignment = new(0.5f) },
                new SceneObject("Words", new RectTransform()) { Lettering.Name("Receive", Lettering.button) },
                Marks.Icon(new() { SizeDelta = new(54) }, "gem"),
                new SceneObject("Count", new RectTransform()) { made.m_DayDiamondsText },
            });
        made.why = Controls.Control("Why", Place.AtRight(24, 24, 80, 80), new ControlLook { relief = Relief.cell }, made.Explain,
            new SceneObject("Sign", Place.All()) { Lettering.Name(Words.Plain("?"), 50) });
        (made.buyBtn, made.m_DayDiamondsIcon) = (buy.Get<UIClickable>()!, daily.Get<UIClickable>()!);
        made.buyBtn.ignoresHaste = true;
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
        rechargeRow = row;
        priceText.words = new Words("UI/MonthCard/Price")
            .With("Price", PlatformSettings.GetCurrencyPrefix(row.number) + PlatformSettings.GetPriceText(row.number));
        var isCard = row.ChargeType == (int)RechargeItemType.MonthCard;
        why.Active = isCard;
        name.words = isCard ? "MARKET/MONTH_CARD"
            : row.RewardDiamond > 0 ? Words.Plain(Numerals.Count(row.RewardDiamond)) : "MARKET/FIRST_PURCHASE";
        gifts.Show(isCard ? []
            : row.Rewards.SelectMany(static parcel => RewardManager.ToShowResInfos(ProduceInfo.Instance.Find(parcel)!.Product)));
        text.words = !isCard ? default
            : ServerClock.MsUntil(PrivilegeManager.CardEnds) is > 0 and var left
                ? new Words("UI/MonthCard/Timer").With("Day", Number(left / 86_400_000))
            : new Words("MARKET/GEMS_A_DAY").With("Count", Number(Prices.GemsOfMonthCard));
        m_DayDiamondsText.words = Words.Plain(Number(Prices.GemsOfMonthCard));
        m_DayDiamondsIcon.Object.Active = isCard && PrivilegeManager.HasGemsToday;
        buyBtn.Object.Active = !m_DayDiamondsIcon.Object.Active;
    }

    void Explain() => MessageBoxManagerUIMenu.instance.Show(MessageBoxButtons.ONE, new Words("MARKET/CARD_BRINGS")
        .With("Now", Number(rechargeRow.RewardDiamond)).With("Count", Number(Prices.GemsOfMonthCard)));

    static string Number(long number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>A store that never answers keeps nobody from trying again later.</summary>
    protected override void OnEnable() => isPaying = false;

    protected override void OnUpdate()
    {
        // A card ends without a word from the server. Places in which nothing is sold have no row
        if (m_DayDiamondsIcon.Object.Active && !PrivilegeManager.HasGemsToday && rechargeRow is { } row) SetRow(row);
        buyBtn.disabled = m_DayDiamondsIcon.disabled = isPaying || request.isUnderWay;
    }

    void OnBuyBtnClick()
    {
        isPaying = true;
        Send(new CreateOrderCommand(rechargeRow.number, OnPurchaseFinished) { onFailure = _ => OnPurchaseFinished(false, 0) });
    }

    void OnPurchaseFinished(bool success, int code) => isPaying = false;

    void OnDayDiamondsIconClick() => Send(new ReceiveCardRewardCommand(rechargeRow.number));

    void Send(GameCommand command)
    {
        request.Send(command);
        OnUpdate();
    }
}
