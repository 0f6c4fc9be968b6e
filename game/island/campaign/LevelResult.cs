namespace Varnhold.Skerrywar;

/// <summary>How a battle has ended.</summary>
public enum LevelResult { None = 0, Won = 1, Wiped = 2, Fled = 3 }
