using Proto;

namespace Varnhold.Skerrywar;

/// <summary>The store and sign-in service that the game was made for. Platforms override what they have.</summary>
public abstract class PlatformBase : Component
{
    /// <summary>Told whether a purchase was delivered, with a number that says more about it.</summary>
    public delegate void PurchaseCallback(bool success, int code);

    public virtual PlatformKind platformKind => PlatformKind.OwnChannel;

    /// <summary>The server's name for the platform.</summary>
    public virtual string PlatformName => "";

    /// <summary>Address of the list of game servers.</summary>
    public virtual string ServerListAddress => "";

    /// <summary>Address to which failed connections are reported.</summary>
    public virtual string LoginLogAddress => "";

    /// <summary>Signs the current player in.</summary>
    public virtual void SignIn(Action<bool> onDone) => onDone(false);

    /// <summary>The accounts that the platform remembers.</summary>
    public virtual List<AccountRecord> GetPlatformAccounts() => [];

    /// <summary>Keeps accounts for the next start.</summary>
    public virtual void StoreAccounts(List<AccountRecord> accounts) { }

    /// <summary>The price in the player's money; "--" where nothing is sold.</summary>
    public virtual string GetProductPrice(int rechargeId) => "--";

    /// <summary>The currency of the price; empty where nothing is sold.</summary>
    public virtual string GetProductCurrency(int rechargeId) => "";

    /// <param name="orderKey">The game server's name for the order.</param>
    public virtual void Pay(string rechargeId, string orderKey, PurchaseCallback onDone) => onDone(false, 0);

    /// <summary>Loads the list of game servers. Calls back in any case.</summary>
    public void LoadServerList(Action onDone)
    {
        var address = ServerListAddress;
        WWWLoader.Instance.Get(address, request =>
        {
            WWWLoader.Instance.RemoveByUrl(address);
            try
            {
                if (ServiceReply.TryParse(request.text, "Load Server List", out var reply)) CacheServers(reply);
            }
            catch (FormatException e) { LoggerHelper.Error("Load Server List Failed with Error:" + e.Message, isShowStack: false); }
            onDone();
        }, _ => onDone());
    }

    static void CacheServers(Members reply)
    {
        CacheConnectInfo(reply.List("connectInfo"));
        foreach (var entry in reply.List("serverList"))
        {
            if (entry is not Members server) throw new FormatException("a server is no object");
            var id = server.Int("serverId");
            ServerBook.Instance.CacheServerData(id, server.Text("name"), server.Text("zone"), server.Int("isRecommend") == 0);
            if (server.GetValueOrDefault("userInfo") is List<object?> players)
                PlayerSummary.Ingest(players, id, AccountManager.Instance.Current?.aid);
        }
    }

    /// <summary>Stores the addresses of the game servers.</summary>
    internal static void CacheConnectInfo(List<object?> entries)
    {
        foreach (var entry in entries)
        {
            if (entry is not Members place) throw new FormatException("a place to connect to is no object");
            var (ip, ports) = (place.Text("ip"), TableValueReader.ToIntList(place.GetValueOrDefault("ports")));
            if (ports.Count > 0) ServerBook.Instance.CacheServerConnectInfo(ip, ports);
            else LoggerHelper.Error("CacheServerConnectInfo But Ports Is Null Or Count = 0,IP:" + ip, isShowStack: false);
        }
    }
}
