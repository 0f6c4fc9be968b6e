namespace Varnhold.Skerrywar;

/// <summary>The kinds of raiders. The game server knows them by the same numbers.</summary>
public enum VikingType { Sword = 1, SwordShield = 2, Archer = 3, Tank = 4, AxeThrower = 5, TankArcher = 6, Twohanded = 7, Beserker = 8 }
