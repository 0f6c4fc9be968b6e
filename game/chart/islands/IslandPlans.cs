using System.Globalization;

namespace Varnhold.Skerrywar.UI;

/// <summary>
/// How the authored islands lie, in <c>content/levels/land.tsv</c>, so that a chart can draw them at once. The file follows from the
/// levels' seeds: <c>bench -- land</c> writes it.
/// </summary>
static class IslandPlans
{
    const string file = "levels/land.tsv";

    static readonly Lazy<Dictionary<int, IslandPlan>> known = new(static () => (Content.Text(file) ?? "")
        .Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(static line => line.Split('\t'))
        .ToDictionary(static cells => int.Parse(cells[0], CultureInfo.InvariantCulture), static cells => IslandPlan.Parse(cells[1..])));

    /// <param name="level">The number by which the server knows it.</param>
    public static IslandPlan? Find(int level) => known.Value.GetValueOrDefault(level);

    public static IslandPlan LayOut(DominoSolver layout)
    {
        for (var steps = IslandGenerator.GenerateLayout(layout); steps.MoveNext();) { }
        return new(layout.result ?? throw new InvalidOperationException(layout.message));
    }

    /// <summary>Lays out all authored islands and writes down how they lie.</summary>
    /// <param name="folder">The folder of the game's content.</param>
    public static void Store(string folder, PlacementManager library)
    {
        var levels = LevelBook.ReadAll(static _ => new SceneSetting()).Select(static level => level.levelSetting);
        var lines = levels.AsParallel().AsOrdered().Select(level =>
        {
            var plan = LayOut(new(level.Name, new(level.width, level.height, level.width),
                level.seed1, level.seed2, level.minimumBeach, level.coinTarget, [], library));
            return $"{level.index}\t{string.Join('\t', plan.Cells)}\n";
        });
        File.WriteAllText(Path.Combine(folder, file), string.Concat(lines));
    }
}
