namespace Varnhold.Skerrywar;

/// <summary>Stands for the island of a level before, while and after it is made. The lower its priority, the sooner it is made.</summary>
public sealed class IslandProxy : ChildComponent<LevelNode>, IComparable<IslandProxy>
{
    public enum ProxyState
    {
        None = 0,

        /// <summary>The island waits for a worker.</summary>
        GenerateQueue = 1,

        /// <summary>A worker lays the island out.</summary>
        Generating = 2,

        /// <summary>The island waits to be built.</summary>
        BuildQueue = 3,

        Building = 4,
        Ready = 5,
    }

    /// <summary>After this many useless islands the level asks for less beach and fewer coins, and again after as many more.</summary>
    const int failuresBeforeEasing = 2;

    public event Action<ProxyState>? stateChanged;

    /// <summary>The layout that is being solved or built.</summary>
    public DominoSolver? layout { get; private set; }

    public GenerationThread? worker { get; private set; }

    public Island? island { get; internal set; }

    public ProxyState state { get; private set; }

    /// <summary>Whether the player waits for the island.</summary>
    [NotCloned] public bool requested;

    public int priority { get; private set; } = -1;

    int failures;

    public LevelNode levelNode => GetParent()!;

    public bool isBusy => state is not (ProxyState.None or ProxyState.Ready);

    public void SetState(ProxyState value)
    {
        if (state == value) return;
        state = value;
        stateChanged?.Invoke(value);
    }

    public int CompareTo(IslandProxy? other) => priority.CompareTo(other!.priority);

    public void UpdatePriority() => priority = ComputePriority();

    public int ComputePriority()
    {
        var (node, level) = (levelNode, levelNode.levelState);
        if (node.IsBehindFrontier) return level.hasSprite ? -1 : int.MaxValue;
        if (requested) return 0;
        if (node.isPlayable) return level.playCount != 0 ? level.stepsFromEnd + 1000 : level.stepsFromStart + 100;
        return (int)Math.Min(node.stepsFromUnlock * 1000L + level.stepsFromEnd + 1000, int.MaxValue);
    }

    /// <summary>Puts the island into the queue. Only to be called while nothing is under way.</summary>
    public void RequestGeneration()
    {
        failures = 0;
        Request(levelNode.levelState.seed2);
    }

    void Request(int seed2)
    {
        var (node, level) = (levelNode, levelNode.levelState);
        layout = new(node.Name, new(level.width, level.height, level.width),
            level.seed1, seed2, node.minimumBeach, level.coinTarget, TilesOf(level));
        worker = new();
        IslandGenerator.instance!.Enqueue(this);
    }

    /// <summary>The sets of tiles that a level's island is laid out with, beside those that all islands have.</summary>
    public static List<string> TilesOf(LevelState level)
    {
        var tiles = LevelObjectRegistry.ReferencedNames(level, LevelObjectReference.LevelObjectKind.Tiles).ToList();
        if (level.checkpointState != CheckpointState.None) tiles.Add("Checkpoint");
        return tiles;
    }

    /// <summary>
    /// Gives up an island that was of no use. The next ones grow from other seeds, then for smaller wishes, until the level gives up.
    /// </summary>
    /// <param name="reason">What was wrong with the island.</param>
    public void StartAnew(string reason)
    {
        var attempt = layout!.seed2;
        failures++;
        Log.Warning($"{levelNode.Name}: the island of seed {layout.seed1} + {attempt} is thrown away. {reason}");
        SetState(ProxyState.None);
        if (failures % failuresBeforeEasing == 0 && !layout.Ease())
        {
            Log.Error($"{levelNode.Name}: there is no island for this level. {failures} were made and thrown away");
            Forget();
        }
        else if (layout.solved) IslandGenerator.instance!.Enqueue(this);
        else Request(unchecked(layout.seed2 + 1));
    }

    void Forget()
    {
        layout = null;
        worker = null;
        priority = -1;
        requested = false;
    }

    /// <summary>Ends what the worker does as soon as it can, without waiting for it.</summary>
    public void StopWorker()
    {
        layout!.stopRequested = true;
        worker!.Stop(wait: false);
    }

    /// <summary>The island from which all others are copied.</summary>
    public static Island template { get; set; } = null!;

    public Island CreateIsland(Transform parent) => island = template.Clone(parent.Object, levelNode.Name);

    /// <summary>Ends the building. What the island has turned out to be becomes part of the level.</summary>
    public void FinishBuild()
    {
        var level = levelNode.levelState;
        level.seed2 = layout!.seed2;
        TakeHouses(level, island!.village.houses);
        var isFirst = !level.goodSeed;
        level.goodSeed = true;
        layout.Release();
        Forget();
        SetState(ProxyState.Ready);
        if (isFirst) BalanceCoins(level.coinTarget - level.coinCount);
    }

    static void TakeHouses(LevelState level, IReadOnlyList<House> houses)
    {
        var known = level.houses;
        level.houses = [.. houses.Select((house, i) => Take(house, i < known.Length ? known[i] : null))];
        if (known.Length == 0) level.coinCount = (byte)Math.Min(houses.Sum(house => house.coins), byte.MaxValue);

        HouseState Take(House house, HouseState? old)
        {
            var taken = house.record;
            if (old is { } state) (taken.condition, taken.type) = (state.condition, state.type);
            else if (known.Length > 0 && level.playCount != 0) taken.condition = HouseState.HouseCondition.Saved;
            return taken;
        }
    }

    /// <summary>
    /// Spreads the coins that this level's island lacks over levels whose islands have not been made yet. The islands of chapters stay as
    /// they were authored.
    /// </summary>
    void BalanceCoins(int missing)
    {
        if (levelNode.campaign!.isChapter) return;
        var levels = levelNode.campaign.levels;
        for (var i = 0; i < levels.Count * 10 && missing != 0; i++)
        {
            var other = levels[i % levels.Count];
            if (other.levelState.goodSeed || other.proxy.state != ProxyState.None) continue;
            var change = Math.Sign(missing);
            if (other.levelState.coinTarget + change is < 2 or > byte.MaxValue) continue;
            other.levelState.coinTarget = (byte)(other.levelState.coinTarget + change);
            missing -= change;
        }
    }

    /// <summary>Lets go of a finished island. Whoever comes back finds it made anew, from the same seeds.</summary>
    public void FreeIsland()
    {
        if (state != ProxyState.Ready) return;
        DestroyIsland();
        SetState(ProxyState.None);
    }

    public void DestroyIsland()
    {
        if (island.IsAlive()) island.DestroyIsland();
        island = null;
    }
}
