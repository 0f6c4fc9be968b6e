using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.Server;

namespace Tests.Server;

/// <summary>Commands come again after a broken connection, and players sign in from more than one device.</summary>
public sealed class RepeatingTests : ServerTest
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_command_that_comes_again_counts_once(bool restartsBetween)
    {
        using var client = new ServerClient(server);
        var buying = new BuyGoodsRequest { ShopId = 1, ItemId = 1, Count = 1 };     // 20 of the 50 gems
        client.SignIn();
        var first = client.Send("shop.buyGoods", buying, 1);
        Assert.True(first.Status);
        if (restartsBetween) Restart();
        client.server = server;

        Assert.Equal(30, client.Connect()!.Resources[1].Count);
        Assert.Equal(first, client.Send("shop.buyGoods", buying, 1));
        Assert.Equal(["push.init", "push.taskInfo"], [client.Read()!.Value.name, client.Read()!.Value.name]);
        Assert.Equal(30, client.Connect()!.Resources[1].Count);
        Assert.True(client.Send("shop.buyGoods", buying, 2).Status);
        Assert.Equal(10, client.Connect()!.Resources[1].Count);

        // A game that has been started anew counts from 1 again and means something else by it.
        Assert.Equal(10, client.SignIn().Resources[1].Count);
        Assert.Equal(8, client.Refusal("shop.buyGoods", buying));
    }

    [Fact]
    public async Task A_command_whose_reply_is_forgotten_is_not_done_again()
    {
        using var client = ServerClient.SignedIn(server);
        var buying = new BuyGoodsRequest { ShopId = 1, ItemId = 1, Count = 1 };
        Assert.True(client.Send("shop.buyGoods", buying, 1).Status);
        clock.now += TimeSpan.FromDays(1.5);
        await server.TidyAsync();
        Assert.False(client.Send("shop.buyGoods", buying, 1).Status);
        Assert.True(client.Send("shop.buyGoods", buying, 2).Status);
        Assert.Equal(10, client.Connect()!.Resources[1].Count);
    }

    [Fact]
    public void A_command_that_was_overtaken_is_still_done()
    {
        using var client = ServerClient.SignedIn(server);
        Assert.True(client.Send("draw.drawCard", new DrawCardRequest { CardPoolId = 1, Count = 1 }, 5).Status);
        Assert.True(client.Send("draw.drawCard", new DrawCardRequest { CardPoolId = 2, Count = 1 }, 3).Status);
        Assert.Equal([1, 1, 0], client.Ask<GetDrawInfoResponse>("draw.drawInfo").DrawCardInfo.Select(static chest => chest.DrawCount));
    }

    [Fact]
    public void Only_the_last_sign_in_of_an_account_is_heard()
    {
        using var phone = ServerClient.SignedIn(server);
        clock.now += TimeSpan.FromMinutes(1);
        using var table = ServerClient.SignedIn(server, phone.device);
        Assert.Equal(phone.aid, table.aid);
        while (phone.Read() is not null) { }       // the server hangs up
        Assert.Null(phone.Connect());
        Assert.NotNull(table.Connect());
    }

    [Fact]
    public void The_log_tells_what_games_have_called_in_vain()
    {
        using var client = new ServerClient(server);
        client.Ask("/log/login?aid=7&sid=1");
        foreach (var address in (int[])[0, 1]) client.Ask($"/log/cdn?type={address}&reason=Gone&param1=0&param=");
        var lines = new List<string>();
        for (var minute = 0; minute < 2; minute++) server.figures.Write(lines.Add, players: 0);
        Assert.EndsWith("connections that failed: 1, downloads that failed: 2", Assert.Single(lines));
    }

    [Fact]
    public void Servers_that_share_a_key_know_each_others_accounts()
    {
        var key = new string('7', 64);
        settings.tokenKey = key;
        Restart();
        using var client = ServerClient.SignedIn(server);
        var elsewhere = new ServerSettings
        {
            database = Path.Combine(folder, "elsewhere.db"), id = 2, servers = [new(), new() { id = 2, zone = "far" }], tokenKey = key,
        };
        using var far = new GameServer(elsewhere, log.Add, clock);
        client.server = far;
        Assert.Equal(3, client.Enter("far", new Login { Aid = client.aid, Token = client.token, ServerId = 2 })!.Hero.Count);
        Assert.Null(client.Enter("home", new Login { Aid = client.aid, Token = client.token, ServerId = 1 }));
    }

    [Fact]
    public void Of_two_worlds_on_one_machine_a_game_finds_the_one_where_it_signs_in()
    {
        (settings.id, settings.servers) = (2, [new() { host = "isles" }, new() { id = 2, zone = "far", host = "isles", port = 8445 }]);
        Restart();
        using var client = new ServerClient(server);
        var device = client.Ask("/account/init?", ("newdevice", "1"))["responseData"]!["deviceId"]!;
        var account = client.Ask("/account/login?", ("deviceid", (string)device!), ("accounttype", "Anonymous"))["responseData"]!;
        Assert.Equal("far", (string)account["serverInfo"]!["zone"]!);
        Assert.Equal("""[{"ip":"isles","ports":[8445]}]""", account["connectInfo"]!.ToJsonString());
        Assert.Equal("""[{"ip":"isles","ports":[8444,8445]}]""", client.Ask("/get/serverlist?")["connectInfo"]!.ToJsonString());
    }

    [Fact]
    public void Nobody_enters_without_his_token()
    {
        using var victim = ServerClient.SignedIn(server);
        using var thief = ServerClient.SignedIn(server);
        var good = new Login { Aid = thief.aid, Token = thief.token, ServerId = 1 };
        Assert.True(Enters(good));
        Assert.False(Enters(new Login(good) { Aid = victim.aid }));
        Assert.False(Enters(new Login(good) { Uid = victim.Connect()!.Uid }));
        Assert.False(Enters(new Login(good) { Token = "" }));
        Assert.False(Enters(new Login(good) { Token = (thief.token[0] == '0' ? '1' : '0') + thief.token[1..] }));
        Assert.False(Enters(new Login(good) { ServerId = 2 }));
        Assert.False(Enters(good, zone: "elsewhere"));
        clock.now += TimeSpan.FromDays(31);
        Assert.False(Enters(good));

        bool Enters(Login login, string zone = "home") => thief.Enter(zone, login) is not null;
    }
}
