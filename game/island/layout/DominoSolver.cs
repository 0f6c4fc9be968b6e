using Varnhold.SetRules;

namespace Varnhold;

/// <summary>Lays out an island: picks one piece for every cell of a grid, so that all fit together and follow their rules.</summary>
/// <remarks>
/// Every piece that could stand somewhere is a <see cref="Domino"/>. Each one placed rules others out, these rule out
/// more, and so on; what is still open then is decided by chance. An attempt that ends in a contradiction is thrown away
/// and the next one starts from the same state with the next seed. A solver belongs to one thread at a time.
/// </remarks>
public sealed partial class DominoSolver
{
    public enum State { Setup = 0, InitialContradictions = 1, PlacingObvious = 2, SavingState = 3, Reset = 4, Resolve = 5 }

    const int mostCells = 255;

    /// <summary>Minus the tangent of 30°: how steeply the battle camera looks down.</summary>
    const float viewSlope = -0.57735026f;

    /// <summary>The name of the island, for messages.</summary>
    public readonly string name;

    /// <summary>Size of the grid in cells; y is the number of storeys.</summary>
    public readonly Int3 size;

    public readonly int seed1;

    /// <summary>The seed of the last attempt, which grows with every attempt. A level that keeps it gets the same island again.</summary>
    public int seed2 { get; private set; }

    /// <summary>How much shore for longships there has to be, in units.</summary>
    public readonly float minimumBeach;

    /// <summary>How many coins the houses should be worth together.</summary>
    public readonly int coinTarget;

    /// <summary>Names of the optional sets that the level asks for.</summary>
    public readonly IReadOnlyList<string> includedSetNames;

    /// <summary>The share of its views that ground has to keep free.</summary>
    public readonly float openThreshold = 0.4f;

    readonly PlacementManager library;

    public Box gridBounds { get; }
    public Slot[] slots { get; private set; } = [];
    public CornerSlot[] cornerSlots { get; private set; } = [];
    public BoxRays viewRays { get; private set; } = null!;
    public ModuleSet? houseSet { get; private set; }

    /// <summary>All candidates that fitted at the start.</summary>
    public List<Domino> dominoes { get; } = [];

    /// <summary>The candidates again, the most wanted first.</summary>
    public List<Domino> order { get; } = [];

    public List<Slot> openSlots { get; } = [];
    public Box navigableBounds { get; private set; }
    public Box openBounds { get; private set; }
    public int[] filledPerLayer { get; }
    public int[] coinsPerLayer { get; }
    readonly int[] savedFilledPerLayer;

    public float beach { get; private set; }
    public int coins { get; private set; }
    public int placedCount { get; private set; }
    public int removedCount { get; private set; }
    int savedPlacedCount, savedRemovedCount;

    public State state { get; private set; }
    public bool failed { get; private set; }

    /// <summary>Why the last attempt failed.</summary>
    public string message { get; private set; } = "";

    /// <summary>Whether the library has no pieces for this grid, as the set-up showed.</summary>
    bool isImpossible;

    public bool solved { get; private set; }
    public SavedWave? result { get; private set; }
    public int resetCount { get; private set; }

    public Action<string> onFailure = static _ => { };
    public Action onReset = static () => { };
    public Action<DominoSolver> onStateSaved = static _ => { };

    /// <summary>Ends the present attempt at its next piece. Another thread may set it.</summary>
    public volatile bool stopRequested;

