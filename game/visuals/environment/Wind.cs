namespace Varnhold.Skerrywar;

/// <summary>How the air moves over an island.</summary>
public sealed class Wind : IslandComponent;
