using Varnhold.Skerrywar;

namespace Tests.Net;

public sealed class ConnectorTests : NetTest
{
    [Fact]
    public void Every_address_is_tried_in_four_rounds()
    {
        DataManager.Instance.CacheServerConnectInfo("a", [1, 2]);
        DataManager.Instance.CacheServerConnectInfo("", [4]);
        DataManager.Instance.CacheServerConnectInfo("c", []);
        DataManager.Instance.CacheServerConnectInfo("b", [3]);
        var info = new ConnectorInfo();
        info.Restart();
        for (var round = 0; round < 4; round++)
        {
            Assert.True(info.CanRetry);
            Assert.Equal(("a", 1), info.NextAddress());
            Assert.Equal(round < 3, info.CanRetry);
            Assert.Equal([("a", 2), ("b", 3)], new[] { info.NextAddress(), info.NextAddress() });
        }
        Assert.Equal("", info.NextAddress().host);
    }

    /// <summary>The web loader answers each request once, or not at all when the request was taken back.</summary>
    [Fact]
    public void Requests_end_in_a_reply_an_error_or_in_time()
    {
        var loader = WWWLoader.Instance;
        var heard = new List<string>();
        server.web["/silent"] = () => null;
        server.web["/broken"] = () => throw new InvalidOperationException("no such page");
        string Ask(string address, float seconds) => loader.Get(
            address, request => heard.Add($"{request.url[^6..]} {request.text.Length}"), error => heard.Add($"error {error}"), seconds);

        var key = Ask("https://server.inside/ready?", 5);
        Ask("https://server.inside/broken?", 5);
        Ask("http://skerrywar.example/ready?", 5);
        Until(() => heard.Count == 3);
        Ask("https://server.inside/silent?", 0.01f);
        loader.RemoveByKey(Ask("https://server.inside/ready?", 5));
        Until(() => heard.Count == 4);
        Frames(5);
        const string insecure = "error The address is not secure: it has to begin with https";
        string[] expected = ["error ", "error no such page", insecure, "ready? " + PlayServer.ready.Length];
        Assert.Equal(expected, heard.Order(StringComparer.OrdinalIgnoreCase));
        Assert.NotNull(loader.GetRequest(key));
        loader.RemoveByUrl("https://server.inside/ready?");
        Assert.Null(loader.GetRequest(key));
    }

    [Fact]
    public void Who_asks_a_service_twice_hears_of_both()
    {
        var answers = new Queue<string?>([null, PlayServer.ready]);
        server.web["/order"] = answers.Dequeue;
        var heard = new List<ServiceReply.Outcome>();
        Ask();
        Until(() => answers.Count == 1);
        Ask();
        Until(() => heard.Count == 2, hurry: 0.5);
        Assert.Equal([ServiceReply.Outcome.Success, ServiceReply.Outcome.Broken], heard);

        void Ask() =>
            ServiceReply.Ask("https://server.inside/order", new(), "Order", static data => data, (outcome, _) => heard.Add(outcome));
    }
}
