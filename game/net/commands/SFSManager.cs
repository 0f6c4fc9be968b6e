using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Net;

/// <summary>Everything that the game sends to its server goes through here, and what comes from there finds its receiver.</summary>
public sealed class SFSManager : Singleton<SFSManager>
{
    public readonly SFSConnection connection = new();

    public ServerState State => connection.state;

    /// <summary>Connects and logs in.</summary>
    public void Connect(Action<bool> onDone) => connection.BeginConnect(onDone);

    /// <summary>Sets the zone to log in to.</summary>
    public void SetConnectInfo(string zone) => ConnectorInfoStore.SetZone(zone);

    /// <returns>False, with nothing sent, if the player isn't logged in.</returns>
    public bool Send(string name, Request request) => connection.SendRequest(name, request);

    public void OnServerMessage(string name, ReadOnlyMemory<byte> bytes)
    {
        LoggerHelper.Info($"<color=green>Receive</color> msg,cmd: <color=green>{name}</color>");
        if (!PushManager.Instance.Dispatch(name, bytes)) CommandManager.Instance.OnResponse(name, Response.Parser.ParseFrom(bytes.Span));
        ServerBook.changes++;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        SleepWatch.Woken += connection.CallAnew;
    }

    protected override void OnUpdate() => connection.Tick();

    protected override void OnDestroy()
    {
        SleepWatch.Woken -= connection.CallAnew;
        connection.Shutdown();
    }
}
