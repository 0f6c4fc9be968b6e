namespace Varnhold.Skerrywar;

/// <summary>An island with all that stands on it, and its way through building, visits and battles.</summary>
public sealed class Island : Component
{
    public enum IslandPhase
    {
        /// <summary>Copied from the template.</summary>
        Created = 0,

        Processing = 1,

        /// <summary>Built, and nobody is there.</summary>
        Idle = 2,

        /// <summary>The player is there.</summary>
        Playing = 3,
    }

    // Set by the template
    public Faction playerFaction = null!;
    public Faction enemyFaction = null!;
    public NavigationManager navigationManager = null!;
    public Beaches beaches = null!;
    public Painter painter = null!;
    public AoBaker aoBaker = null!;
    public Fog fog = null!;
    public ModuleContainer moduleContainer = null!;
    public Village village = null!;
    public VoxelSpace voxelSpace = null!;
    public Raid raid = null!;
    public Wind wind = null!;

    /// <summary>In cells.</summary>
    [NotCloned] public Vector3 size = new(8, 4, 8);

    /// <summary>The plan it is built from; gone after the first visit.</summary>
    [NotCloned] public SavedWave? savedWave;

    [NotCloned] public LevelNode levelNode = null!;

    public IslandPhase state { get; private set; }

    public bool wasEntered { get; private set; }

    public MeshPool meshPool => levelNode.campaign!.meshPool;

    public TexturePool texturePool => levelNode.campaign!.texturePool;

    public NavigationMesh navigationMesh => navigationManager.navigationMesh;
}
