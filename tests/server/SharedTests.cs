using System.Security.Cryptography;
using System.Text;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.Server;

namespace Tests.Server;

/// <summary>Two servers before one PostgreSQL database.</summary>
public sealed class SharedTests : IClassFixture<Postgres>, IDisposable
{
    static readonly BuyGoodsRequest buying = new() { ShopId = 1, ItemId = 1, Count = 1 };     // for 20 of the first 50 gems

    readonly Postgres postgres;
    readonly RSA store = RSA.Create(2048);
    readonly string storeKey = Path.GetTempFileName();
    readonly ServerLog log = [];
    readonly GameServer east, west;

    public SharedTests(Postgres postgres)
    {
        this.postgres = postgres;
        File.WriteAllText(storeKey, store.ExportSubjectPublicKeyInfoPem());
        (east, west) = (Start(), Start());      // both find no tables yet
    }

    GameServer Start() => new(new ServerSettings { database = postgres.Place, storeKey = storeKey }, log.Add);

    public void Dispose()
    {
        east.Dispose();
        west.Dispose();
        File.Delete(storeKey);
    }

    [PostgresFact]
    public void A_player_goes_on_at_another_server()
    {
        using var phone = ServerClient.SignedIn(east);
        var first = phone.Send("shop.buyGoods", buying, 1);
        Assert.True(first.Status);

        phone.server = west;        // the same game, whose connection broke
        Assert.Equal(30, phone.Connect()!.Resources[1].Count);
        Assert.Equal(first, phone.Send("shop.buyGoods", buying, 1));
        Assert.True(phone.Send("shop.buyGoods", buying, 2).Status);

        using var table = ServerClient.SignedIn(east, phone.device);
        while (phone.Read() is not null) { }        // west hangs up by itself
        Assert.Null(phone.Connect());
        Assert.Equal(10, table.Connect()!.Resources[1].Count);
        Assert.Empty(log);
    }

    [PostgresFact]
    public void A_payment_is_heard_of_wherever_the_player_is()
    {
        using var client = ServerClient.SignedIn(east);
        var key = client.Ask<CreateOrderResponse>("recharge.createOrder", new CreateOrderRequest { RechargeId = 1 }).Token;
        client.server = west;
        Pay(client, key, "store-1");
        Assert.Equal("push.rechargeAward", client.Read()!.Value.name);
    }

    string Pay(ServerClient client, string key, string number, int state = 0)
    {
        var payment = $$"""{ "orderId": "{{number}}", "productId": "skerrywar.gems.60", "purchaseState": {{state}} }""";
        var signature = store.SignData(Encoding.UTF8.GetBytes(payment), HashAlgorithmName.SHA1, RSASignaturePadding.Pkcs1);
        return (string)client.Ask("/google/order",
            ("orderId", key), ("oriJson", payment), ("signature", Convert.ToBase64String(signature)))["code"]!;
    }

    [PostgresFact]
    public void A_receipt_that_is_told_for_two_orders_at_once_pays_for_one()
    {
        ServerClient[] clients = [ServerClient.SignedIn(east), ServerClient.SignedIn(west)];
        for (var round = 0; round < 20; round++)
        {
            var keys = Array.ConvertAll(clients, static client =>
                client.Ask<CreateOrderResponse>("recharge.createOrder", new CreateOrderRequest { RechargeId = 1 }).Token);
            var answers = new string[2];
            Parallel.For(0, 2, i => answers[i] = Pay(new ServerClient(i == 0 ? east : west), keys[i], $"twice-{round}"));
            Assert.Equal(["FAIL", "SUCCESS"], answers.Order());
        }
        foreach (var client in clients) client.Dispose();
        Assert.Empty(log);
    }

    [PostgresFact]
    public void A_payment_that_is_paid_back_while_it_is_told_brings_nothing()
    {
        for (var round = 0; round < 20; round++)
        {
            using var client = ServerClient.SignedIn(east);
            var key = client.Ask<CreateOrderResponse>("recharge.createOrder", new CreateOrderRequest { RechargeId = 1 }).Token;
            Parallel.For(0, 4, i => Pay(new ServerClient(i < 2 ? east : west), key, $"back-{round}", state: i % 2));
            Assert.Equal(50, client.Connect()!.Resources[1].Count);
        }
        Assert.Empty(log);
    }

