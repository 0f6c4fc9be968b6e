using System.Diagnostics;

namespace Varnhold.Skerrywar;

/// <summary>An island with all that stands on it, and its way through building, visits and battles.</summary>
/// <remarks>
/// The parts below it do the work, in the order in which they stand there. Their steps are handed on to whoever asked, who
/// spreads them over frames.
/// </remarks>
public sealed class Island : Component
{
    public enum IslandPhase
    {
        /// <summary>The island was copied from its template.</summary>
        Created = 0,

        Processing = 1,

        /// <summary>The island is built, and nobody is there.</summary>
        Idle = 2,

        /// <summary>The player is on the island.</summary>
        Playing = 3,
    }

    const float enterBudgetMs = 16;

    // Set by the template
    public NavigationManager navigationManager = null!;
    public Beaches beaches = null!;
    public Painter painter = null!;
    public AoBaker aoBaker = null!;
    public Fog fog = null!;
    public ModuleContainer moduleContainer = null!;
    public Village village = null!;
    public VoxelSpace voxelSpace = null!;
    public Wind wind = null!;

    /// <summary>The two sides, the raid and the places of squads; see <c>Battlefield</c>.</summary>
    public Addition? battlefield;

    /// <summary>Whether longships and the raid stand still.</summary>
    [NotCloned] public bool raidsPaused;

    /// <summary>Size of the island, in cells.</summary>
    [NotCloned] public Vector3 size = new(8, 4, 8);

    /// <summary>The plan that the island is built from; null after the first visit.</summary>
    [NotCloned] public SavedWave? savedWave;

    [NotCloned] public LevelNode levelNode = null!;

    /// <summary>The object that holds what only lives as long as a battle.</summary>
    public Transform? runContainer { get; private set; }

    public IslandPhase state { get; private set; }

    public bool wasEntered { get; private set; }

    /// <summary>How much shore for longships the island has to have, in units.</summary>
    public float minimumBeach { get; private set; }

    /// <summary>The coins that were picked up from fallen raiders in this battle.</summary>
    public int enemyGold
    {
        get => gold;
        set
        {
            gold = value;
            onEnemyGoldChanged?.Invoke(value);
        }
    }

    public event Action<int>? onEnemyGoldChanged;

    int gold;
    List<IIslandFirstEnter> firstEnterHooks = [];
    List<IIslandEnter> enterHooks = [];
    List<IIslandPlay> playHooks = [];
    List<IIslandReset> resetHooks = [];
    List<IIslandWipe> wipeHooks = [];
    List<IIslandLeave> leaveHooks = [];

    public MeshPool meshPool => levelNode.campaign!.meshPool;

    public TexturePool texturePool => levelNode.campaign!.texturePool;

    public NavigationMesh navigationMesh => navigationManager.navigationMesh;

    /// <summary>Builds the island, once. A broken step says that the island is of no use.</summary>
    public IEnumerator<GenInfo> Process(LevelNode node, DominoSolver layout)
    {
        onEnemyGoldChanged = null;
        var wave = savedWave = layout.result!;
        levelNode = node;
        size = layout.size;
        minimumBeach = layout.wantedBeach;
        state = IslandPhase.Processing;
        foreach (var hook in AllBelow<IIslandAwake>(inactive: true)) hook.OnIslandAwake(this);
        foreach (var component in AllBelow<IslandComponent>())
        {
            yield return default;
            component.SetIsland(this);
        }
        foreach (var processor in AllBelow<IIslandProcessor>())
        {
            using var steps = processor.OnIslandProcess(this, wave);
            var step = default(GenInfo);
            while (steps.MoveNext()) yield return step = steps.Current;
            yield return step;
        }
        yield return default;

        firstEnterHooks = AllBelow<IIslandFirstEnter>(inactive: true);
        enterHooks = AllBelow<IIslandEnter>(inactive: true);
        playHooks = AllBelow<IIslandPlay>(inactive: true);
        resetHooks = AllBelow<IIslandReset>(inactive: true);
        wipeHooks = AllBelow<IIslandWipe>(inactive: true);
        leaveHooks = AllBelow<IIslandLeave>(inactive: true);
        state = IslandPhase.Idle;
        yield return default;
        yield return default;
        Object.Active = false;
    }

    IEnumerable<GenInfo> Run<T>(List<T> hooks, Func<T, IEnumerator<GenInfo>> start)
    {
        foreach (var hook in hooks)
        {
            using var steps = start(hook);
            while (steps.MoveNext()) yield return steps.Current;
        }
    }

