namespace Varnhold.Skerrywar;

/// <summary>Colours a thing that a soldier carries by the level of his squad. It stands behind what gives the thing its shape.</summary>
public sealed class LevelColorer : Component, ILevelComponent
{
    /// <summary>The colours, from the first level on. The last one stays for all higher levels.</summary>
    public Colour[] colorsByLevel = [];

    public void OnSetLevel(Agent agent, int level)
    {
        var renderer = Get<MeshRenderer>()!;
        renderer.Mesh = renderer.Mesh!.Dyed(colorsByLevel[Math.Clamp(level - 1, 0, colorsByLevel.Length - 1)]);
    }
}
