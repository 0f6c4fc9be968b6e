namespace Varnhold;

/// <summary>What the meshes of modules are for. The island merges them by these.</summary>
public static class IslandMaterials
{
    /// <summary>Everything that is seen of the land.</summary>
    public static readonly Material land = new(Shader.Named("land"), "Land");

    /// <summary>The surface of the sea around the land. Never seen: the sea is one.</summary>
    public static readonly Material water = new(Shader.Named("plain"), "Water") { IsInvisible = true };

    /// <summary>Where soldiers can walk. Never seen.</summary>
    public static readonly Material walkable = new(Shader.Named("plain"), "Walkable") { IsInvisible = true };

    /// <summary>What stops arrows and axes, and where ships run aground. Never seen.</summary>
    public static readonly Material collider = new(Shader.Named("plain"), "Collider") { IsInvisible = true };

    public static readonly Material house = new(Shader.Named("house"), "House");
}