    /// <summary>A game that waits too long for its answer asks again, perhaps another server.</summary>
    [PostgresFact]
    public void A_new_device_that_asks_twice_at_once_gets_one_account()
    {
        for (var round = 0; round < 20; round++)
        {
            var device = Guid.NewGuid().ToString("N");
            var accounts = new long[4];
            Parallel.For(0, accounts.Length, i => accounts[i] = (long)new ServerClient(i % 2 == 0 ? east : west)
                .Ask("/account/login?", ("deviceid", device), ("accounttype", "Anonymous"))["responseData"]!["aid"]!);
            Assert.Single(accounts.Distinct());
        }
        Assert.Empty(log);
    }

    [PostgresFact]
    public async Task Nothing_is_lost_with_the_database()
    {
        using var client = ServerClient.SignedIn(east);
        Assert.True(client.Send("shop.buyGoods", buying, 1).Status);
        postgres.Kill();
        Assert.Throws<InvalidOperationException>(() => client.Send("shop.buyGoods", buying, 2));       // east hangs up
        Assert.Contains("-1", await west.AskAsync("/game/state"));

        postgres.Start();
        for (client.server = west; client.Connect() is null; Thread.Sleep(100)) { }
        Assert.True(client.Send("shop.buyGoods", buying, 2).Status);
        Assert.Equal(10, client.Connect()!.Resources[1].Count);
    }

    [PostgresFact]
    public void Players_move_from_a_file_to_a_database()
    {
        var file = Path.GetTempFileName();
        File.Delete(file);
        var settings = new ServerSettings { database = file };
        ServerClient client;
        using (var small = new GameServer(settings, log.Add))
        {
            using (ServerClient.SignedIn(small)) { }
            client = ServerClient.SignedIn(small);
            Assert.True(client.Send("shop.buyGoods", buying, 1).Status);
        }
        settings.database = postgres.NewPlace();
        Assert.Throws<OperationCanceledException>(() => Move.Run(file, settings, static line =>
        {
            if (line.StartsWith("players", StringComparison.Ordinal)) throw new OperationCanceledException();
        }));
        Move.Run(file, settings, _ => { });     // nobody had moved yet
        Assert.Throws<IOException>(() => Move.Run(file, settings, _ => { }));

        using var large = new GameServer(settings, log.Add);
        client.server = large;
        Assert.Equal(30, client.Connect()!.Resources[1].Count);
        Assert.True(client.Send("shop.buyGoods", buying, 1).Status);        // the kept reply
        Assert.Equal(30, client.Connect()!.Resources[1].Count);
        using var newcomer = ServerClient.SignedIn(large);
        Assert.Equal(3, newcomer.Connect()!.Uid);
        File.Delete(file);
    }

    /// <summary>What a resource has come to by the ledger.</summary>
    decimal Booked(long uid, int resource)
    {
        using var connection = new Npgsql.NpgsqlConnection(postgres.Place);
        connection.Open();
        using var sum = new Npgsql.NpgsqlCommand(
            $"SELECT sum(count) FROM ledger WHERE uid = {uid} AND kind = 1 AND id = {resource}", connection);
        return (decimal)sum.ExecuteScalar()!;
    }

    /// <summary>Four devices of one player, on two servers: whoever comes last is heard, and everything adds up.</summary>
    [PostgresFact]
    public void Devices_that_push_each_other_out_do_no_harm()
    {
        const int rounds = 20;
        using var first = ServerClient.SignedIn(east);
        Parallel.For(0, 4, device =>
        {
            using var client = new ServerClient(device % 2 == 0 ? east : west, first.device);
            for (var round = 0; round < rounds; round++)
            {
                try { client.Ask<BattleStartResponse>("battle.start", Battle.Start(client.SignIn())); }
                catch (InvalidOperationException) { }       // another one was faster
            }
        });
        using var last = ServerClient.SignedIn(west, first.device);
        var player = last.Connect()!;
        Assert.Equal(player.Resources[2].Count, Booked(player.Uid, resource: 3));
        Assert.Empty(log);
    }
}
