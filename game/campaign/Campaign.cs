namespace Varnhold.Skerrywar;

/// <summary>A campaign with its islands and the ways between them.</summary>
public sealed class Campaign : Component
{
    /// <summary>The start level first.</summary>
    public List<LevelNode> levels = [];

    public MeshPool meshPool = null!;
    public readonly TexturePool texturePool = new();

    /// <summary>The level whose island the player is on.</summary>
    [NotCloned] public LevelNode? activeLevel;

    /// <summary>What all chance on this campaign's islands grows from.</summary>
    [NotCloned] public int seed;

    public int NextRandomInt() => seed;
}
