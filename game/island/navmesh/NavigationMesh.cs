namespace Varnhold.Skerrywar;

/// <summary>The ground that can be walked on, as triangles that know their neighbours.</summary>
public sealed class NavigationMesh : Component;
