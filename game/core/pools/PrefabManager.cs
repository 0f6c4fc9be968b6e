namespace Varnhold.Skerrywar;

/// <summary>Templates and settings that are needed everywhere. Filled once when the game starts.</summary>
public sealed class PrefabManager : ScriptableObjectSingleton<PrefabManager>
{
    public Island island = null!;
    public SceneObject jumpTrail = null!;

    /// <summary>Seen where somebody is killed.</summary>
    public ReusableEffect? bloodSlash;

    public Mesh[] corpseMeshes = [];
    public Material corpseMaterial = null!;
    public Colour defaultGraphicParentColor = Colour.White;
}
