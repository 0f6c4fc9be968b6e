using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Keeps what servers have told: who the player is, what he has bought, where the servers are and what time they have.</summary>
public sealed class DataManager : Singleton<DataManager>
{
    readonly Dictionary<int, RechargeData> recharges = [];
    readonly SortedDictionary<int, ServerData> servers = [];
    readonly OrderedDictionary<string, ServerConnectInfo> connectInfos = [];

    PlayerData? player;

    static DataManager() => LocalizationHelpers.LanguageChanged += static () => changes++;

    /// <summary>
    /// Grows with each message from the server, and with another language, so that whoever shows the player's records knows when to look
    /// again.
    /// </summary>
    public static int changes { get; set; }

    /// <summary>The player's record; null until the server has sent it.</summary>
    public static PlayerData? Player => HasInstance ? Instance.player : null;

    /// <summary>Takes over all that the server says of the player after a sign-in.</summary>
    /// <exception cref="InvalidDataException">The message holds no player.</exception>
    public void ApplyInit(Init message)
    {
        SetServerTime(message.ServerTime);
        if (player is not null) player.Refresh(message);
        else
        {
            player = PlayerData.Build(message) ?? throw new InvalidDataException("The server's first message tells of no player");
            player.BuildChapters();
        }
        SyncRechargeData(message.RechargeInfo);
        player.UpdateWarToken(message.BattleTokenInfo);
    }

    // Purchases

    public RechargeData? GetRechargeData(int rechargeId) => recharges.GetValueOrDefault(rechargeId);

    /// <summary>Replaces all known purchases by these.</summary>
    public void SyncRechargeData(IReadOnlyCollection<RechargeInfo> messages)
    {
        foreach (var id in recharges.Keys.Except(messages.Select(message => message.RechargeId)).ToList()) recharges.Remove(id);
        foreach (var message in messages) UpdateRechargeData(message);
    }

    /// <summary>Takes over one purchase that is new or has brought its gifts. The others stay as they are.</summary>
    public void UpdateRechargeData(RechargeInfo message)
    {
        if (recharges.TryGetValue(message.RechargeId, out var known)) known.Update(message);
        else if (PlatformSettings.Instance.Platform is not { platformKind: PlatformKind.AppStore })
            recharges[message.RechargeId] = new(message);
    }

    // Listeners to changes. Before the server has sent the player there is no record to listen to.

    public void AddPlayerInfoListener(PlayerChangeKind kind, ChangeHandler<PlayerData, PlayerChangeKind> listener) =>
        player?.AddKindListener(kind, listener);

    public void RemovePlayerInfoListener(PlayerChangeKind kind, ChangeHandler<PlayerData, PlayerChangeKind> listener) =>
        player?.RemoveKindListener(kind, listener);

    // Servers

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

    // The server's clock

    static long? aheadMs;

    static long DeviceNowMs => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    /// <summary>Takes over the server's time, in milliseconds since 1970.</summary>
    public static void SetServerTime(long serverMs) => aheadMs = serverMs - DeviceNowMs;

    /// <summary>
    /// Tells the server's time, which is right even if the clock of this device is wrong. False before a server has told it.
    /// </summary>
    public static bool TryGetServerNow(out long nowMs)
    {
        nowMs = DeviceNowMs + aheadMs ?? 0;
        return aheadMs is not null;
    }

    protected override void OnDestroy() => aheadMs = null;
}
