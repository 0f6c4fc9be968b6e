using Proto;

namespace Varnhold.Skerrywar;

/// <summary>The privileges that a month card brings while it lasts.</summary>
public static class PrivilegeManager
{
    /// <summary>The month card's row in the table of things that are sold.</summary>
    const int monthCard = 8;

    /// <summary>Whether the player has a privilege. A card brings all of them.</summary>
    public static bool HasPrivilege(PrivilegeKind kind) =>
        kind != default && DataManager.HasInstance && DataManager.Instance.GetRechargeData(monthCard) is { } card
            && ServerClock.MsUntil(card.expireTime) > 0;

    /// <summary>How much of something a privilege allows; 0 without it.</summary>
    public static int NumberOf(PrivilegeKind kind) =>
        HasPrivilege(kind) ? PrivilegeInfo.Instance._table.Find(row => row.Type == (int)kind)!.Params[0] : 0;
}
