using System.Text;

namespace Varnhold.Skerrywar.UI;

/// <summary>All that is needed to find out how the island of a level lies, away from the level itself.</summary>
/// <param name="ruins">The houses that have burnt, as <see cref="Ruins"/> writes them down.</param>
sealed class IslandDraft(LevelNode level, string ruins)
{
    readonly LevelState state = level.levelState;
    readonly float beach = level.minimumBeach;
    readonly (int first, int second, byte coins) seeds = (level.levelState.seed1, level.levelState.seed2, level.levelState.coinTarget);
    readonly List<string> tiles = IslandProxy.TilesOf(level.levelState);
    readonly PlacementManager library = PlacementManager.Instance;    // workers may not ask for it

    public string ruins { get; } = ruins;

    /// <summary>The time of year, 0 to 1, from one winter to the next.</summary>
    public float year { get; } = level.levelState.sceneSetting?.year ?? level.campaign!.save.year2 % 1;

    /// <summary>
    /// Authored islands are known. All others are laid out as they are for a battle, which takes a while. Where that fails, the chart shows
    /// a flat island.
    /// </summary>
    public IslandPlan Plan()
    {
        if (IslandPlans.Find(state.StoryID) is { } known) return known;
        try
        {
            return LayOut();
        }
        catch (InvalidOperationException e)
        {
            Log.Error($"The chart can't show island {state.index + 1} as it is: {e.Message}");
            return IslandPlan.Flat(state.width);
        }
    }

    IslandPlan LayOut()
    {
        IslandPlan plan = null!;
        var level = new LevelSettings(new(state.width, state.height, state.width));
        KeptDrawings.Load(FormattableString.Invariant($"{level.key} {seeds} {beach} {string.Join(',', tiles)}"), Read, Draw);
        return plan;

        bool Read(ReadOnlySpan<byte> text)
        {
            plan = IslandPlan.Parse(Encoding.UTF8.GetString(text).Split('\n'));
            return true;
        }

        byte[] Draw()
        {
            plan = IslandPlans.LayOut(
                new(state.nameTerm, (Int3)level.size, seeds.first, seeds.second, beach, seeds.coins, tiles, library));
            return Encoding.UTF8.GetBytes(string.Join('\n', plan.Cells));
        }
    }
}
