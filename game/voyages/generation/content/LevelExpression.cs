using InspectorExpressions;

namespace Varnhold.Skerrywar.Chapter;

/// <summary>A number that depends on the level.</summary>
[ByValue]
public sealed class LevelExpression : ExpressionSerialized<LevelExpression>
{
    public static implicit operator LevelExpression(string text) => new() { expression = text };

    [Evaluator]
    public float Evaluate(float height, float width, float index, float progress, float levelCount, float month, float noise,
        int enemyTypes, int coinTarget) =>
        EvaluateFloat(height, width, index, progress, levelCount, month, noise, enemyTypes, coinTarget);

    /// <param name="salt">Chooses the noise.</param>
    public float Evaluate(LevelArcConsistency level, int salt) => Evaluate(level.LevelHeight, level.LevelWidth, level.LevelIndex,
        level.LevelProgress, level.LevelCount, level.LevelMonth, level.LevelNoise(salt), level.EnemyTypeCount, level.CoinTarget);
}
