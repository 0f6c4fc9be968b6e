namespace Varnhold.Skerrywar;

/// <summary>Where ships can land.</summary>
public sealed class Beaches : IslandComponent;
