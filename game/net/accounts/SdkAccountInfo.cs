namespace Varnhold.Skerrywar;

/// <summary>The result of a sign-in: the account, and the game server that the account server proposes.</summary>
public sealed record SdkAccountInfo(
    string aid, string uid, string accountType, bool isNew, string token, string displayName, string deviceId)
{
    /// <summary>The proposed server; -1 for none.</summary>
    public int serverId { get; init; } = -1;

    public string zone { get; init; } = "";
    public string serverName { get; init; } = "";
    public int serverState { get; init; }

    /// <summary>The account's players on that server, as a JSON list.</summary>
    public string userInfo { get; init; } = "";
}
