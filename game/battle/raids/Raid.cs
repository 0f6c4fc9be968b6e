namespace Varnhold.Skerrywar;

/// <summary>The raiders' attack on an island.</summary>
public sealed class Raid : IslandComponent;
