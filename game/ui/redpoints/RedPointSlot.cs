namespace Varnhold.Skerrywar.UI;

/// <summary>A button, or a kind of buttons, with a dot that says "something new".</summary>
public enum RedPointSlot
{
    Null = 0, MainUIPlayerSettingBtn = 1, MainUISignInBtn = 2, MainUITaskBtn = 3, MainUIShopBtn = 4, MainUIStrengthBtn = 5,
    MainUIHarvestBtn = 6,
    PlayerSettingUIMilboxBtn = 20, HeroUIHandBookBtn = 21, ShopBoxGoldBtn = 22, ShopBoxSilverBtn = 23, ShopBoxAdBtn = 24,
    TaskAdBtn = 25, TaskDayBtn = 26, TaskMainBtn = 27, MainWarToken = 28, TopResoureDiamonds = 29,
}
