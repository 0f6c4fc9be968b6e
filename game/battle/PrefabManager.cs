namespace Varnhold.Skerrywar;

/// <summary>Templates and settings that are needed everywhere. Filled once when the game starts.</summary>
[SettingsAssetPath("game/scenes/skills")]
public sealed class PrefabManager : ScriptableObjectSingleton<PrefabManager>
{
    public Island island
    {
        get => IslandProxy.template;
        set => IslandProxy.template = value;
    }

    /// <summary>What every squad of the player's can do.</summary>
    public UpgradeComponent[] universalUpgrades = [];

    // Seen for a moment in fights. Blood flies away from the one who strikes, all else faces him.

    public ReusableParticle? hitEffect, swordClash, splash, plungeLandEffect;

    /// <summary>Seen where somebody is killed.</summary>
    public ReusableEffect? bloodSlash;

    /// <summary>Seen where somebody has died, and where a fall has killed him.</summary>
    public ReusableEffect? bloodStain, bloodSplat;

    /// <summary>What is left on the ground there.</summary>
    public SpriteStamp? bloodDecal;

    /// <summary>Circles over the head of somebody who is stunned.</summary>
    public SelfPoolingPrefab? buff_xuanyun;

    /// <summary>Whom a blow throws through the air follows one of these.</summary>
    public Ragdoll? ragdoll;

    /// <summary>Follows somebody who leaps, and ends by itself.</summary>
    public SceneObject? jumpTrail;

    /// <summary>Arsonists throw it at houses.</summary>
    public Torch? torch;

    /// <summary>What raiders who come together are made into.</summary>
    public Squad vikingSquad = null!;

    /// <summary>For everybody who leaps, ashore or down a cliff.</summary>
    public HeightBasedProjectileSolver disembarkProjectileSolver = null!;

    /// <summary>Lie flat, and fill the square from (0, 0, 0) to (1, 0, 1): who lies there says how large he is.</summary>
    public Mesh[] corpseMeshes = [];
    public Material corpseMaterial = null!;
    public Colour defaultGraphicParentColor = Colour.White;
}