    /// <param name="size">At least one cell and at most 255 on each axis.</param>
    /// <param name="library">The library to use in place of the game's, for tests. Ask for it on the main thread.</param>
    public DominoSolver(string name, Int3 size, int seed1, int seed2, float minimumBeach, int coinTarget,
        IReadOnlyList<string> includedSetNames, PlacementManager? library = null)
    {
        for (var axis = 0; axis < 3; axis++)
            if (size[axis] is < 1 or > mostCells)
                throw new ArgumentOutOfRangeException(nameof(size), $"{name}: no island can have {size} cells");
        this.name = name;
        this.size = size;
        this.seed1 = seed1;
        this.seed2 = seed2;
        this.minimumBeach = float.IsNaN(minimumBeach) ? 0 : Math.Clamp(minimumBeach, 0, MostBeach(size));
        this.coinTarget = coinTarget;
        this.includedSetNames = includedSetNames;
        this.library = library ?? PlacementManager.Instance;
        foreach (var wanted in includedSetNames)
            if (!Array.Exists(this.library.moduleSets, set => set.cachedName == wanted))
                Log.Error($"{name}: there is no set of modules named \"{wanted}\"");
        gridBounds = new((size - Vector3.One) / 2, (Vector3)size / 2);
        filledPerLayer = new int[size.y];
        savedFilledPerLayer = new int[size.y];
        coinsPerLayer = new int[size.y];
    }

    /// <summary>
    /// The most beach that an island is asked for: as much as one side of it, which is
    /// what any shore can offer. A level without ships may ask for endless beaches.
    /// </summary>
    static float MostBeach(Int3 size) => (size.x + size.z) / 2f;

    /// <summary>All claims of the library, by the numbers that <see cref="Slot.candidates"/> uses.</summary>
    public IReadOnlyList<Claim> claims => library.claims;

    public ReadOnlySpan<int> ClaimsShowing(int side, int key) => library.ClaimsShowing(side, key);

    public ReadOnlySpan<int> ClaimsWithCorner(int corner, bool inside) => library.ClaimsWithCorner(corner, inside);

    /// <summary>How many candidates are still undecided.</summary>
    public int remaining => dominoes.Count - removedCount - placedCount;

    public bool Contains(Int3 cell) => (uint)cell.x < (uint)size.x && (uint)cell.y < (uint)size.y && (uint)cell.z < (uint)size.z;

    public Slot SlotAt(Int3 cell) => slots[cell.x + size.x * (cell.y + size.y * cell.z)];

    public CornerSlot CornerSlotAt(Int3 corner) => cornerSlots[corner.x + (size.x + 1) * (corner.y + (size.y + 1) * corner.z)];

    public bool IsExcludedSet(ModuleSet set) => !set.enabledByDefault && !includedSetNames.Contains(set.cachedName);

    // Setting up: once an island, whatever the number of attempts

    /// <summary>
    /// Finds every candidate, strikes those that can't fit and places what has no alternative. A step for each kind of piece.
    /// </summary>
    public IEnumerable Setup()
    {
        state = State.Setup;
        viewRays = new(new(size.x - 2, 0, size.z - 2));
        viewRays.Bend(viewSlope);
        MakeGrid();
        yield return null;

        var candidates = new List<Domino>();
        foreach (var type in MakeTypes())
        {
            foreach (var slot in slots) TryAddCandidate(type, slot.position, candidates);
            yield return null;
        }

        state = State.InitialContradictions;
        var isSound = Array.TrueForAll(slots, slot => slot.candidateCount > 0);
        foreach (var candidate in candidates)
            if (!DominoFits(candidate)) isSound &= RemoveDomino(candidate);
        yield return null;
        dominoes.AddRange(candidates.Where(candidate => candidate.state != Domino.State.removing));
        placedCount = dominoes.Count(domino => domino.state == Domino.State.done);
        removedCount = 0;

        state = State.PlacingObvious;
        foreach (var slot in slots)
            if (slot is { hasDomino: false, candidateCount: 1 } && LastOf(slot) is { } last) isSound &= Place(last);
        isImpossible = !isSound;
        yield return null;

        state = State.SavingState;
        SaveState();
    }

