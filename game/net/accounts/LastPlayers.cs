using System.Globalization;
using System.Text.Json;
using Proto;

namespace Varnhold.Skerrywar;

/// <summary>Remembers for each account and server which of its players was used last.</summary>
static class LastPlayers
{
    /// <summary>The player's number; 0 for none.</summary>
    public static long On(string aid, int serverId) =>
        Read(aid).GetValueOrDefault(serverId.ToString(CultureInfo.InvariantCulture)) as long? ?? 0;

    public static void Remember(string aid, int serverId, long uid)
    {
        var players = Read(aid);
        players[serverId.ToString(CultureInfo.InvariantCulture)] = uid;
        StoredPreferences.SetAccountString(aid, AccountPrefKey.Server_Uid_Map, JsonSerializer.Serialize(players));
    }

    /// <summary>The players' numbers by those of the servers.</summary>
    static Members Read(string aid)
    {
        var text = StoredPreferences.GetAccountString(aid, AccountPrefKey.Server_Uid_Map);
        try { return text.Length == 0 ? [] : JsonText.Parse(text) as Members ?? []; }
        catch (JsonException) { return []; }
    }
}
