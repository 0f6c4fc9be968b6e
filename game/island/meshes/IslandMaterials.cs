namespace Varnhold;

/// <summary>What the meshes of modules are for. The island merges them by these.</summary>
public static class IslandMaterials
{
    /// <summary>Everything that is seen of the land.</summary>
    public static readonly Material land = new(Shader.Named("land"), "Land");

    /// <summary>The surface of the sea around the land. Never drawn, as the sea is one mesh for all of the island.</summary>
    public static readonly Material water = new(Shader.Named("plain"), "Water") { IsInvisible = true };

    /// <summary>The ground where soldiers can walk. Never drawn.</summary>
    public static readonly Material walkable = new(Shader.Named("plain"), "Walkable") { IsInvisible = true };

    /// <summary>The surfaces that stop arrows and axes, and on which ships run aground. Never drawn.</summary>
    public static readonly Material collider = new(Shader.Named("plain"), "Collider") { IsInvisible = true };

    public static readonly Material house = new(Shader.Named("house"), "House");
}
