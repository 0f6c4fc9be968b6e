namespace Varnhold.Skerrywar;

/// <summary>The mist around an island.</summary>
public sealed class Fog : IslandComponent;
