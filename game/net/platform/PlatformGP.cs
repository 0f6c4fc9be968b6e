using System.Globalization;

namespace Varnhold.Skerrywar;

/// <summary>The platform that the game's tables are written for. Desktops use it too, without its store.</summary>
public sealed class PlatformGP : StorePlatform
{
    public override PlatformKind platformKind => PlatformKind.GooglePlay;

    public override string PlatformName => "GooglePlay";

    protected override string ReceiptPath => "/google/order";

    public override string GetProductPrice(int rechargeId) => Ask(PlatformSdk.GetPrice, rechargeId) ?? base.GetProductPrice(rechargeId);

    public override string GetProductCurrency(int rechargeId) =>
        Ask(PlatformSdk.GetCurrency, rechargeId) ?? base.GetProductCurrency(rechargeId);

    static string? Ask(Func<string, string>? store, int rechargeId) => store?.Invoke(rechargeId.ToString(CultureInfo.InvariantCulture));

    protected override void Order(AccountRecord account, string rechargeId, string orderKey, Action<string?> onDone)
    {
        var form = new WebForm
        {
            { "appid", LoginHub.ApplicationId }, { "channel", PlatformName }, { "deviceid", account.deviceId },
            { "devicetype", LoginHub.DeviceType }, { "rechargeId", rechargeId }, { "orderkey", orderKey },
            { "chargetype", "Pay_GoogleBilling" }, { "aid", account.aid }, { "token", account.token },
        };
        ServiceReply.Ask(AddressFor("/order/create", account), form, "Create Order", data => data.Text("orderNo"),
            (_, order) => onDone(order));
    }
}
