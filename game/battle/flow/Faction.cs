namespace Varnhold.Skerrywar;

/// <summary>One side of a battle.</summary>
public sealed class Faction : Component;
