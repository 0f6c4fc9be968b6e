namespace Varnhold.Skerrywar.UI;

/// <summary>A way to get a thing, as the table of things numbers it.</summary>
public enum ObtainPath { Level = 1, Shop = 2, Task = 3, WarToken = 4, SignIn = 5 }
