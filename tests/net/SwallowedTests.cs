using Tests.Server;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.Server;

namespace Tests.Net;

/// <summary>The game and its real server, between which replies get lost, while the player also has a tablet.</summary>
public sealed class SwallowedTests : NetTest
{
    sealed class Strait(GameServer far) : NearServer
    {
        public volatile bool swallows;
        public volatile int swallowed;

        public override ServerLine Connect()
        {
            var (game, near) = ServerLine.Pair();
            var line = far.Connect();
            _ = Pass(near, line, isReply: false);
            _ = Pass(line, near, isReply: true);
            return game;
        }

        async Task Pass(ServerLine from, ServerLine to, bool isReply)
        {
            while (await from.WaitAsync(default))
                while (from.TryReceive(out var packet))
                    if (isReply && swallows) swallowed += packet.name == "shop.buyGoods" ? 1 : 0;    // the game asks other things too
                    else to.Send(packet);
            to.Dispose();
        }

        public override Task<string> AskAsync(string path, IReadOnlyList<KeyValuePair<string, string>>? form = null) =>
            far.AskAsync(path, form);

        public override void Dispose() => far.Dispose();
    }

    sealed class Asking(string name, Google.Protobuf.IMessage? request = null) : GameCommand(name, request)
    {
        public bool isAnswered;

        protected override void OnReply(Google.Protobuf.WellKnownTypes.Any detail) => isAnswered = true;
    }

    readonly GameServer far = new(new() { database = Path.Combine(UserFiles.Folder, Guid.NewGuid().ToString(), "players.db") }, _ => { });
    readonly Strait strait;

    public SwallowedTests()
    {
        GameLauncher.Instance.Object.Destroy();
        Frames();
        NearServer.current = strait = new(far);
        scene.Add(ServerServices.Build());
        SignIn();
    }

    [Fact]
    public void A_purchase_whose_reply_was_lost_is_paid_once_although_the_player_signs_in_anew()
    {
        Assert.Equal(50, DataManager.Player!.GetDiamond().count);

        strait.swallows = true;
        new Asking("shop.buyGoods", new BuyGoodsRequest { ShopId = 1, ItemId = 1, Count = 1 }).Send();
        Until(() => strait.swallowed > 0);
        using (ServerClient.SignedIn(far, AccountManager.Instance.Current!.deviceId)) strait.swallows = false;     // on a tablet
        Until(() => messages.Count > 0);
        answer!(LoginHub.MessageBoxResult.OK);
        SignIn();
        var later = new Asking("task.info");
        later.Send();
        Until(() => later.isAnswered);
        using var tablet = ServerClient.SignedIn(far, AccountManager.Instance.Current!.deviceId);
        Assert.Equal(30, tablet.Connect()!.Resources[1].Count);
    }

    [Fact]
    public void A_chest_that_was_opened_on_a_tablet_is_no_longer_free_here()
    {
        const int silver = 2;
        Until(static () => DataManager.Player!.chests.ContainsKey(silver));
        using (var tablet = ServerClient.SignedIn(far, AccountManager.Instance.Current!.deviceId))
            tablet.Ask<DrawCardResponse>("draw.drawCard", new DrawCardRequest { CardPoolId = silver, Count = 1 });
        Until(() => messages.Count > 0);
        answer!(LoginHub.MessageBoxResult.OK);
        Until(static () => ServerClock.SecondsUntil(DataManager.Player!.chests[silver].NextFreeTime) > 0);
    }
}
