using Varnhold.Skerrywar;

namespace Tests.Net;

/// <summary>Purchases in a store that the test provides, since the desktop has none.</summary>
public sealed class PurchaseTests : NetTest
{
    readonly List<string> heard = [];

    void Buy() => PlatformSettings.Instance.Platform!.Pay("8", "key", (success, _) => heard.Add("bought " + success));

    [Fact]
    public void Without_a_shop_nothing_is_asked_for()
    {
        SignIn();
        Buy();
        Assert.Equal(["bought False"], heard);
        Assert.DoesNotContain("/order/create", server.asked);
    }

    /// <summary>What the store does, what the server says to the receipt, and what the game is told.</summary>
    [Theory]
    [InlineData(true, "SUCCESS", "pays 8 A1, consumed A1, bought True")]
    [InlineData(true, "FAIL", "pays 8 A1, bought False")]
    [InlineData(false, "", "pays 8 A1, bought False")]
    public void A_purchase_ends_with_what_the_server_says_to_the_receipt(bool pays, string verdict, string expected)
    {
        SignIn();
        var platform = (PlatformGP)PlatformSettings.Instance.Platform!;
        scene.Add(new SceneObject("Master") { new GameMaster() });    // brings the store's words to the main thread
        PlatformSdk.ConsumeOrder = order => heard.Add("consumed " + order);
        PlatformSdk.Pay = (id, order, _, _, onFailed) =>
        {
            heard.Add($"pays {id} {order}");
            if (pays) platform.ProvideContentWithOrder("""{"orderId":"A1","orderkey":"key","signature":"s","orijson":"{}"}""");
            else onFailed(3);
        };
        server.web["/order/create"] = () => """{"code":"SUCCESS","responseData":{"orderNo":"A1"}}""";
        server.web["/google/order"] = () => """{"code":"?","responseData":{}}""".Replace("?", verdict);
        Buy();
        Until(() => heard.Exists(line => line.StartsWith("bought")));
        Assert.Equal(expected, string.Join(", ", heard));
    }

    /// <summary>The second store: what its orders are answered with, and what becomes of the purchase.</summary>
    [Theory]
    [InlineData("""{"result":"0","orderNo":"B7"}""", "pays gems.card B7, consumed B7, bought True")]
    [InlineData("""{"result":3,"orderNo":"B7"}""", "bought False")]
    [InlineData("no JSON", "bought False")]
    public void The_second_store_has_orders_and_prices_of_its_own(string answer, string expected)
    {
        SignIn();
        scene.Add(new SceneObject("Master") { new GameMaster() });
        var platform = new PlatformHuawei();
        scene.Add(new SceneObject("Store") { platform });
        PlatformSdk.ListProducts = static () => System.Text.Json.JsonSerializer.Serialize<string[]>(
            ["""{"id":"8","iosskuid":"gems.card","price":"49","currencycode":"SEK"}""", """{"id":"9","skuid":"other"}"""]);
        Assert.Equal(("49", "SEK", ""), (platform.GetProductPrice(8), platform.GetProductCurrency(8), platform.GetProductPrice(9)));
        PlatformSdk.ConsumeOrder = order => heard.Add("consumed " + order);
        PlatformSdk.Pay = (thing, order, key, _, _) =>
        {
            heard.Add($"pays {thing} {order}");
            platform.ProvideContentWithOrder($$"""{"orderId":"{{order}}","orderkey":"{{key}}","signature":"s","orijson":"{}"}""");
        };
        server.web["/createOrder"] = () => answer;
        server.web["/huawei"] = static () => """{"code":"SUCCESS","responseData":{}}""";
        platform.Pay("8", "key", (success, _) => heard.Add("bought " + success));
        Until(() => heard.Exists(static line => line.StartsWith("bought")));
        Assert.Equal(expected, string.Join(", ", heard));
        Assert.Equal(heard.Count > 1 ? [] : [LocalizationHelpers.Translate("Error/1")], tips);
        Assert.DoesNotContain(LoadingManager.Instance.Requests, static request => request.reason == LoadingReason.PAYMENT);
    }

    [Theory]
    [InlineData("4.99", "EUR", "EUR 4.99")]
    [InlineData("4,99", "EUR", "USD 0.99")]
    [InlineData("4.99", "", "USD 0.99")]
    public void A_price_without_its_currency_gives_way_to_the_tables(string price, string currency, string shown)
    {
        SignIn();
        (PlatformSdk.GetPrice, PlatformSdk.GetCurrency) = (_ => price, _ => currency);
        Assert.Equal(shown, PlatformSettings.GetCurrencyPrefix(1) + PlatformSettings.GetPriceText(1));
    }

    public override void Dispose()
    {
        (PlatformSdk.GetPrice, PlatformSdk.GetCurrency) = (null, null);
        (PlatformSdk.Pay, PlatformSdk.ConsumeOrder, PlatformSdk.ListProducts) = (null, null, null);
        base.Dispose();
    }
}
