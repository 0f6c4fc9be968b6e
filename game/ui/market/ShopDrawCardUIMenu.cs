using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>An opened chest: the key turns, the lid goes up, and what was inside comes out. Then there may be one more.</summary>
public sealed class ShopDrawCardUIMenu : PlayerScreen
{
    const float chestSize = 388, apart = 300, rising = 0.4f, step = 0.35f, hop = 12, hopTime = 0.25f;

    /// <summary>Width of the title, beside which there is room for all purses: runes that came out are seen in theirs.</summary>
    const float titleWidth = 660;

    static readonly AudioEventReference unlock = "UI/Market/Unlock", open = "UI/Market/Open",
        common = "UI/Market/Common", rare = "UI/Market/Rare";

    SceneObject chest = null!, again = null!;
    Rows<ShopDrawCardUIMenuReward> rewards = null!;
    UiFlairGraphic rays = null!;
    Label luck = null!;
    ShopBoxInfo aginBtn = null!;
    ControlLook okay = null!;
    ShopTreasureChestInfo? chestCell;
    Routine? opening;
    List<Reward> won = [];
    int time, luckySeconds = -1;
    bool isHurried;

    public static SceneObject Build()
    {
        var menu = new ShopDrawCardUIMenu
        {
            TopResource = true, beginsAtLamp = true,
            luck = Lettering.Plain(default, Lettering.text, Palette.paper, TextAlignment.MiddleCentre),
        };
        var light = Rays.Build();
        menu.rays = light.Get<UiFlairGraphic>()!;
        menu.chest = Marks.Icon(Place.InMiddle(chestSize, chestSize, -120), "chest-gold");
        var things = new SceneObject("Things", Place.InMiddle(2064, ShopDrawCardUIMenuReward.disc, 230))
        {
            new RowLayout { Spacing = apart - ShopDrawCardUIMenuReward.disc, Alignment = new(0.5f) },
        };
        menu.rewards = new(things, ShopDrawCardUIMenuReward.Build);
        var okay = Controls.Button("Okay", Place.AtBottom(34, 0, 320, 104), "UI/COMMON/OK", menu.CloseMenu);
        menu.okay = okay.Get<ControlLook>()!;
        menu.again = new("Again", Place.InMiddle(1020, 180, -424))
        {
            new UIVisibilityScaleFade(), new CanvasGroup(),
            new SceneObject("Luck", Place.AcrossTop(0, 0, 56)) { menu.luck },
            okay, ShopBoxInfo.Build(Place.AtBottom(386, 0, 600, 104), () => menu.chestCell!.Draw(menu.time + 1), out menu.aginBtn,
                "MARKET/AGAIN"),
        };
        var anywhere = new UIPointerReceiver();
        anywhere.click += (_, _) => menu.isHurried = true;
        return Screens.OverMenu("Opened chest", menu,
            new SceneObject("Anywhere", Place.Beyond()) { new RawImage { Colour = Palette.ink.WithAlpha(0.62f) }, anywhere }, light,
            Screens.TopTitle("UI/Common/Congratulations", Palette.paper, width: titleWidth),
            menu.chest, things, menu.again);
    }

    /// <param name="chestCell">The chest in the market.</param>
    /// <param name="time">1 for the first one in a row.</param>
    public void Show(ShopTreasureChestInfo chestCell, RewardList won, int time)
    {
        (this.chestCell, this.time, isHurried) = (chestCell, time, false);
        if (isOpen) TakeAway();
        else OpenMenu();
        this.won = [.. won.Reward];
        opening?.Stop();
        opening = StartRoutine(Open());
    }

    public override void CloseMenu()
    {
        if (!isOpen) return;
        base.CloseMenu();
        TakeAway();
    }

    /// <summary>Lets coins, gems and bread fly to their purses.</summary>
    void TakeAway()
    {
        foreach (var (i, reward) in won.Index())
            if (reward.Type == ERewardType.ResourceType)
                TopCommonResource.instance?.Receive((ResourceId)reward.Id, reward.RewardCount, rewards.Of(i)!.Transform.Position);
        won = [];
    }

    IEnumerator Open()
    {
        var picture = chestCell!.chest switch { 1 => "chest-gold", 2 => "chest-silver", _ => "barrel" };
        var image = chest.Get<Image>()!;
        image.Sprite = Pictures.Named(picture);
        again.Get<UIVisibilityScaleFade>()!.SetVisible(false, instant: true);
        rewards.Show(won.Index(), static reward => reward.Index, static (thing, reward) => thing.Show(reward.Item));
        rays.Colour = won.Exists(ShopDrawCardUIMenuReward.IsSpecial) ? Rays.golden : Rays.pale;
        rays.Play(Rays.revealTime);

        UiSounds.Post(unlock);
        var ground = chest.Transform.LocalPosition.Y;
        chest.Transform.MoveYTo(ground + hop, hopTime / 2).InRealTime().BackAndForth(1);
        yield return Pause(hopTime);
        if (chestCell.chest != ShopTreasureChestInfo.barrel) image.Sprite = Pictures.Named(picture + "-open");
        UiSounds.Post(open);
        foreach (var (i, reward) in won.Index())
        {
            UiSounds.Post(ShopDrawCardUIMenuReward.IsSpecial(reward) ? rare : common);
            rewards.Of(i)!.Rise(rising);
            yield return Pause(step);
        }
        yield return Wait.RealSeconds(rising);    // so that a press that meant the chest doesn't open the next one
        if (chestCell.chest != ShopTreasureChestInfo.barrel) again.Get<UIVisibilityScaleFade>()!.SetVisible(true, instant: false);
    }

    /// <summary>Waits, unless the player has pressed to see all at once.</summary>
    IEnumerator Pause(float seconds)
    {
        for (var end = Time.RealNow + seconds; Time.RealNow < end && !isHurried;) yield return null;
    }

    protected override void Show(PlayerData player)
    {
        if (chestCell is null || chestCell.chest == ShopTreasureChestInfo.barrel) return;
        var price = chestCell.PriceOf(player, time + 1);
        aginBtn.ShowPrice(player, price);
        aginBtn.leads = price.kind == ERewardType.ItemType;
        okay.leads = price.kind != ERewardType.ItemType;
    }

    /// <summary>Keys and gamepads begin anew after each chest, so that nobody buys one who only wants to go on.</summary>
    protected override IUINavigable? GetDefaultFocus() => focus is { isNavigable: true } now ? now : beginsAt;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (chestCell is null || luckySeconds == chestCell.LuckySeconds) return;
        luckySeconds = chestCell.LuckySeconds;
        luck.words = chestCell.LuckWords;
    }
}
