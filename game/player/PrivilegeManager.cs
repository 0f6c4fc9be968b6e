using Proto;

namespace Varnhold.Skerrywar;

/// <summary>The privileges that a month card brings while it lasts.</summary>
public static class PrivilegeManager
{
    static RechargeData? Card => DataManager.HasInstance ? DataManager.Instance.GetRechargeData(Recharges.monthCard) : null;

    /// <summary>When the player's card ends, in the server's milliseconds; 0 if he has none.</summary>
    public static long CardEnds => Card?.expireTime ?? 0;

    /// <summary>Whether the card's gems of today wait to be taken.</summary>
    public static bool HasGemsToday => Card is { isReceived: false } && ServerClock.MsUntil(CardEnds) > 0;

    /// <summary>Whether the player has a privilege. A card brings all of them.</summary>
    public static bool HasPrivilege(PrivilegeKind kind) => kind != default && ServerClock.MsUntil(CardEnds) > 0;

    /// <summary>How much of something a privilege allows; 0 without it.</summary>
    public static int NumberOf(PrivilegeKind kind) =>
        HasPrivilege(kind) ? PrivilegeInfo.Instance._table.Find(row => row.Type == (int)kind)!.Params[0] : 0;
}
