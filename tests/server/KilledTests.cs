using System.Text.Json;
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using Varnhold.Skerrywar.Protocol;

namespace Tests.Server;

/// <summary>The server may be killed at any moment: what it has confirmed stays, and what comes again counts once.</summary>
public sealed class KilledTests : IDisposable
{
    const int deaths = 4;

    /// <summary>Gift words that bring 100 coins or 10 bread each, but only once.</summary>
    const int words = 5000;

    readonly TimeSpan patience = TimeSpan.FromSeconds(30);
    readonly string folder = Directory.CreateTempSubdirectory("skerrywar").FullName;
    readonly Random chance = new(11);
    readonly ServerProcess server;
    ServerLine line = null!;
    Login login = null!;
    Init player = null!;
    int number;

    public KilledTests() => server = new(folder, Path.Combine(folder, "players.db"),
        Enumerable.Range(0, words).SelectMany(static word => ((string, int)[])[("COINS" + word, 10100), ("BREAD" + word, 30010)])
            .ToDictionary());

    public void Dispose()
    {
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Whatever the line was doing: signs in with the same token, as a game does whose connection broke.</summary>
    async Task ConnectAsync()
    {
        line = await ServerLine.ConnectAsync("localhost", server.GamePort, secure: false, default);
        line.Send(new Packet(PacketKind.Login, "home", login.ToByteArray()));
        Assert.Equal(1, (await ReadAsync())!.Value.bytes.Span[0]);
        player = Init.Parser.ParseFrom((await ReadAsync())!.Value.bytes.Span);
    }

    async Task<Packet?> ReadAsync() =>
        await line.WaitAsync(default).AsTask().WaitAsync(patience) && line.TryReceive(out var packet) ? packet : null;

    /// <summary>Asks until there is an answer, starting the server again if it has died meanwhile.</summary>
    async Task<Response> AskAsync(string command, IMessage? request = null)
    {
        var envelope = new Request { SeqId = ++number, Param = request is null ? null : Any.Pack(request) }.ToByteArray();
        while (true)
        {
            line.Send(new Packet(PacketKind.Message, command, envelope));
            while (await ReadAsync() is { } packet)
                if (packet.name == command) return Response.Parser.ParseFrom(packet.bytes.Span);
            await server.EndAsync();
            server.Start();
            await ConnectAsync();
        }
    }

    [Fact]
    public async Task Nothing_is_lost_and_nothing_given_twice()
    {
        Assert.Matches("^20", server.Welcome);      // and not 25…, as people count in Thailand
        using var web = new HttpClient();
        var form = new FormUrlEncodedContent([new("deviceid", Guid.NewGuid().ToString("N")), new("accounttype", "Anonymous")]);
        var reply = await (await web.PostAsync($"http://localhost:{server.WebPort}/account/login?", form)).Content.ReadAsStringAsync();
        var account = JsonDocument.Parse(reply).RootElement.GetProperty("responseData");
        login = new Login { Aid = account.GetProperty("aid").GetInt64(), Token = account.GetProperty("token").GetString(), ServerId = 1 };
        await ConnectAsync();

        var coins = player.Resources[0].Count;
        int killed = 0, hpLevel = 1, word = 0;
        while (killed < deaths)
        {
            var time = Task.Delay(chance.Next(400)).ContinueWith(_ => server.Kill(), TaskScheduler.Default);
            while (!time.IsCompleted)
            {
                Assert.True((await AskAsync("battle.start", Battle.Start(player))).Status);
                foreach (var gift in (string[])["BREAD", "COINS"])
                    Assert.True((await AskAsync("giftCode.receiveReward", new ReceiveRewardRequest { Code = gift + word })).Status);
                word++;
                coins += 100;
                if (hpLevel > 1 || coins < 200) continue;
                Assert.True((await AskAsync("hero.upgradeHp", new UpgradeHpRequest { HeroUuid = player.Hero[0].Uuid })).Status);
                (coins, hpLevel) = (coins - 200, 2);
            }
            killed++;
            await AskAsync("task.info");        // brings the server back
            line.Dispose();
            await ConnectAsync();
            Assert.Equal((coins, hpLevel), (player.Resources[0].Count, player.Hero[0].HpLevel));
        }
    }
}
