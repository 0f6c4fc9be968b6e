namespace Varnhold.Skerrywar;

/// <summary>Values of a piece of gear that can be asked for one by one.</summary>
public enum EquipAttr { Icon, NameKey, Tier, Level, MaxGrowthLevel, ConfigId, GetTime }