    /// <summary>Prepares the island for the player who comes to it.</summary>
    public IEnumerator<GenInfo> Enter()
    {
        state = IslandPhase.Playing;
        gold = 0;
        levelNode.campaign!.activeLevel = levelNode;
        var rect = levelNode.levelState.spriteRect;
        Shader.Globals.Set("_WaveSize", size);
        Shader.Globals.Set("_LevelRect", new Vector4(rect.Min, rect.Max.X, rect.Max.Y));
        if (!wasEntered)
        {
            foreach (var step in Run(firstEnterHooks, hook => hook.OnIslandFirstEnter(this))) yield return step;
            wasEntered = true;
            savedWave = null;
        }
        foreach (var step in Run(enterHooks, hook => hook.OnIslandEnter(this))) yield return step;
    }

    /// <summary>
    /// Enters the island a slice a frame. What chance decides on the way depends on one draw alone, not on the number of
    /// frames.
    /// </summary>
    public IEnumerator EnterOverFrames()
    {
        // Building has left much waste. It is cleared away now, as that would make a frame too long in the middle of the work.
        GC.Collect(0);
        yield return null;

        var chance = Chance.Main;
        var before = chance.State;
        var arrived = false;
        IslandGenerator.AddBlockers(this, null);
        try
        {
            Object.Active = true;
            chance.Seed(unchecked(levelNode.campaign!.NextRandomInt() + levelNode.index * 98765));
            using var steps = Enter();
            var start = Stopwatch.GetTimestamp();
            while (steps.MoveNext())
            {
                if (!steps.Current.isForceInterrupt && Stopwatch.GetElapsedTime(start).TotalMilliseconds <= enterBudgetMs) continue;
                var own = chance.State;
                chance.State = before;
                yield return null;
                start = Stopwatch.GetTimestamp();
                before = chance.State;
                chance.State = own;
            }
            arrived = true;
        }
        finally
        {
            chance.State = before;
            if (!arrived) IslandGenerator.RemoveBlockers(this, null);
        }
    }

    /// <summary>Sets up a battle.</summary>
    public IEnumerator<GenInfo> Play()
    {
        gold = 0;    // a battle that is begun anew earns anew
        var container = new SceneObject("RunContainer");
        Object.Add(container);
        runContainer = container.Transform;
        var chance = Chance.Main;
        var before = chance.State;
        try
        {
            chance.Seed(unchecked(levelNode.campaign!.NextRandomInt() + levelNode.index * 7652132));
            foreach (var step in Run(playHooks, hook => hook.OnIslandPlay(this))) yield return step;
        }
        finally { chance.State = before; }
        yield return default;
    }

    /// <summary>Gets the island ready for another battle.</summary>
    public IEnumerator<GenInfo> ResetIsland()
    {
        foreach (var step in Run(resetHooks, hook => hook.OnIslandReset(this))) yield return step;
    }

    /// <summary>Clears the traces of a battle.</summary>
    public IEnumerator<GenInfo> Wipe()
    {
        foreach (var step in Run(wipeHooks, hook => hook.OnIslandWipe(this))) yield return step;
        if (runContainer.Alive()?.Object is { } container)
        {
            foreach (var thing in container.Children.ToArray()) thing.Get<PoolablePrefab>()?.ReturnToPool();    // such as mines
            container.Destroy();
        }
        runContainer = null;
        yield return default;
    }

    /// <summary>Lets the island rest after the player has left it.</summary>
    public IEnumerator<GenInfo> Leave()
    {
        levelNode.campaign!.activeLevel = null;
        state = IslandPhase.Idle;
        foreach (var step in Run(leaveHooks, hook => hook.OnIslandLeave(this))) yield return step;
        Object.Active = false;
        IslandGenerator.RemoveBlockers(this, null);
        yield return default;
    }

    /// <summary>Destroys the island for good.</summary>
    public void DestroyIsland()
    {
        if (wasEntered)
            foreach (var hook in AllBelow<IIslandDestroyEntered>(inactive: true)) hook.OnIslandDestroyEntered(this);
        if (state != IslandPhase.Created)
            foreach (var hook in AllBelow<IIslandDestroy>(inactive: true)) hook.OnIslandDestroy(this);
        Object.Destroy();
    }

    /// <summary>What has become of the houses, type by type, for the report on a battle.</summary>
    public List<Protocol.House> GetHouseSummary()
    {
        var summary = new List<Protocol.House>();
        foreach (var house in village.houses)
        {
            var entry = summary.Find(e => e.Type == house.houseType);
            if (entry is null) summary.Add(entry = new() { Type = house.houseType });
            if (house.IsCollapsed) entry.CollapsedCount++;
            else entry.RemainCount++;
        }
        return summary;
    }
}
