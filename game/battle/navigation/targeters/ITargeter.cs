namespace Varnhold.Skerrywar;

/// <summary>Knows which spots an ability can be aimed at.</summary>
public interface ITargeter
{
    /// <summary>What players are told where there is nothing to aim at.</summary>
    const string noTargets = "UPGRADES/COMMON/TOOLTIPS/NO_TARGETS";

    /// <summary>Smaller than all reasons. It needs no words.</summary>
    const int noReason = -1;

    /// <param name="from">Where the squad stands.</param>
    /// <param name="reason">Why not, if the targeter has a number for that. It never gets smaller.</param>
    bool IsTargetable(NavSpot from, NavSpot to, ref int reason);

    /// <returns>The key of the text for a reason.</returns>
    string GetErrorTerm(int reason) => noTargets;
}
