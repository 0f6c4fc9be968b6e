using InspectorExpressions;

namespace Varnhold.Skerrywar.Chapter.CampaignAc3;

/// <summary>A condition on one unknown that depends on the level.</summary>
[ByValue]
public sealed class LevelExpression1 : ExpressionSerialized<LevelExpression1>
{
    public static implicit operator LevelExpression1(string text) => new() { expression = text };

    [Evaluator]
    public bool Evaluate(float height, float width, float index, float progress, float levelCount, float month, float noise,
        int enemyTypes, int value) =>
        EvaluateBool(height, width, index, progress, levelCount, month, noise, enemyTypes, value);

    /// <param name="salt">Chooses the noise.</param>
    public bool Evaluate(LevelArcConsistency level, int salt, float value) => Evaluate(
        level.LevelHeight, level.LevelWidth, level.LevelIndex, level.LevelProgress, level.LevelCount, level.LevelMonth,
        level.LevelNoise(salt), level.EnemyTypeCount, (int)value);
}
