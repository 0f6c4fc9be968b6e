using System.Text.Json.Nodes;
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.Server;

namespace Tests.Server;

/// <summary>A game as its server sees it: signs in, asks, and hears what it is told.</summary>
sealed class ServerClient(GameServer server, string? device = null) : IDisposable
{
    public GameServer server = server;

    readonly TimeSpan patience = TimeSpan.FromSeconds(20);
    int number;

    public string device { get; private set; } = device ?? "";
    public string token { get; private set; } = "";
    public long aid { get; private set; }
    public ServerLine line { get; private set; } = null!;

    /// <summary>All that came without being asked for.</summary>
    public List<(string name, IMessage message)> pushes { get; } = [];

    public static ServerClient SignedIn(GameServer server, string? device = null)
    {
        var client = new ServerClient(server, device);
        client.SignIn();
        return client;
    }

    public JsonNode Ask(string path, params (string name, string value)[] form)
    {
        var fields = form.Select(static field => KeyValuePair.Create(field.name, field.value)).ToList();
        return JsonNode.Parse(server.AskAsync(path, fields).WaitAsync(patience).Result)!;
    }

    /// <summary>As a game does that has just been started.</summary>
    public Init SignIn()
    {
        if (device == "") device = (string)Ask("/account/init?", ("deviceid", ""), ("newdevice", "1"))["responseData"]!["deviceId"]!;
        var account = Ask("/account/login?", ("deviceid", device), ("accounttype", "Anonymous"), ("token", ""))["responseData"]!;
        (aid, token, number) = ((long)account["aid"]!, (string)account["token"]!, 0);
        return Connect() ?? throw new InvalidOperationException("Refused.");
    }

    /// <summary>As after a broken connection. Null if the server doesn't want us.</summary>
    public Init? Connect() => Enter("home", new Login { Aid = aid, Token = token, ServerId = 1, DeviceId = device });

    public Init? Enter(string zone, Login login)
    {
        line?.Dispose();
        line = server.Connect();
        line.Send(new Packet(PacketKind.Login, zone, login.ToByteArray()));
        var result = Read();
        if (result is not { kind: PacketKind.LoginResult } || result.Value.bytes.Span[0] == 0) return null;
        return Init.Parser.ParseFrom(Read()!.Value.bytes.Span);
    }

    public T Ask<T>(string command, IMessage? request = null) where T : IMessage, new()
    {
        var reply = Send(command, request, ++number);
        return reply.Status ? reply.Detail.Unpack<T>() : throw new InvalidOperationException(command + " was refused.");
    }

    /// <summary>The reason for which a command is refused, 0 if it is done.</summary>
    public int Refusal(string command, IMessage? request = null) =>
        Send(command, request, ++number) is { Status: false } reply ? reply.Detail.Unpack<Error>().Code : 0;

    public Response Send(string command, IMessage? request, int number)
    {
        this.number = Math.Max(this.number, number);
        var envelope = new Request { SeqId = number, Param = request is null ? null : Any.Pack(request) };
        line.Send(new Packet(PacketKind.Message, command, envelope.ToByteArray()));
        while (Read() is { } packet)
        {
            if (Push.All.TryGetValue(packet.name, out var parser)) pushes.Add((packet.name, parser.ParseFrom(packet.bytes.Span)));
            else if (Response.Parser.ParseFrom(packet.bytes.Span) is var reply && reply.SeqId == number) return reply;
        }
        throw new InvalidOperationException("The server hung up.");
    }

    /// <summary>The next thing that the server says, or null when it has hung up.</summary>
    public Packet? Read()
    {
        using var limit = new CancellationTokenSource(patience);
        return line.WaitAsync(limit.Token).AsTask().Result && line.TryReceive(out var packet) ? packet : null;
    }

    public void Dispose() => line?.Dispose();
}
