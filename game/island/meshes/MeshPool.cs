namespace Varnhold.Skerrywar;

/// <summary>Meshes to be used again. One pool a campaign.</summary>
public sealed class MeshPool : Component;
