using System.Text.Json.Nodes;
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using Varnhold.Skerrywar.Protocol;

namespace Bench.Servers;

/// <summary>A player who fights, reports, loses, and fights again. When his line breaks he calls anew and asks again.</summary>
/// <param name="device">By this the server knows him.</param>
/// <param name="ask">Asks a server something over the web.</param>
/// <param name="call">Connects with a server, with any of them if there are several.</param>
sealed class Visitor(string device, Func<string, KeyValuePair<string, string>[], Task<string>> ask, Func<Task<ServerLine>> call)
{
    const int mostSquads = 4;

    ServerLine? line;
    BattleStartResponse battle = null!;
    int number;

    /// <summary>By this a server lets him in again.</summary>
    public Login login { get; private set; } = null!;

    /// <summary>What the server said of him when he last called.</summary>
    public Init player { get; private set; } = null!;

    /// <summary>How often he has had to call.</summary>
    public int calls { get; private set; }

    public async Task SignInAsync()
    {
        string? answer = null;
        while (answer is null)
        {
            try { answer = await ask("/account/login?", [new("deviceid", device), new("accounttype", "Anonymous")]); }
            catch (HttpRequestException) { await Task.Delay(100); }     // on a busy machine the server's patience may end first
        }
        var account = JsonNode.Parse(answer)!["responseData"]!;
        login = new Login { Aid = (long)account["aid"]!, Token = (string)account["token"]!, ServerId = 1 };
        await CallAsync();
    }

    /// <summary>Tries until a server lets him in. He has nobody else who plays for him, so each has to.</summary>
    public async Task CallAsync()
    {
        line?.Dispose();
        while (true)
        {
            try
            {
                line = await call();
                calls++;
                line.Send(new Packet(PacketKind.Login, "home", login.ToByteArray()));
                if (await ReadAsync() is { } result)
                {
                    if (result.bytes.Span[0] == 0) throw new InvalidDataException($"Account {login.Aid} was refused.");
                    if (await ReadAsync() is { } init)
                    {
                        player = Init.Parser.ParseFrom(init.bytes.Span);
                        return;
                    }
                }
            }
            catch (Exception error) when (error is IOException or System.Net.Sockets.SocketException) { }
            await Task.Delay(100);
        }
    }

    async Task<Packet?> ReadAsync() => await line!.WaitAsync(default) && line.TryReceive(out var packet) ? packet : null;

    public async Task<Response> AskAsync(string command, IMessage? request = null)
    {
        var envelope = new Request { SeqId = ++number, Param = request is null ? null : Any.Pack(request) }.ToByteArray();
        while (true)
        {
            line!.Send(new Packet(PacketKind.Message, command, envelope));
            while (await ReadAsync() is { } packet)
                if (packet.name == command) return Response.Parser.ParseFrom(packet.bytes.Span);
            await CallAsync();
        }
    }

    public async Task NextAsync()
    {
        var island = player.StoryInfo[number / 8 % player.StoryInfo.Count].StoryId;
        switch (number % 8)
        {
            case 0:
                var start = new BattleStartRequest { StoryId = island, HeroUuid = { Squads().Select(static squad => squad.HeroUuid) } };
                battle = (await AskAsync("battle.start", start)).Detail.Unpack<BattleStartResponse>();
                break;
            case < 5:
                await AskAsync("battle.update", new BattleUpdateRequest { InstanceId = battle.InstanceId, Hero = { Squads() } });
                break;
            case 5:
                var end = new BattleEndRequest { StoryId = island, InstanceId = battle.InstanceId, Hero = { Squads() } };
                if (!(await AskAsync("battle.end", end)).Status) throw new InvalidDataException("A battle could not be ended.");
                break;
            case 6:
                await AskAsync("story.info");
                break;
            default:
                await AskAsync("hero.upgradeHp", new UpgradeHpRequest { HeroUuid = player.Hero[0].Uuid });     // he is too poor
                break;
        }
    }

    IEnumerable<BattleUpdate> Squads() =>
        player.Hero.Take(mostSquads).Select(hero => new BattleUpdate { HeroUuid = hero.Uuid, Survive = true, Deaths = number % 3 });
}
