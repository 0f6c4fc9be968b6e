namespace Varnhold.Skerrywar;

/// <summary>A game server that players may choose, and the players whom each account has there.</summary>
public sealed class ServerData(int id, string name, string zone, bool notRecommended) : IComparable<ServerData>, IEquatable<ServerData>
{
    readonly Dictionary<string, List<PlayerSummary>> rolesByAccount = [];

    public int id { get; } = id;
    public string name { get; private set; } = name;

    /// <summary>The part of the server on which its players live, and to which they log in.</summary>
    public string zone { get; private set; } = zone;

    public bool notRecommended { get; private set; } = notRecommended;

    public void SetInfo(string newName, string newZone, bool isNotRecommended) =>
        (name, zone, notRecommended) = (newName, newZone, isNotRecommended);

    /// <summary>Adds one of an account's players, or brings what is known of it up to date.</summary>
    public void AddOrUpdateRole(string aid, PlayerSummary role)
    {
        if (!rolesByAccount.TryGetValue(aid, out var roles)) roles = rolesByAccount[aid] = [];
        var place = roles.FindIndex(r => r.uid == role.uid);
        if (place < 0) roles.Add(role);
        else roles[place] = role;
    }

    public void ClearRoles(string aid) => rolesByAccount.GetValueOrDefault(aid)?.Clear();

    public IReadOnlyList<PlayerSummary> GetRoles(string aid) => rolesByAccount.GetValueOrDefault(aid) ?? [];

    /// <summary>The player with whom an account goes on: the last one that it used on this server.</summary>
    public PlayerSummary? SelectRole(string aid)
    {
        var (roles, last) = (GetRoles(aid), LastPlayers.On(aid, id));
        return roles.FirstOrDefault(role => role.uid == last) ?? roles.FirstOrDefault();
    }

    /// <summary>Puts the newest server first, which has the highest number.</summary>
    public int CompareTo(ServerData? other) => (other?.id ?? int.MinValue).CompareTo(id);

    public bool Equals(ServerData? other) => id == other?.id;

    public override bool Equals(object? other) => Equals(other as ServerData);

    public override int GetHashCode() => id ^ 144024;
}
