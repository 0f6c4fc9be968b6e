namespace Varnhold.Skerrywar;

/// <summary>Gives a part of a soldier another shape at each level of his squad.</summary>
public sealed class LevelMesh : Component, ILevelComponent
{
    /// <summary>The shapes, from the first level on. The last one stays for all higher levels.</summary>
    public Mesh[] meshesByLevel = [];

    public void OnSetLevel(Agent agent, int level) =>
        Get<MeshRenderer>()!.Mesh = meshesByLevel[Math.Clamp(level - 1, 0, meshesByLevel.Length - 1)];
}
