using System.Diagnostics;
using System.Text.Json;
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using Varnhold.Skerrywar.Protocol;

namespace Tests.Server;

/// <summary>The server may be killed at any moment: what it has confirmed stays, and what comes again counts once.</summary>
public sealed class KilledTests : IDisposable
{
    const int deaths = 4;

    readonly TimeSpan patience = TimeSpan.FromSeconds(30);
    readonly string folder = Directory.CreateTempSubdirectory("skerrywar").FullName;
    readonly Random chance = new(11);
    Process? process;
    int webPort, gamePort;
    ServerLine line = null!;
    Login login = null!;
    Init player = null!;
    int number;

    public void Dispose()
    {
        process?.Kill();
        process?.WaitForExit();
        process?.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Starts a server in a process of its own, on ports that it finds itself.</summary>
    void Start()
    {
        var file = Path.Combine(folder, "server.json");
        File.WriteAllText(file, JsonSerializer.Serialize(new
        {
            database = Path.Combine(folder, "players.db"),
            content = Path.Combine(AppContext.BaseDirectory, "content"),
            webPort = 0,
            servers = new[] { new { id = 1, name = "Home", zone = "home", host = "localhost", port = 0 } },
        }));
        process?.Dispose();
        process = Process.Start(new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Skerrywar.Server.dll"), file])
        {
            RedirectStandardOutput = true,
        })!;
        var ports = System.Text.RegularExpressions.Regex.Matches(process.StandardOutput.ReadLine()!, @"port (\d+)");
        (webPort, gamePort) = (int.Parse(ports[0].Groups[1].Value), int.Parse(ports[1].Groups[1].Value));
    }

    /// <summary>Whatever the line was doing: signs in with the same token, as a game does whose connection broke.</summary>
    async Task ConnectAsync()
    {
        line = await ServerLine.ConnectAsync("localhost", gamePort, secure: false, default);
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
            await process!.WaitForExitAsync();
            Start();
            await ConnectAsync();
        }
    }

    [Fact]
    public async Task NothingIsLostAndNothingGivenTwice()
    {
        Start();
        using var web = new HttpClient();
        var form = new FormUrlEncodedContent([new("deviceid", Guid.NewGuid().ToString("N")), new("accounttype", "Anonymous")]);
        var reply = await (await web.PostAsync($"http://localhost:{webPort}/account/login?", form)).Content.ReadAsStringAsync();
        var account = JsonDocument.Parse(reply).RootElement.GetProperty("responseData");
        login = new Login { Aid = account.GetProperty("aid").GetInt64(), Token = account.GetProperty("token").GetString(), ServerId = 1 };
        await ConnectAsync();

        long coins = player.Resources[0].Count, kills = 0;
        int killed = 0, hpLevel = 1;
        while (killed < deaths)
        {
            var death = process!;
            var time = Task.Delay(chance.Next(400)).ContinueWith(_ => death.Kill(), TaskScheduler.Default);
            while (!time.IsCompleted)
            {
                var start = (await AskAsync("battle.start", Battle.Start(player))).Detail.Unpack<BattleStartResponse>();
                Assert.True((await AskAsync("battle.end", Battle.Won(start, coins: 20, kills: 3))).Status);
                kills += 3;
                coins += Coins((await AskAsync("battle.acceptReward")).Detail.Unpack<BattleAcceptRewardResponse>().Reward);
                if (hpLevel > 1 || coins < 200) continue;
                Assert.True((await AskAsync("hero.upgradeHp", new UpgradeHpRequest { HeroUuid = player.Hero[0].Uuid })).Status);
                (coins, hpLevel) = (coins - 200, 2);
            }
            killed++;
            await AskAsync("task.info");        // brings the server back
            line.Dispose();
            await ConnectAsync();
            Assert.Equal((coins, hpLevel), (player.Resources[0].Count, player.Hero[0].HpLevel));
            Assert.Equal(kills, player.KillRecord.Sum(static record => record.HeroKillMonsterInfo.Sum(static kill => (long)kill.Count)));
        }
    }

    static long Coins(RewardList list) =>
        list.Reward.Where(static reward => reward.Resource?.ConfigId == 1).Sum(static reward => reward.RewardCount);
}
