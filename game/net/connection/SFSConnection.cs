using Google.Protobuf;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>
/// The one connection to the game server. It finds the server, logs in, receives its messages, and connects again when the line is lost.
/// </summary>
public sealed class SFSConnection
{
    /// <summary>Seconds that a connection and a login may take. After that the next address is tried.</summary>
    internal const double connectSeconds = 3, loginSeconds = 10;

    /// <summary>Seconds between two rounds through all addresses, once the game runs.</summary>
    internal const double restSeconds = 3;

    /// <summary>Seconds that the server may leave a question without any word. After that the line counts as lost.</summary>
    const double silenceSeconds = 10;

    readonly Queue<Packet> responseQueue = new();
    ServerConnector? connector;
    Task<ServerLine>? calling;
    ServerLine? line;
    Action<bool>? onDone;
    double stateSince, restUntil;
    double? askedAt;    // the first question since the server has last said anything
    bool isRunning;

    /// <summary>Heard when the server no longer lets the player in whom it knew until now, perhaps since he plays elsewhere.</summary>
    /// <remarks>The connection then rests until it is begun anew.</remarks>
    public event Action? LoginRefused;

    public ServerState state
    {
        get;
        private set => (field, stateSince) = (value, NetClock.Now);
    }

    /// <summary>Starts to connect and log in.</summary>
    /// <param name="callback">Called once with the result. A callback that still waited is forgotten.</param>
    public void BeginConnect(Action<bool> callback)
    {
        state = ServerState.SERVER_STATE_NOT_HAVE_CONNECT_INFO;
        onDone = callback;
        isRunning = true;
    }

    /// <returns>False, with nothing sent, if the player isn't logged in.</returns>
    public bool SendRequest(string name, IMessage message)
    {
        if (state != ServerState.SERVER_CONNECTED || line is not { IsOpen: true }) return false;
        line.Send(new(PacketKind.Message, name, message.ToByteArray()));
        askedAt ??= NetClock.Now;
        return true;
    }

    /// <summary>Called once a frame, also in pauses.</summary>
    public void Tick()
    {
        if (!isRunning) return;
        Listen();
        switch (state)
        {
            case ServerState.SERVER_STATE_NOT_HAVE_CONNECT_INFO when NetClock.Now >= restUntil:
                if (ConnectorInfoStore.Current is null) Fail();
                else state = ServerState.SERVER_STATE_HAVE_CONNECT_INFO;
                break;
            case ServerState.SERVER_STATE_HAVE_CONNECT_INFO:
                state = ServerState.SERVER_STATE_NOT_CONNECT;
                break;
            case ServerState.SERVER_STATE_NOT_CONNECT:
                connector = new(ConnectorInfoStore.Current!);
                connector.Restart();
                Call();
                break;
            case ServerState.SERVER_STATE_CONNECTING when NetClock.Now - stateSince >= connectSeconds:
            case ServerState.SERVER_STATE_LOGIN when NetClock.Now - stateSince >= loginSeconds:
                state = ServerState.SERVER_STATE_CONNECTRETRY;
                break;
            case ServerState.SERVER_STATE_CONNECTRETRY:
                if (connector!.CanRetry) Call();
                else HandleConnectFailure();
                break;
            case ServerState.SERVER_STATE_CONNECT_SUCCESS:
                SendLogin();
                break;
            case ServerState.SERVER_CONNECTED when NetClock.Now - askedAt >= silenceSeconds:
                OnConnectionLost();
                break;
            case ServerState.SERVER_CONNECTED:
                DrainResponses();
                break;
            case ServerState.SERVER_CONNECT_FAIL:
                isRunning = false;
                Shutdown();
                break;
        }
    }

    /// <summary>Connects anew with a server of others, and so hears its time.</summary>
    public void CallAnew()
    {
        if (state == ServerState.SERVER_CONNECTED && !LoginHub.isServerOwn) OnConnectionLost();
    }

    /// <summary>Leaves the server. Messages that were sent before still arrive there.</summary>
    public void Shutdown()
    {
        line?.Dispose();
        // A server may still answer the call, so its line has to be closed.
        calling?.ContinueWith(static call => call.Result.Dispose(), TaskContinuationOptions.OnlyOnRanToCompletion);
        (line, calling, askedAt) = (null, null, null);
        responseQueue.Clear();
    }

