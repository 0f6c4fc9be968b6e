using System.Globalization;

namespace Varnhold.Skerrywar;

/// <summary>A platform with a store.</summary>
/// <remarks>
/// A purchase takes three steps: the account server numbers the order, the store takes the money, and the account server checks the
/// receipt.
/// </remarks>
public abstract class StorePlatform : SdkPlatform
{
    /// <summary>Callbacks of purchases that are under way, by their orders.</summary>
    readonly Dictionary<string, PurchaseCallback> pendingOrders = [];

    /// <summary>Asks the account server for an order's number, which is null if there is none.</summary>
    protected abstract void Order(AccountRecord account, string rechargeId, string orderKey, Action<string?> onDone);

    /// <summary>Where the account server takes receipts of this store.</summary>
    protected abstract string ReceiptPath { get; }

    /// <summary>What the store calls a thing that is sold; the game's own number if it has no other name for it.</summary>
    protected virtual string ProductOf(string rechargeId) => rechargeId;

    /// <summary>What accounts are on the account server, and where an order for one begins.</summary>
    protected static string AddressFor(string path, AccountRecord account) =>
        string.Create(CultureInfo.InvariantCulture, $"{LoginHub.ServiceAddress}{path}?uid={account.uid}&serverid={account.serverId}");

    public override void Pay(string rechargeId, string orderKey, PurchaseCallback onDone)
    {
        if (PlatformSdk.Pay is not { } pay || AccountManager.Instance.Current is not { } account)
        {
            onDone(false, 0);
            return;
        }
        Order(account, rechargeId, orderKey, order =>
        {
            if (order is null || !pendingOrders.TryAdd(order, onDone))
            {
                LoginHub.ShowTipText?.Invoke(LocalizationHelpers.Translate("Error/1"));
                onDone(false, 0);
            }
            else pay(ProductOf(rechargeId), order, orderKey, static () => { }, code => GameMaster.PostToMainThread(() =>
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
        ServiceReply.Ask(LoginHub.ServiceAddress + ReceiptPath, form, "Send Reward", static data => data, (_, accepted) =>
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
