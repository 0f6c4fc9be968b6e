namespace Varnhold;

/// <summary>What the meshes of modules are for. The island merges them by these.</summary>
public static class IslandMaterials
{
    /// <summary>Everything that is seen of the land. Its outline is drawn, too.</summary>
    public static readonly Material land = new(Shader.Named("lit"), "Land");

    /// <summary>The sea around the land, from which the fog goes on.</summary>
    public static readonly Material water = new(Shader.Named("lit"), "Water");

    /// <summary>Where soldiers can walk. Never seen.</summary>
    public static readonly Material walkable = new(Shader.Named("plain"), "Walkable");

    /// <summary>What stops arrows and axes, and where ships run aground. Never seen.</summary>
    public static readonly Material collider = new(Shader.Named("plain"), "Collider");

    public static readonly Material house = new(Shader.Named("lit"), "House");
}
