using Varnhold;
using Varnhold.Skerrywar;

namespace Tests.Islands;

/// <summary>A world with the game's library of modules.</summary>
public abstract class IslandTest : WorldTest
{
    protected readonly PlacementManager library;

    protected IslandTest() => library = ModuleLibrary.AddTo(scene);

    /// <summary>The usual sea and land, and nothing else but what a test adds.</summary>
    private protected PlacementManager Library(Action<LibraryBuilder> add)
    {
        var builder = new LibraryBuilder();
        ModuleLibrary.AddSea(builder);
        ModuleLibrary.AddLand(builder);
        add(builder);
        var built = builder.Finish();
        scene.Add(built.Object);
        return built;
    }

    private protected static Module Hut(int coins = 1) =>
        new ModuleMaker("Hut").Column(new(1, 1, 1, 1)).Add(Buildings.House(1, coins, Vector2.One / 2, 1, hasTurf: true)).Make();

    protected DominoSolver Solver(Int3 size, int seed = 0, float beach = 3, int coins = 7, params string[] sets) =>
        new($"Island {seed}", size, 0, seed * 1000, beach, coins, sets);

    /// <summary>Runs a solver from its set-up to its last step.</summary>
    protected static GenInfo Run(DominoSolver solver)
    {
        foreach (var _ in solver.Setup()) { }
        var last = default(GenInfo);
        for (var steps = solver.Solve(); steps.MoveNext();) last = steps.Current;
        return last;
    }

    protected static string Describe(SavedWave island) =>
        string.Join('\n', island.dominos.Select(domino => $"{domino.orientedModule} at {domino.offset}").Order(StringComparer.Ordinal));
}