    void MakeGrid()
    {
        var corners = size + new Int3(1, 1, 1);
        cornerSlots = new CornerSlot[corners.CellCount()];
        for (var i = 0; i < cornerSlots.Length; i++)
        {
            var corner = VectorUtility.UnflattenIndex(i, corners);
            // The outermost corners are air above the lowest storey, so that the land ends before the grid does.
            var isShell = corner.y > 0
                && (corner.x == 0 || corner.x == size.x || corner.z == 0 || corner.z == size.z || corner.y == size.y);
            cornerSlots[i] = new(corner, viewRays.rays.Count, isShell ? CornerSlot.CornerMode.outside : CornerSlot.CornerMode.any);
        }
        slots = new Slot[size.CellCount()];
        for (var i = 0; i < slots.Length; i++)
            slots[i] = new(VectorUtility.UnflattenIndex(i, size), claims.Count, library.keyCount);
        foreach (var slot in slots)
        {
            for (var i = 0; i < 8; i++) slot.corners[i] = CornerSlotAt(slot.position + WorldConstants.cubeCornerCells[i]);
            for (var side = 0; side < 6; side++)
                if (slot.position + WorldConstants.directions[side] is var next && Contains(next)) slot.neighbours[side] = SlotAt(next);
        }
    }

    List<DominoType> MakeTypes()
    {
        var sets = library.moduleSets.Where(set => !IsExcludedSet(set)).ToArray();
        var types = library.placements.Where(placement => !placement.sets.Exists(IsExcludedSet))
            .Select(placement => new DominoType(placement)).ToList();
        var highest = float.MinValue;
        foreach (var set in sets)
        {
            if (set.rules.OfType<HouseSet>().FirstOrDefault() is { } rule && rule.priority >= highest)
                (houseSet, highest) = (set, rule.priority);
            var own = types.FindAll(type => set.Contains(type.placement.firstModule));
            foreach (var rules in set.rules) rules.Register(this, own);
        }
        return types;
    }

    // The state to which every attempt returns

    public void SaveState()
    {
        foreach (var slot in slots) slot.SaveState();
        foreach (var domino in dominoes) domino.SaveState();
        foreach (var corner in cornerSlots) corner.Save();
        filledPerLayer.CopyTo(savedFilledPerLayer, 0);
        (savedPlacedCount, savedRemovedCount) = (placedCount, removedCount);
        onStateSaved(this);
        RestoreState();
    }

    /// <summary>
    /// Goes back to the saved grid: pieces without an alternative stand already, but beaches, coins and the counters of the
    /// rules start from nothing.
    /// </summary>
    void RestoreState()
    {
        foreach (var slot in slots) slot.RestoreState();
        foreach (var domino in dominoes) domino.RestoreState();
        foreach (var corner in cornerSlots) corner.Restore();
        savedFilledPerLayer.CopyTo(filledPerLayer, 0);
        Array.Clear(coinsPerLayer);
        (placedCount, removedCount) = (savedPlacedCount, savedRemovedCount);
        beach = coins = 0;
        openSlots.Clear();
        onReset();
    }

    /// <summary>Gets ready for another attempt, with the next seed.</summary>
    public void Reset()
    {
        resetCount++;
        state = State.Reset;
        RestoreState();
        failed = solved = false;
        seed2 = unchecked(seed2 + 1);
    }

    /// <summary>Draws anew how much each candidate is wanted. The same two seeds always draw the same.</summary>
    public void Randomize()
    {
        // Seeded, the platform's generator is the same one everywhere and for good.
        var chance = new Random(unchecked(seed1 + seed2));
        foreach (var domino in dominoes)
        {
            domino.moduleChoice = Draw();
            domino.score = Draw() * domino.weight;
        }
        order.Clear();
        order.AddRange(dominoes);
        order.Sort();

        float Draw() => Math.Min((float)(chance.Next() * (1.0 / (1L << 31))), MathF.BitDecrement(1));
    }

    /// <summary>Forgets the grid. The result stays.</summary>
    public void Release()
    {
        slots = [];
        cornerSlots = [];
        openSlots.Clear();
        order.Clear();
        dominoes.Clear();
    }
}
