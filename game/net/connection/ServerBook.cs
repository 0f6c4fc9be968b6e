namespace Varnhold.Skerrywar;

/// <summary>Keeps where the game servers are, and what time they have.</summary>
public abstract class ServerBook : Singleton<ServerBook>
{
    /// <summary>The server's time when <see cref="ClockMs"/> stood at 0.</summary>
    static long? startMs;

    readonly SortedDictionary<int, ServerData> servers = [];
    readonly OrderedDictionary<string, ServerConnectInfo> connectInfos = [];

    static ServerBook() => LocalizationHelpers.LanguageChanged += static () => changes++;

    /// <summary>
    /// Grows with each message from the server, and with another language, so that whoever shows the player's records knows when to look
    /// again.
    /// </summary>
    public static int changes { get; set; }

    /// <param name="notRecommended">Whether players who have a choice are led to another server.</param>
    public void CacheServerData(int id, string name, string zone, bool notRecommended)
    {
        LoggerHelper.Info($"CacheServerData serverId = {id} serverName = {name} zone = {zone}");
        if (servers.TryGetValue(id, out var server)) server.SetInfo(name, zone, notRecommended);
        else servers[id] = new(id, name, zone, notRecommended);
    }

    /// <summary>Finds a server, if need be in a fresh list. Calls back once, with null if there is no such server.</summary>
    public void TryGetServerData(int id, Action<ServerData?> onDone)
    {
        if (id < 0) LoggerHelper.Error($"Try Get Server Data but Server Id Less than 0. Server id = {id}");
        else if (servers.TryGetValue(id, out var server)) onDone(server);
        else RequestServerList(() => onDone(servers.GetValueOrDefault(id)));
    }

    public void RequestServerList(Action onDone) => PlatformSettings.Instance.Platform!.LoadServerList(onDone);

    /// <summary>All servers, the newest first.</summary>
    public List<ServerData> GetSortedServerData() => [.. servers.Values.Order()];

    public void CacheServerConnectInfo(string ip, List<int> ports)
    {
        if (ip.Length == 0) LoggerHelper.Error("CacheServerConnectInfo But IP Is Null Or Empty");
        else if (ports.Count == 0) LoggerHelper.Error("CacheServerConnectInfo But Ports Is Null Or Count = 0,IP:" + ip);
        else
        {
            LoggerHelper.Info($"CacheServerConnectInfo IP:{ip} ports:{string.Join(",", ports)}");
            connectInfos[ip] = new(ip, ports);
        }
    }

    public ServerConnectInfo? GetServerConnectInfoByIP(string ip) => connectInfos.GetValueOrDefault(ip);

    /// <summary>The addresses in the order in which they are tried.</summary>
    public List<ServerConnectInfo> GetServerConnectInfos() => [.. connectInfos.Values];

    /// <summary>
    /// The server inside the game goes by the device's clock, and so does the game. For all others it takes one that the player can't turn.
    /// That stands still while the device sleeps; after more than a nap the server has to be reached anew, and tells its time.
    /// </summary>
    static long ClockMs => LoginHub.isServerOwn ? DateTimeOffset.UtcNow.ToUnixTimeMilliseconds() : Environment.TickCount64;

    /// <summary>Takes over the server's time, in milliseconds since 1970.</summary>
    public static void SetServerTime(long serverMs) => startMs = serverMs - ClockMs;

    /// <summary>
    /// Tells the server's time, which is right even if the clock of this device is wrong. False before a server has told it.
    /// </summary>
    public static bool TryGetServerNow(out long nowMs)
    {
        nowMs = ClockMs + startMs ?? 0;
        return startMs is not null;
    }

    protected override void OnDestroy() => startMs = null;
}
