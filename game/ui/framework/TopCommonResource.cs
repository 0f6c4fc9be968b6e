using System.Globalization;
using Proto;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.UI;

namespace Qel.UISystem;

/// <summary>The player's coins, gems and bread at the top of the screen. They are seen while the top menu wants them.</summary>
public sealed class TopCommonResource : Component, IGameSetup
{
    const float height = 80, gap = 24, top = 48;

    /// <summary>From here on thousands are cut short.</summary>
    const long large = 100_000;

    readonly (SceneObject purse, Label amount)[] purses = new (SceneObject, Label)[3];
    readonly IUIVisibility visibility = new UIVisibilityScaleFade { hiddenScale = 1 };
    UIManager manager = null!;
    int seen = -1;

    public static SceneObject Build(UIManager manager)
    {
        var bar = new TopCommonResource { manager = manager };
        var row = new SceneObject("Purses", Place.AtRight(top, top, 1200, height))
        {
            bar, new RowLayout { Spacing = gap, Alignment = new(1, 0.5f) }, (Component)bar.visibility, new CanvasGroup(),
        };
        row.Add(bar.Purse(0, "coin", OpenMarket));
        row.Add(bar.Purse(1, "gem", static () => ShopRechargeDiamondsUIMenu.instance.OpenMenu()));
        row.Add(bar.Purse(2, "loaf", PhysicalAdCanvas.Open));
        return row;
    }

    SceneObject Purse(int place, string picture, Action press)
    {
        var purse = Controls.Purse(picture, new() { SizeDelta = new(200, height) }, picture, out var amount, press).WithoutFocus();
        purses[place] = (purse, amount);
        amount.BestFit = false;
        return purse;
    }

    static void OpenMarket()
    {
        if (SuperUpgradesManager.Instance.IsUnlocked(GameFunction.Market)) SuperUpgradeMenuShopContainer.instance.OpenMenu();
    }

    public void OnGameAwake()
    {
        visibility.SetVisible(false, instant: true);
        manager.topChanged += FollowTop;
        FollowTop(manager.topMenu);
    }

    protected override void OnDestroy() => manager.topChanged -= FollowTop;

    void FollowTop(UIMenu? menu)
    {
        visibility.SetVisible(menu is { TopResource: true }, instant: false);
        if (menu is { purseEdge: > 0 and var edge })
            ((RectTransform)Transform).AnchoredPosition = Place.AtRight(edge, top, 1200, height).AnchoredPosition;
    }

    protected override void OnUpdate()
    {
        if (seen == DataManager.changes || DataManager.Player is not { } player) return;
        seen = DataManager.changes;
        Show(0, Short((long)player.GetGold().count), SuperUpgradesManager.Instance.IsUnlocked(GameFunction.Market));
        Show(1, Short((long)player.GetDiamond().count), PlatformSdk.Pay is not null);
        Show(2, $"{(long)player.GetPhysical().count}/{MostBread}", true);
    }

    static int MostBread => ConfigInfo.Of(1)[0]
        + (PrivilegeManager.HasPrivilege(PrivilegeKind.MorePhysicalPowerLimit)
            ? PrivilegeInfo.Instance._table.Find(static row => row.Type == (int)PrivilegeKind.MorePhysicalPowerLimit)!.Params[0] : 0);

    static string Short(long amount) =>
        amount < large ? amount.ToString("N0", CultureInfo.InvariantCulture) : GameUtils.AbbreviateNumber(amount, decimals: 1);

    /// <param name="hasMore">Whether a press leads to where there is more of it.</param>
    void Show(int place, string amount, bool hasMore)
    {
        var (purse, label) = purses[place];
        label.Value = amount;
        purse.Child("Face/Content/plus")!.Active = hasMore;
        label.RectTransform.OffsetMax = new(hasMore ? -60 : -30, 0);
        ((RectTransform)purse.Transform).SizeDelta = new((hasMore ? 156 : 126) + label.PreferredWidth, height);
    }
}
