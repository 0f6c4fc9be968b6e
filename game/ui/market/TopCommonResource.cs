using Proto;
using Qel.Utilities;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The player's coins, gems and bread at the top of the screen. They are seen while the top menu wants them. His runes are there where they
/// are spent. A purse that isn't there comes for a moment when it gets something.
/// </summary>
public sealed class TopCommonResource : Component, IGameSetup
{
    const float height = 80, gap = 24, top = 48, plus = 60;

    /// <summary>How many coins, gems or loaves fly at most, and for how long.</summary>
    const int mostFlying = 5;

    const float flight = 0.5f, flightStep = 0.06f;

    /// <summary>Seconds for which a purse that isn't needed stays when something has come.</summary>
    const float glimpse = 2.5f;

    static readonly (ResourceId kind, string picture, AudioEventReference arrival)[] kinds =
    [
        (ResourceId.Gold, "coin", "UI/InGame/CoinAdd"), (ResourceId.Diamond, "gem", "UI/Market/GemAdd"),
        (ResourceId.Physical, "loaf", "UI/Market/LoafAdd"), (ResourceId.DivineEssence, "rune", "UI/Market/GemAdd"),
    ];

    readonly (SceneObject purse, Label amount)[] purses = new (SceneObject, Label)[kinds.Length];

    /// <summary>Where each purse leads, if there is more of it to be had.</summary>
    readonly UIScreen?[] shops = new UIScreen?[kinds.Length];

    /// <summary>Until when each purse is seen, needed or not.</summary>
    readonly double[] seenUntil = new double[kinds.Length];

    readonly Label nextBread = Lettering.Plain(Words.Plain(""), 30, Palette.softInk, TextAlignment.MiddleRight);
    readonly IUIVisibility visibility = new UIVisibilityScaleFade { hiddenScale = 1 };
    UIManager manager = null!;
    int seen = -1;
    double nextLook;

    public static TopCommonResource? instance { get; private set; }

    public static SceneObject Build(UIManager manager)
    {
        var bar = new TopCommonResource { manager = manager };
        var row = new SceneObject("Purses", Place.AtRight(top, top, 1200, height))
        {
            bar, new RowLayout { Spacing = gap, Alignment = new(1, 0.5f) }, (Component)bar.visibility, new CanvasGroup(),
        };
        row.Add(bar.Purse(3, () => BaseItemManager.Instance.Explain(ShowResData.Create(Thing.Resource(ResourceId.DivineEssence, 1)),
            bar.purses[3].amount)));
        row.Add(bar.Purse(0, OpenMarket));
        row.Add(bar.Purse(1, static () => ShopRechargeDiamondsUIMenu.instance.OpenMenu()));
        var bread = bar.Purse(2, PhysicalAdCanvas.Open);
        bar.nextBread.BestFit = false;
        bread.Child("Face/Content")!.Add(new SceneObject("Next", Place.Between(0, plus)) { bar.nextBread });
        row.Add(bread);
        foreach (var (purse, _) in bar.purses)
            purse.Add(new LayoutUpdater { root = row.Transform, updateOnEnable = true });    // what flies there needs its place
        return row;
    }

    SceneObject Purse(int place, Action press)
    {
        var picture = kinds[place].picture;
        var purse = Controls.Purse(picture, new() { SizeDelta = new(200, height) }, picture, out var amount, () =>
        {
            if (manager.topAcceptsInput) press();    // the purses stand outside the menu that may be closing
        });
        purses[place] = (purse, amount);
        amount.BestFit = false;
        return purse;
    }

    static UIScreen? Market =>
        SuperUpgradesManager.Instance.IsUnlocked(GameFunction.Market) ? SuperUpgradeMenuShopContainer.instance : null;

    static void OpenMarket()
    {
        if (Market is not { } market) TipsManagerUIMenu.Instance.ShowTip("Error/TIPS/Jump");
        else if (!market.isOpen) market.OpenMenu();
    }

    public void OnGameAwake()
    {
        instance = this;
        manager.purses = Object;
        visibility.SetVisible(false, instant: true);
        manager.topChanged += FollowTop;
        FollowTop(manager.topMenu);
    }

    protected override void OnStart()
    {
        var gift = Marks.News(RectTransform.At(Vector2.One, new(40), new(8, 10)));
        purses[1].purse.Add(gift);
        RedPointSystem.Instance.Register(RedPointSlot.TopResoureDiamonds, gift);
        RedPointSystem.Instance.Watch(RedPointCondition.HasReceiveMonthCard, RedPointSlot.TopResoureDiamonds,
            static () => PrivilegeManager.HasGemsToday);
    }

