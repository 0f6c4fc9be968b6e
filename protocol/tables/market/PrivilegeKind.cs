namespace Proto;

/// <summary>What a month card brings.</summary>
public enum PrivilegeKind { SkipAD = 1, MorePhysicalPowerLimit, MoreHookingLimit, UnlimitedVitality, SkipBattle }
