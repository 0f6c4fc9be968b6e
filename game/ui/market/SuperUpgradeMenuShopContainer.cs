using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>The market: chests, and goods beside them. It opens once the server has told how things stand today.</summary>
public sealed class SuperUpgradeMenuShopContainer : PlayerScreen
{
    const float gap = 24, goodsWidth = 696, height = 848, tallWidth = 1288, inset = 40;

    readonly List<ShopTreasureChestInfo> shopTreasureChestInfoList = [];
    Rows<ShopResourceInfo> shopResourceInfoList = null!;
    readonly OneRequest request = new();
    FirstHeroUpManagerUIMenu guide = null!;

    public static SceneObject Build()
    {
        var menu = new SuperUpgradeMenuShopContainer
        {
            TopResource = true, beginsAtLamp = true, tallBody = new(tallWidth, 2 * height + gap),
        };
        var chances = ShopPoolProbabilityUIMenu.Build();
        var stalls = new SceneObject("Stalls", Place.All())
        {
            new RowLayout { Spacing = gap, StretchesHeight = true }, new TallPlace(Place.AcrossTop(0, 0, height)),
        };
        foreach (var picture in (string[])["chest-gold", "chest-silver", "barrel"])
        {
            var chest = ShopTreasureChestInfo.Build(menu.shopTreasureChestInfoList.Count + 1, picture,
                chances.Get<ShopPoolProbabilityUIMenu>()!.Open);
            menu.shopTreasureChestInfoList.Add(chest.Get<ShopTreasureChestInfo>()!);
            stalls.Add(chest);
        }
        var list = Panels.ScrollList(Place.Within(inset, 130, inset / 2, 24));
        menu.shopResourceInfoList = new(list.Child("Rows")!, ShopResourceInfo.Build);
        stalls.Add(new SceneObject("Goods", new RectTransform { SizeDelta = new(goodsWidth, height) })
        {
            Panels.Sheet(Panels.largeRadius), new UIVisibilityScaleFade(), new CanvasGroup(),
            new LayoutElement { PreferredSize = new(goodsWidth, -1), FlexibleSize = new(1, -1) },
            new TallPlace(Place.At(0, height + gap, tallWidth, height)),
            new SceneObject("Title", Place.AcrossTop(inset, 40, 70))
            {
                Lettering.Name("MARKET/GOODS", 50, alignment: TextAlignment.MiddleLeft),
            },
            list, chances,
        });
        menu.entrance = [.. stalls.Children.Select((stall, i) =>
        {
            var growing = stall.Get<UIVisibilityScaleFade>()!;
            growing.appearDelay = 0.06f * i;
            return growing;
        })];
        var guide = FirstHeroUpManagerUIMenu.Build();
        menu.guide = guide.Get<FirstHeroUpManagerUIMenu>()!;
        return Screens.Full("Market", menu, "UI/Main/Shop", stalls, guide);
    }

    public override void OpenMenu()
    {
        if (isOpen || request.isUnderWay) return;
        new GetDrawInfoCommand().Send();
        request.Send(new GetAllShopInfoCommand { callback = _ => OpenAndFill() });    // the replies come in this order
    }

    void OpenAndFill()
    {
        // The answer was long on its way, and the player has sailed on, or does so behind the fog
        var (stack, loading) = (Stack.Instance, LoadingManager.Instance);
        if (stack.islandState.IsActive || stack.campaignState.IsActive && loading.IsChangingScene) return;
        ADManager.RequestAds(AdRequestTiming.SHOP);
        base.OpenMenu();
    }

    /// <summary>Whoever has opened a chest that was free or for a key, and presses on, doesn't pay gems for the next one.</summary>
    protected override IUINavigable? GetDefaultFocus()
    {
        var pressed = shopTreasureChestInfoList.Find(chest => chest.box.button.navigable == previousFocus);
        return focus is null && pressed is { box.isDearer: true } ? beginsAt ?? pressed.chances : base.GetDefaultFocus();
    }

    protected override void Show(PlayerData player)
    {
        var hasFilms = ADManager.Instance.HasFilms;
        foreach (var chest in shopTreasureChestInfoList)
        {
            chest.Object.Active = chest.pool is not null && (hasFilms || chest.chest != ShopTreasureChestInfo.barrel);
            if (chest.Object.Active) chest.ShowPool(player);
        }
        var leading = shopTreasureChestInfoList.Find(static chest =>
            chest.Object.Active && chest.box.state is ShopBoxState.Open or ShopBoxState.NeedProp);
        foreach (var chest in shopTreasureChestInfoList) chest.box.leads = chest == leading;
        var wantsKey = SuperUpgradesManager.Instance.HasFirstGoldKey()
            ? shopTreasureChestInfoList.Find(static chest => chest.chest == 1 && chest.box.state == ShopBoxState.NeedProp) : null;
        guide.MoveHighlight(wantsKey?.box.button.Object, "MARKET/FIRST_KEY");

        shopResourceInfoList.Show(GoodInfo.Instance._table.Where(row => row.ShopId == ShopResourceInfo.shop
                && (hasFilms || !row.isPaidByFilm)),
            static row => row.number, (line, row) => line.ShowGoods(player, row));
    }
}
