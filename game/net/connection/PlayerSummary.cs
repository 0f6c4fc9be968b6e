using System.Text.Json;
using Proto;

namespace Varnhold.Skerrywar;

/// <summary>One of an account's players on a server.</summary>
public sealed class PlayerSummary
{
    public long uid { get; init; }
    public string playerName { get; init; } = "";
    public int playerLevel { get; init; }
    public int vipLevel { get; init; }
    public int icon { get; init; }
    public int avatarBox { get; init; }

    /// <summary>Whether the account played last with this player.</summary>
    public bool isLastLoginUser { get; init; }

    /// <summary>Stores what the account server says of an account's players.</summary>
    /// <param name="userInfo">A JSON list. Anything else changes nothing.</param>
    public static void Ingest(string userInfo, int serverId, string? aid)
    {
        if (userInfo.Length == 0) return;
        try { Ingest(JsonText.Parse(userInfo) as List<object?> ?? [], serverId, aid); }
        catch (JsonException e) { LoggerHelper.Error("The players of an account are not understood: " + e.Message, isShowStack: false); }
    }

    public static void Ingest(List<object?> players, int serverId, string? aid)
    {
        if (players.Count == 0 || string.IsNullOrEmpty(aid)) return;
        var last = LastPlayers.On(aid, serverId);
        List<PlayerSummary> summaries;
        try { summaries = players.ConvertAll(player => Read(player as Members ?? [], last)); }
        catch (FormatException e)
        {
            LoggerHelper.Error("The players of an account are not understood: " + e.Message, isShowStack: false);
            return;
        }
        ServerBook.Instance.TryGetServerData(serverId, server =>
        {
            server?.ClearRoles(aid);
            foreach (var summary in summaries) server?.AddOrUpdateRole(aid, summary);
        });
    }

    static PlayerSummary Read(Members player, long last)
    {
        var uid = player.Long("uid");
        return new()
        {
            uid = uid, playerName = player.Text("playerName"), playerLevel = player.Int("playerLevel"), vipLevel = player.Int("vipLevel"),
            icon = player.Int("icon"), avatarBox = player.Int("avatarBox"),
            isLastLoginUser = last != 0 ? uid == last : player.Int("isLastLoginUser") == 1,
        };
    }
}
