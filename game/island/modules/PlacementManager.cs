namespace Varnhold;

/// <summary>The library of modules as the solver sees it. Once built it is only read, by any number of threads.</summary>
public sealed class PlacementManager : Singleton<PlacementManager>
{
    /// <summary>The object below which the sets are found.</summary>
    public Transform setsRoot = null!;

    /// <summary>The library's modules, until it is built.</summary>
    public List<Module> libraryModules = [];

    public EdgeModules edgeModules = null!;

    public ModuleSet[] moduleSets { get; private set; } = [];

    public List<Placement> placements { get; } = [];

    /// <summary>How many different things the side of a cell can show.</summary>
    public int keyCount { get; private set; }

    /// <summary>The claims of all placements, by their numbers.</summary>
    public Claim[] claims { get; private set; } = [];

    /// <summary>The placement of each claim.</summary>
    public Placement[] claimants { get; private set; } = [];

    int[][] claimsByFace = [];
    readonly int[][] claimsByCorner = new int[16][];

    /// <summary>The numbers of the claims that show a key on a side.</summary>
    public ReadOnlySpan<int> ClaimsShowing(int side, int key) => claimsByFace[side * keyCount + key];

    /// <summary>The numbers of the claims whose corner is solid, or is not.</summary>
    public ReadOnlySpan<int> ClaimsWithCorner(int corner, bool inside) => claimsByCorner[corner * 2 + (inside ? 1 : 0)];

    /// <summary>Gathers the sets and groups the modules. Whoever builds the library calls it once everything stands in its place.</summary>
    public void OnPostprocessScene()
    {
        if (libraryModules.Count == 0) return;
        var modules = libraryModules.ToArray();
        var processors = Object.Root.AllBelow<ModuleProcessor>(inactive: true).FindAll(IsOn);
        moduleSets = [.. setsRoot.AllBelow<ModuleSet>(inactive: true).Where(IsOn)];
        foreach (var processor in processors) processor.ProcessModules(modules);
        foreach (var processor in processors) processor.PostProcessModules(modules);
        BuildPlacements(modules);
        NumberKeys();
        NumberClaims();
        edgeModules.TakeKeys();
        ReportFaults();

        foreach (var module in modules)
        {
            module.orientedModules.Clear();
            module.cells.Clear();
        }
        libraryModules.Clear();
    }

    /// <summary>Whether nobody has switched off the object of a set, or one above it, to see islands without it.</summary>
    static bool IsOn(Component part)
    {
        for (var at = part.Object; at is not null; at = at.Parent)
            if (!at.Active) return false;
        return true;
    }

    /// <summary>The library itself is never seen.</summary>
    protected override void OnStart() => Object.Active = false;

    /// <summary>Logs what is wrong with the library, with names. Otherwise it would only show in islands that never get done.</summary>
    void ReportFaults()
    {
        const int down = 5;   // the lowest cells need no neighbour below them
        foreach (var claim in claims)
            for (var side = 0; side < 6; side++)
                if (side != down && ClaimsShowing(WorldConstants.oppositeDirection[side], claim.keys[side]).IsEmpty)
                    Log.Error($"Module {claimants[claim.number]} can stand nowhere: "
                        + $"nothing fits its side towards {WorldConstants.directions[side]}");
        foreach (var set in moduleSets)
            if (set.modules.Count == 0) Log.Error($"Set {set.cachedName} has no modules");
        if (!placements.Exists(placement => placement.house)) Log.Error($"{Object.Path} has no houses");
    }

    void BuildPlacements(Module[] modules)
    {
        // Modules in a placement must agree in all that the solver reads from the first one.
        var groups = new Dictionary<(string sets, string key, int houseValue, float beachValue), Placement>();
        foreach (var module in modules)
        {
            foreach (var oriented in module.orientedModules)
            {
                var group = (module.SetsKey, oriented.key, module.houseValue, module.beachValue);
                if (groups.TryGetValue(group, out var placement)) placement.AddModule(oriented);
                else placements.Add(groups[group] = new(oriented, placements.Count));
            }
        }
    }

    /// <summary>Equal texts get equal numbers; the plain kinds of sides keep theirs.</summary>
    void NumberKeys()
    {
        var numbers = new Dictionary<string, int>();
        for (var mode = Claim.FaceMode.Outside; mode <= Claim.FaceMode.Internal; mode++) numbers[mode.ToString()] = (int)mode;
        foreach (var claim in from placement in placements from oriented in placement.modules from claim in oriented.claims select claim)
        {
            for (var side = 0; side < 6; side++)
            {
                if (!numbers.TryGetValue(claim.keyStrings[side], out var number)) numbers[claim.keyStrings[side]] = number = numbers.Count;
                claim.keys[side] = number;
            }
        }
        keyCount = numbers.Count;
    }

    void NumberClaims()
    {
        // If several claims of a placement lead to one cell, the one comes first whose origin lies first in the grid.
        claims = [.. from placement in placements
                     from claim in placement.claims.OrderByDescending(c => c.pos.z)
                         .ThenByDescending(c => c.pos.y).ThenByDescending(c => c.pos.x)
                     select claim];
        claimants = [.. from placement in placements from _ in placement.claims select placement];
        for (var i = 0; i < claims.Length; i++) claims[i].number = i;
        claimsByFace = [.. from side in Enumerable.Range(0, 6) from key in Enumerable.Range(0, keyCount)
                           select claims.Where(claim => claim.keys[side] == key).Select(claim => claim.number).ToArray()];
        for (var i = 0; i < 16; i++)
            claimsByCorner[i] = [.. claims.Where(claim => claim.cornersInside[i / 2] == (i % 2 == 1)).Select(claim => claim.number)];
    }
}