    protected override void OnDestroy()
    {
        manager.topChanged -= FollowTop;
        if (instance == this) instance = null;
    }

    void FollowTop(UIMenu? menu)
    {
        visibility.SetVisible(menu is { TopResource: true }, instant: false);
        if (menu is { TopResource: true }) ShowPurses(menu);
        if (menu is { purseEdge: > 0 and var edge })
            ((RectTransform)Transform).AnchoredPosition = Place.AtRight(edge, top, 1200, height).AnchoredPosition;
    }

    void ShowPurses(UIMenu menu)
    {
        foreach (var (i, (purse, _)) in purses.Index())
        {
            purse.Get<UINavigable>()!.Enabled = shops[i] is { } shop && !manager.ContainsMenu(shop);
            purse.Active = Time.RealNow < seenUntil[i] || kinds[i].kind switch
            {
                ResourceId.Physical => true,
                ResourceId.DivineEssence => menu.withRunes,
                _ => !menu.onlyBread,
            };
        }
    }

    protected override void OnUpdate()
    {
        if (manager.topMenu is { TopResource: true } menu) ShowPurses(menu);
        if ((seen == DataManager.changes && Time.RealNow < nextLook) || DataManager.Player is not { } player) return;
        (seen, nextLook) = (DataManager.changes, Time.RealNow + 1);    // bread bakes without a word from the server
        Show(0, GameUtils.AbbreviateNumber((long)player.GetGold().count, decimals: 1), Market);
        Show(1, Numerals.Count((long)player.GetDiamond().count), PlatformSdk.Pay is null ? null : ShopRechargeDiamondsUIMenu.instance);
        Show(3, Numerals.Count((long)player.GetDivineEssence().count), shop: null);
        var bread = (long)player.GetPhysical().count;
        nextBread.words = Words.Plain(bread < player.MostBread ? ServerClock.Roughly(player.MinutesUntilBread(bread + 1) * 60_000L) : "");
        Show(2, $"{bread}/{player.MostBread}", PhysicalAdCanvas.instance,
            more: nextBread.PreferredWidth is > 0 and var width ? width + 14 : 0);
    }

    /// <summary>Lets something that was won fly to its purse, if there is one in sight.</summary>
    /// <param name="from">Where it was seen last, in the world.</param>
    public void Receive(ResourceId kind, long count, Vector3 from)
    {
        var place = Array.FindIndex(kinds, purse => purse.kind == kind);
        if (place < 0 || manager.topMenu is not { TopResource: true }) return;
        var purse = purses[place].purse;
        seenUntil[place] = Time.RealNow + glimpse;
        purse.Active = true;
        var number = (int)Math.Min(count, mostFlying);
        for (var i = 0; i < number; i++)
        {
            var icon = Marks.Icon(RectTransform.At(new(0, 0.5f), new(62), new(7, 0)), kinds[place].picture);
            purse.Add(icon);
            var (home, isLast) = (icon.Transform.LocalPosition, i == number - 1);
            icon.Transform.Position = from;
            icon.Transform.MoveTo(home, flight).InRealTime().After(i * flightStep).Ease(static t => t * t * (3 - 2 * t)).Then(() =>
            {
                icon.Destroy();
                UiSounds.Post(kinds[place].arrival);
                purse.Transform.LocalScale = Vector3.One;
                if (isLast) purse.Transform.ScaleTo(new(1.08f), 0.08f).InRealTime().BackAndForth(1);
            });
        }
    }

    /// <param name="shop">Where there is more of it to be had.</param>
    /// <param name="more">Room for what stands behind the amount.</param>
    void Show(int place, string amount, UIScreen? shop, float more = 0)
    {
        var ((purse, label), hasMore) = (purses[place], shop is not null);
        shops[place] = shop;
        purse.Child($"Face/Content/{kinds[place].picture}")!.Get<Image>()!.Sprite =
            Pictures.Named(ResourcesInfo.Instance.Find((int)kinds[place].kind)!.top_icon);
        label.Value = amount;
        purse.Child("Face/Content/plus")!.Active = hasMore;
        label.RectTransform.OffsetMax = new((hasMore ? -plus : -30) - more, 0);
        ((RectTransform)purse.Transform).SizeDelta = new((hasMore ? 96 + plus : 126) + more + label.PreferredWidth, height);
    }
}
