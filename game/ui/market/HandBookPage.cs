namespace Varnhold.Skerrywar.UI;

/// <summary>Kinds of things that a player can read about.</summary>
public enum HandBookPage { Hero = 0, Equip = 1, Item = 2, Rune = 3 }
