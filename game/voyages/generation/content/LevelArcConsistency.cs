using ArcConsistency;

namespace Varnhold.Skerrywar.Chapter;

/// <summary>
/// Chooses what the levels of a generated campaign consist of: who raids them, in which ships, at what hour. The rules for it stand below.
/// </summary>
public sealed class LevelArcConsistency : Component
{
    /// <summary>How often the noise changes over the width of a campaign's map.</summary>
    const float noiseWaves = 1.4f;

    const int farthestNoise = 10;

    LevelState currentLevel = null!;
    int levelCount = 50;
    Vector2 noiseOffset;
    float noiseScale;

    // What the rules know of the present level

    public int LevelIndex => currentLevel.index;

    public int LevelWidth => currentLevel.width;

    public int LevelHeight => currentLevel.height;

    public int CoinTarget => currentLevel.coinTarget;

    public int LevelCount => levelCount;

    /// <summary>How many kinds of raiders come.</summary>
    public int EnemyTypeCount { get; private set; }

    public float LevelProgress => LevelIndex / (float)Math.Max(levelCount - 1, 1);

    /// <summary>The month, 0 to 12, in which the player comes. A campaign lasts a year, from May to May.</summary>
    public float LevelMonth => (LevelProgress * 12 + 4) % 12;

    /// <summary>A number from 0 to 1 that is much the same for neighbouring levels.</summary>
    /// <param name="salt">Each salt has a noise of its own.</param>
    public float LevelNoise(int salt)
    {
        var place = currentLevel.pos * noiseScale + noiseOffset;
        return Noise.At(salt % MathF.PI + place.X, place.Y);
    }

    /// <summary>Solves the puzzle once for each level, and gives the level what comes out of it.</summary>
    public IEnumerable<object?> AssignLevels(CampaignSave save, CampaignGraph graph)
    {
        var (solver, assigners) = (Object.GetOrAdd<ArcConsistencySolver>(), AllBelow<LevelAssigner>(inactive: true));
        levelCount = save.levelStates.Count;
        noiseOffset.X = Chance.Main.Int(-farthestNoise, farthestNoise);
        noiseOffset.Y = Chance.Main.Int(-farthestNoise, farthestNoise);
        noiseScale = noiseWaves / save.levelStates[^1].posX;
        foreach (var (level, node) in save.levelStates.Zip(graph.nodes))
        {
            (currentLevel, EnemyTypeCount) = (level, node.enemyTypeCount);
            for (var steps = solver.Solve(); steps.MoveNext();) yield return null;
            foreach (var assigner in assigners) level.objectReferences.AddRange(assigner.GetAssignments());
            yield return null;
        }
    }
}
