using System.Globalization;

namespace Varnhold.Skerrywar;

/// <summary>An account that the account server has given out, and the game server on which it plays.</summary>
/// <remarks>
/// Records are equal when they are shown by the same name, as all guests are. To find out whether two are the same account, ask
/// <see cref="IsSame"/>.
/// </remarks>
public sealed class AccountRecord(string aid, string displayName, string credential) : IComparable<AccountRecord>, IEquatable<AccountRecord>
{
    /// <summary>Heard when a chosen server has been found.</summary>
    public event Action<int>? serverSelected;

    /// <summary>The account's number; empty until the account server has given one.</summary>
    public string aid { get; } = aid;

    public string uid { get; private set; } = "";
    public string displayName { get; private set; } = displayName;
    public string credential { get; private set; } = credential;
    public string accountType { get; private set; } = "";

    /// <summary>Proves to game servers that the player has signed in. It is never written anywhere.</summary>
    public string token { get; private set; } = "";

    public string deviceId { get; private set; } = "";

    /// <summary>Whether the account was made at this sign-in.</summary>
    public bool isNew { get; private set; }

    /// <summary>The game server on which the account plays; -1 for none.</summary>
    public int serverId { get; private set; } = -1;

    /// <summary>Time of the last sign-in, in seconds since 1970.</summary>
    public long lastLoginTime { get; private set; }

    public bool signedIn { get; private set; }

    public bool IsEmpty => aid.Length == 0;

    public bool IsSame(AccountRecord? other) => ReferenceEquals(this, other) || !IsEmpty && aid == other?.aid;

    /// <summary>Makes the record of a sign-in. There is none without a device, since the account server knows guests by theirs.</summary>
    public static AccountRecord? MakeFromLoginResult(SdkAccountInfo result)
    {
        if (result.deviceId.Length == 0) return null;
        var account = new AccountRecord(result.aid, result.displayName, "");
        account.Take(result);
        account.serverId = result.serverId;
        return account;
    }

    public void UpdateFromLoginResult(SdkAccountInfo result)
    {
        Take(result);
        lastLoginTime = Now;
        if (result.serverId >= 0) SelectServer(result.serverId);
    }

    void Take(SdkAccountInfo result) =>
        (displayName, uid, accountType, isNew, token, deviceId) =
            (result.displayName, result.uid, result.accountType, result.isNew, result.token, result.deviceId);

    /// <summary>Lets the platform sign this account in.</summary>
    public void SignIn(Action<bool>? onDone)
    {
        lastLoginTime = Now;
        PlatformSettings.Instance.Platform!.SignIn(success =>
        {
            if (success && AccountManager.Instance.Current is { } current && current.IsSame(this)) current.signedIn = true;
            onDone?.Invoke(success);
        });
    }

    public void MarkSignedIn(bool flag) => (signedIn, lastLoginTime) = (flag, Now);

    public void ClearSignedIn() => signedIn = false;

    /// <summary>
    /// Lets the account play on another server from now on. For the current account the server is looked up, so that the game can connect
    /// to it.
    /// </summary>
    public void SelectServer(int id)
    {
        if (id < 0)
        {
            LoggerHelper.Error($"Select Invalid Server Id {id}");
            return;
        }
        var manager = AccountManager.Instance;
        var isKnown = id == serverId ? ConnectorInfoStore.Current is not null : !IsSame(manager.Current);
        serverId = id;
        if (!isKnown)
        {
            LoadingManager.Instance.PushRequest(LoadingReason.SERVER_INFO);
            ServerBook.Instance.TryGetServerData(id, server =>
            {
                LoadingManager.Instance.RemoveRequests(LoadingReason.SERVER_INFO);
                if (server is null) return;
                SFSManager.Instance.SetConnectInfo(server.zone);
                serverSelected?.Invoke(id);
            });
        }
        manager.SaveAccounts();
    }

    static long Now => DateTimeOffset.UtcNow.ToUnixTimeSeconds();

    // Accounts as text

    public string ToText() =>
        string.Create(CultureInfo.InvariantCulture, $"{aid}#{uid}#{displayName}#{credential}#{accountType}#{serverId}#{lastLoginTime}");

    public static AccountRecord? Parse(string text)
    {
        var parts = text.Split('#');
        var plain = CultureInfo.InvariantCulture;
        if (parts.Length == 7 && int.TryParse(parts[5], plain, out var server) && long.TryParse(parts[6], plain, out var time))
            return new(parts[0], parts[2], parts[3]) { uid = parts[1], accountType = parts[4], serverId = server, lastLoginTime = time };
        LoggerHelper.Error("Parse account str error ! str = " + text);
        return null;
    }

    // Equality and order

    /// <summary>Puts the account first that signed in last.</summary>
    public int CompareTo(AccountRecord? other) =>
        other is null ? -1
        : lastLoginTime != other.lastLoginTime ? other.lastLoginTime.CompareTo(lastLoginTime)
        : string.CompareOrdinal(displayName, other.displayName);

    public bool Equals(AccountRecord? other) => other is not null && displayName == other.displayName;

    public override bool Equals(object? other) => Equals(other as AccountRecord);

    public override int GetHashCode() => StableHash.Of(displayName) ^ 123456;

    public static bool operator ==(AccountRecord? one, AccountRecord? other) => one?.Equals(other) ?? other is null;

    public static bool operator !=(AccountRecord? one, AccountRecord? other) => !(one == other);
}
