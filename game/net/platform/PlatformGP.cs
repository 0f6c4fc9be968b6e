using System.Globalization;

namespace Varnhold.Skerrywar;

/// <summary>The platform that the game's tables are written for. Desktops use it too, without its store.</summary>
/// <remarks>
/// A purchase takes three steps: the account server numbers the order, the store takes the money, and the account server checks the
/// receipt.
/// </remarks>
public sealed class PlatformGP : SdkPlatform
{
    /// <summary>Callbacks of purchases that are under way, by their orders.</summary>
    readonly Dictionary<string, PurchaseCallback> pendingOrders = [];

    public override PlatformKind platformKind => PlatformKind.GooglePlay;

    public override string PlatformName => "GooglePlay";

    public override void Pay(string rechargeId, string orderKey, PurchaseCallback onDone)
    {
        if (PlatformSdk.Pay is not { } pay || AccountManager.Instance.Current is not { } account)
        {
            onDone(false, 0);
            return;
        }
        var path = string.Create(CultureInfo.InvariantCulture, $"/order/create?uid={account.uid}&serverid={account.serverId}");
        var form = new WebForm
        {
            { "appid", LoginHub.ApplicationId }, { "channel", PlatformName }, { "deviceid", account.deviceId },
            { "devicetype", LoginHub.DeviceType }, { "rechargeId", rechargeId }, { "orderkey", orderKey },
            { "chargetype", "Pay_GoogleBilling" }, { "aid", account.aid }, { "token", account.token },
        };
        ServiceReply.Ask(LoginHub.ServiceAddress + path, form, "Create Order", data => data.Text("orderNo"), (_, order) =>
        {
            if (order is null || !pendingOrders.TryAdd(order, onDone)) onDone(false, 0);
            else pay(rechargeId, order, orderKey, static () => { }, code => GameMaster.PostToMainThread(() =>
            {
                LoggerHelper.Error($"Pay Failed:{code}", isShowStack: false);
                Settle(order, false);
            }));
        });
    }

    /// <summary>Called when the store has a receipt, perhaps for something that was paid in an earlier run.</summary>
    /// <remarks>On any thread.</remarks>
    /// <param name="message">JSON with the order's number and key, and what was signed.</param>
    public void ProvideContentWithOrder(string message) => GameMaster.PostToMainThread(() => Deliver(message));

    void Deliver(string message)
    {
        if (!ServiceReply.TryParse(message, "Paid Order", out var paid)) return;
        var order = paid.Text("orderId");
        var form = new WebForm
        {
            { "appid", LoginHub.ApplicationId }, { "channel", PlatformName },
            { "deviceId", AccountManager.Instance.Current?.deviceId ?? "" },
            { "signature", paid.Text("signature") }, { "oriJson", paid.Text("orijson") }, { "orderId", paid.Text("orderkey") },
        };
        ServiceReply.Ask(LoginHub.ServiceAddress + "/google/order", form, "Send Reward", static data => data, (_, accepted) =>
        {
            if (accepted is not null) PlatformSdk.ConsumeOrder?.Invoke(order);
            Settle(order, accepted is not null);
        });
    }

    void Settle(string order, bool success)
    {
        if (pendingOrders.Remove(order, out var onDone)) onDone(success, 0);
    }
}
