namespace Varnhold.Skerrywar;

/// <summary>Puts the ground that can be walked on together.</summary>
public sealed class NavigationManager : IslandComponent
{
    public NavigationMesh navigationMesh = null!;
}
