namespace Varnhold.Skerrywar;

/// <summary>Paints blood and soot onto the ground.</summary>
public sealed class Painter : IslandComponent;
