namespace Varnhold.Skerrywar;

/// <summary>What of a hero's record others may wait for.</summary>
public enum HarbingerAttr { Level, Attack, HP }
