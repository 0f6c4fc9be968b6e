using Proto;

namespace Varnhold.Skerrywar;

/// <summary>What a month card brings as long as it lasts.</summary>
public static class PrivilegeManager
{
    /// <summary>Its row in the table of what is sold.</summary>
    const int monthCard = 8;

    /// <summary>A card brings all of them.</summary>
    public static bool HasPrivilege(PrivilegeKind kind) =>
        kind != default && DataManager.HasInstance && DataManager.Instance.GetRechargeData(monthCard) is { } card && ServerClock.MsUntil(card.expireTime) > 0;
}
