using System.Globalization;
using Proto;

namespace Varnhold.Skerrywar;

/// <summary>
/// A second store. It names its products and prices in one list, and its orders have a form of their own. The configuration chooses it by
/// its name.
/// </summary>
public sealed class PlatformHuawei : StorePlatform
{
    /// <summary>A product as the store lists it.</summary>
    readonly record struct ServerProductRecord(string storeSku, string price, string currencyCode);

    Dictionary<string, ServerProductRecord>? serverProducts;

    public override PlatformKind platformKind => PlatformKind.Huawei;

    public override string PlatformName => "Huawei";

    protected override string ReceiptPath => "/huawei";

    protected override string ProductOf(string rechargeId) => Find(rechargeId).storeSku ?? "";

    public override string GetProductPrice(int rechargeId) => Find(Number(rechargeId)).price ?? "";

    public override string GetProductCurrency(int rechargeId) => Find(Number(rechargeId)).currencyCode ?? "";

    static string Number(int rechargeId) => rechargeId.ToString(CultureInfo.InvariantCulture);

    ServerProductRecord Find(string rechargeId)
    {
        if (serverProducts is null && PlatformSdk.ListProducts?.Invoke() is { Length: > 0 } list) serverProducts = Read(list);
        return serverProducts?.GetValueOrDefault(rechargeId) ?? default;
    }

    /// <summary>Reads the store's list. Each product in it is a text of its own; what other stores sell is left out.</summary>
    static Dictionary<string, ServerProductRecord> Read(string list)
    {
        LoggerHelper.Info("init server products, json: " + list);
        var products = new Dictionary<string, ServerProductRecord>();
        foreach (var entry in JsonText.Parse(list) as List<object?> ?? [])
            if (ServiceReply.TryParse(entry as string ?? "", "Product", out var product) && product.ContainsKey("iosskuid"))
                products[product.Text("id")] = new(product.Text("iosskuid"), product.Text("price"), product.Text("currencycode"));
        return products;
    }

    protected override void Order(AccountRecord account, string rechargeId, string orderKey, Action<string?> onDone)
    {
        const string channel = "AppStore", device = "ios";
        var form = new WebForm
        {
            { "appid", LoginHub.ApplicationId }, { "channel", channel }, { "deviceid", account.deviceId }, { "devicetype", device },
            { "skusid", rechargeId }, { "orderkey", orderKey }, { "chargetype", "Pay_IOSBilling" }, { "account", account.aid },
            { "token", account.token },
        };
        var waiting = LoadingManager.Instance.PushRequest(LoadingReason.PAYMENT);
        var key = "";
        key = WWWLoader.Instance.Post(AddressFor("/createOrder", account), form, request =>
        {
            WWWLoader.Instance.RemoveByKey(key);
            Finish(ServiceReply.TryParse(request.text, "Create Order", out var reply) && reply.GetValueOrDefault("result") is { } result
                && TableValueReader.ToText(result) == "0" ? reply.Text("orderNo") : null);
        }, _ => Finish(null));

        void Finish(string? order)
        {
            LoadingManager.Instance.RemoveRequest(waiting);
            onDone(order);
        }
    }
}
