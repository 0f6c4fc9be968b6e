using Microsoft.Data.Sqlite;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.Server;

namespace Tests.Server;

/// <summary>The file that keeps the players may be old, broken or in use.</summary>
public sealed class StorageTests : ServerTest
{
    /// <summary>Does something to the file while no server uses it.</summary>
    void Change(string sql)
    {
        server.Dispose();
        using var connection = new SqliteConnection($"Data Source={settings.database};Pooling=False");
        connection.Open();
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    [Fact]
    public void AnOlderFileIsBroughtUpToDate()
    {
        using var client = ServerClient.SignedIn(server);
        client.Ask<BuyGoodsResponse>("shop.buyGoods", new BuyGoodsRequest { ShopId = 1, ItemId = 1, Count = 1 });
        Change("DROP TABLE orders; DROP TABLE unreadable; DROP TABLE ledger; PRAGMA user_version = 1");
        foreach (var column in (string[])["connection", "changed", "lastCommand", "forgotten"]) Change("ALTER TABLE players DROP COLUMN " + column);
        Restart();
        client.server = server;
        Assert.Equal(30, client.Connect()!.Resources[1].Count);
        Assert.NotEmpty(client.Ask<CreateOrderResponse>("recharge.createOrder", new CreateOrderRequest { RechargeId = 1 }).Token);
        Assert.Empty(log);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(4096)]      // only a table
    public void ABrokenFileIsPutAsideAsItIs(int from)
    {
        using (ServerClient.SignedIn(server)) { }
        server.Dispose();
        var bytes = File.ReadAllBytes(settings.database);
        Array.Fill(bytes, (byte)0x5a, from, 3000);
        File.WriteAllBytes(settings.database, bytes);

        Restart();
        using var client = ServerClient.SignedIn(server);
        Assert.Contains("broken", Assert.Single(log));
        Assert.Equal(bytes, File.ReadAllBytes(Assert.Single(Directory.GetFiles(folder, "*.broken-*"))));
    }

    [Fact]
    public async Task AFileOfANewerGameOrOneInUseIsLeftAlone()
    {
        Change("PRAGMA user_version = 99");
        Restart();
        Assert.False(await server.ready);
        Assert.Contains("newer", log[^1]);
        Change("PRAGMA user_version = 3");
        Restart();
        Assert.True(await server.ready);

        using var second = new GameServer(settings, log.Add, clock);
        Assert.False(await second.ready);
        Assert.Contains("in use", log[^1]);
        Assert.Contains("FAIL", await second.AskAsync("/account/init?"));
        using var line = second.Connect();
        Assert.False(await line.WaitAsync(default));
        Assert.Single(Directory.GetFiles(folder, "*.db"));
    }

    [Fact]
    public void APlayerWhoCanNotBeReadBeginsAnew()
    {
        using var client = ServerClient.SignedIn(server);
        using var other = ServerClient.SignedIn(server);
        Change($"UPDATE players SET state = x'7b7b' WHERE aid = {client.aid}");
        Restart();
        client.server = other.server = server;
        Assert.Equal(3, client.SignIn().Hero.Count);
        Assert.NotNull(other.Connect());
        Assert.Single(log);
        Change("CREATE TABLE proof AS SELECT CASE WHEN (SELECT hex(state) FROM unreadable) = '7B7B' THEN 1 ELSE json('no') END");
    }
}
