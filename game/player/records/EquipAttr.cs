namespace Varnhold.Skerrywar;

/// <summary>What can be asked of a piece of gear.</summary>
public enum EquipAttr { Icon, NameKey, Tier, Level, MaxGrowthLevel, ConfigId, GetTime }