    void Call()
    {
        Shutdown();
        calling = connector!.ConnectNext();
        if (calling is null) HandleConnectFailure();
        else state = ServerState.SERVER_STATE_CONNECTING;
    }

    /// <summary>Handles what has happened on the line since the last frame.</summary>
    void Listen()
    {
        if (calling is { IsCompleted: true })
        {
            if (calling.IsCompletedSuccessfully) (line, state) = (calling.Result, ServerState.SERVER_STATE_CONNECT_SUCCESS);
            else
            {
                LoggerHelper.Info("onConnection error:" + calling.Exception?.GetBaseException().Message);
                state = ServerState.SERVER_STATE_CONNECTRETRY;
            }
            calling = null;
        }
        if (line is null) return;
        while (line.TryReceive(out var packet))
        {
            askedAt = null;
            if (packet.kind == PacketKind.LoginResult) OnLogin(packet.bytes.Span is [1, ..]);
            else responseQueue.Enqueue(packet);
        }
        // A server hangs up on whom it refuses. The player is asked then what to do.
        if (!line.IsOpen && state != ServerState.SERVER_CONNECT_FAIL) OnConnectionLost();
    }

    void SendLogin()
    {
        line!.Send(new(PacketKind.Login, connector!.Info.Zone, new LoginMessageBuilder().login.ToByteArray()));
        state = ServerState.SERVER_STATE_LOGIN;
    }

    void OnLogin(bool success)
    {
        if (success)
        {
            LoggerHelper.Info("login success");
            state = ServerState.SERVER_CONNECTED;
            CompleteConnect(true);
            return;
        }
        LoggerHelper.Error("login error", isShowStack: false);
        if (IsReturning)
        {
            state = ServerState.SERVER_CONNECT_FAIL;
            LoginRefused?.Invoke();
        }
        else state = ServerState.SERVER_STATE_CONNECTRETRY;
    }

    void OnConnectionLost()
    {
        LoggerHelper.Error("OnConnectionLost:", isShowStack: false);
        if (state == ServerState.SERVER_CONNECTED) DrainResponses();
        Shutdown();
        CommandManager.Instance.QueueAllForResend();
        // A server that hangs up before it has let the player in won't let him in at the next call either, so the next address is tried.
        var hadLetIn = state == ServerState.SERVER_CONNECTED;
        state = hadLetIn ? ServerState.SERVER_STATE_NOT_HAVE_CONNECT_INFO : ServerState.SERVER_STATE_CONNECTRETRY;
    }

    /// <summary>Whether a running game has lost its connection and looks for a new one, so that nobody waits for the first.</summary>
    bool IsReturning => onDone is null;

    /// <summary>Whether the game has lost its server and tries to reach it again.</summary>
    public bool IsConnectingAnew => isRunning && IsReturning && state != ServerState.SERVER_CONNECTED;

    /// <summary>
    /// Called when no address has helped. Code that waits for the connection is told; later the connection goes on trying by itself.
    /// </summary>
    void HandleConnectFailure()
    {
        if (PlatformSettings.Instance.Platform?.LoginLogAddress is { Length: > 0 } report) WWWLoader.Instance.Get(report);
        if (IsReturning)
        {
            restUntil = NetClock.Now + restSeconds;
            state = ServerState.SERVER_STATE_NOT_HAVE_CONNECT_INFO;
        }
        else Fail();
    }

    void Fail()
    {
        state = ServerState.SERVER_CONNECT_FAIL;
        CompleteConnect(false);
    }

    void CompleteConnect(bool success)
    {
        var callback = onDone;
        onDone = null;
        callback?.Invoke(success);
    }

    void DrainResponses()
    {
        while (responseQueue.TryDequeue(out var packet))
        {
            try { SFSManager.Instance.OnServerMessage(packet.name, packet.bytes); }
            catch (Exception e) { LoggerHelper.Except(e, $"What the server says about {packet.name} can't be used"); }
        }
    }
}
