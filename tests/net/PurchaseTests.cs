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

    public override void Dispose()
    {
        (PlatformSdk.Pay, PlatformSdk.ConsumeOrder) = (null, null);
        base.Dispose();
    }
}
