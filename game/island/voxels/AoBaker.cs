namespace Varnhold.Skerrywar;

/// <summary>Bakes how much light reaches each place of an island.</summary>
public sealed class AoBaker : IslandComponent;
