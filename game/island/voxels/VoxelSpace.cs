namespace Varnhold.Skerrywar;

/// <summary>Where an island is solid, as a grid around its cells.</summary>
public sealed class VoxelSpace : IslandComponent;
