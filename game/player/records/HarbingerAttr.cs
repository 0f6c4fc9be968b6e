namespace Varnhold.Skerrywar;

/// <summary>Values of a hero's record whose changes can be heard.</summary>
public enum HarbingerAttr { Level, Attack, HP }
