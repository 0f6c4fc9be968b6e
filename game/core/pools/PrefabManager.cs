namespace Varnhold.Skerrywar;

/// <summary>Templates and settings that are needed everywhere. Filled once when the game starts.</summary>
public sealed class PrefabManager : ScriptableObjectSingleton<PrefabManager>
{
    public Island island = null!;

    // Seen for a moment in fights. Blood flies away from the one who strikes, all else faces him.

    public ReusableParticle? hitEffect, swordClash, splash, plungeLandEffect;

    /// <summary>Seen where somebody is killed.</summary>
    public ReusableEffect? bloodSlash;

    /// <summary>Follows somebody who leaps, and ends by itself.</summary>
    public SceneObject? jumpTrail;

    /// <summary>Arsonists throw it at houses.</summary>
    public Torch? torch;

    /// <summary>For everybody who leaps, ashore or down a cliff.</summary>
    public HeightBasedProjectileSolver disembarkProjectileSolver = null!;

    public Mesh[] corpseMeshes = [];
    public Material corpseMaterial = null!;
    public Colour defaultGraphicParentColor = Colour.White;
}
