namespace Varnhold.Skerrywar;

/// <summary>Knows which spots an ability can be aimed at.</summary>
public interface ITargeter
{
    /// <summary>The text that players see where there is nothing to aim at.</summary>
    const string noTargets = "UPGRADES/COMMON/TOOLTIPS/NO_TARGETS";

    /// <summary>What players are told of a place that can't be aimed at, if there is no better reason.</summary>
    const string outOfReach = "UPGRADES/COMMON/TOOLTIPS/OUT_OF_REACH";

    /// <summary>A reason that is smaller than all others and needs no words.</summary>
    const int noReason = -1;

    /// <param name="from">The spot on which the squad stands.</param>
    /// <param name="reason">Why the spot can't be aimed at, if the targeter has a number for that. It is only ever raised.</param>
    bool IsTargetable(NavSpot from, NavSpot to, ref int reason);

    /// <returns>The key of the text for a reason.</returns>
    string GetErrorTerm(int reason) => noTargets;

    /// <returns>The key of the text for a place that can't be aimed at while others can.</returns>
    string GetRefusalTerm(int reason) => outOfReach;
}
