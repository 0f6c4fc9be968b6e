using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using Varnhold.Skerrywar.Protocol;

namespace Tests.Net;

/// <summary>A server inside the game that answers as the test wants.</summary>
sealed class PlayServer : NearServer
{
    public const string ready = """{"code":"SUCCESS","responseData":{"deviceId":"device-1","state":0}}""";

    public static readonly string loggedIn = $$$"""
        {"code":"SUCCESS","responseData":{"aid":7,"uid":70,"isNew":1,"deviceId":"device-1","token":"secret",
        "serverInfo":{"zone":"North","name":"First","id":3,"state":0},"connectInfo":[{"ip":"{{{Host}}}","ports":[1,2]}]}}
        """;

    /// <summary>Web addresses that were asked for, without the query, and the forms that were sent.</summary>
    public readonly List<string> asked = [];
    public readonly List<string> forms = [];

    /// <summary>Answers by web path; null never answers. Other paths get <see cref="ready"/>.</summary>
    public readonly Dictionary<string, Func<string?>> web = new() { ["/account/login"] = () => loggedIn };

    public bool isDeaf;
    public bool refuses;
    public bool sendsNoPlayer;
    public int calls;
    public readonly List<Login> logins = [];
    public readonly List<(string name, Request request)> commands = [];

    /// <summary>The answer to a command; null gives none.</summary>
    public Func<string, Request, Response?> reply = (name, request) =>
        Success(request, Command.All[name].reply?.ParseFrom([]) ?? new Empty());

    ServerLine? line;

    public PlayServer()
    {
        Stop();    // another test may have left a real server, which holds its file
        current = this;
    }

    public override async Task<string> AskAsync(string pathAndQuery, IReadOnlyList<KeyValuePair<string, string>>? form = null)
    {
        var path = pathAndQuery.Split('?')[0];
        lock (asked)
        {
            asked.Add(path);
            forms.Add(string.Join("&", form?.Select(field => field.Key + "=" + field.Value) ?? []));
        }
        if ((web.GetValueOrDefault(path) ?? (() => ready))() is { } answer) return answer;
        await Task.Delay(Timeout.Infinite);
        return "";
    }

    public override ServerLine Connect()
    {
        Interlocked.Increment(ref calls);
        var (game, server) = ServerLine.Pair();
        line = server;
        if (!isDeaf) _ = Serve(server);
        return game;
    }

    async Task Serve(ServerLine server)
    {
        while (await server.WaitAsync(default))
            while (server.TryReceive(out var packet))
                if (packet.kind == PacketKind.Login) LetIn(server, packet);
                else Answer(server, packet.name, Request.Parser.ParseFrom(packet.bytes.Span));
    }

    void LetIn(ServerLine server, Packet packet)
    {
        logins.Add(Login.Parser.ParseFrom(packet.bytes.Span));
        server.Send(new(PacketKind.LoginResult, "", new byte[] { refuses ? (byte)0 : (byte)1 }));
        if (refuses) server.Dispose();
        if (refuses || sendsNoPlayer) return;
        Push("push.init", new Init { Uid = 70, ServerTime = 1_900_000_000_000, AdvertInfo = new(), BattleTokenInfo = new() });
    }

    void Answer(ServerLine server, string name, Request request)
    {
        lock (commands) commands.Add((name, request));
        if (reply(name, request) is { } response) server.Send(new(PacketKind.Message, name, response.ToByteArray()));
    }

    public void Push(string name, IMessage message) => line!.Send(new(PacketKind.Message, name, message.ToByteArray()));

    public void HangUp() => line!.Dispose();

    public override void Dispose() => line?.Dispose();

    public static Response Success(Request request, IMessage detail) =>
        new() { SeqId = request.SeqId, Status = true, Detail = Any.Pack(detail) };

    public static Response Refusal(Request request, int code) =>
        new() { SeqId = request.SeqId, Detail = Any.Pack(new Error { Code = code }) };
}
