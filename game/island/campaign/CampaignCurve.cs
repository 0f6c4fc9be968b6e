namespace Varnhold.Skerrywar.Chapter;

/// <summary>A range of numbers that changes on the way through a campaign.</summary>
public sealed class CampaignCurve(float startMin, float startMax, float endMin, float endMax)
{
    /// <summary>The ranges of the first levels and of the last ones, by their steps from there. Each list has at least one.</summary>
    public List<Vector2> startKeys = [new(startMin, startMax)], endKeys = [new(endMin, endMax)];

    /// <summary>Ranges in between, each with its place on the way from 0 to 1. They stand in the order of their places.</summary>
    public List<Vector3> midKeys = [];

    /// <param name="progress">The level's place on the way.</param>
    public Vector2 Range(int stepsFromStart, int stepsFromEnd, float progress)
    {
        if (stepsFromStart < startKeys.Count) return startKeys[stepsFromStart];
        if (stepsFromEnd < endKeys.Count) return endKeys[stepsFromEnd];
        float steps = stepsFromStart + stepsFromEnd;
        var before = new Vector3(startKeys[^1], Math.Min((startKeys.Count - 1) / steps, midKeys is [var first, ..] ? first.Z : 1));
        var after = new Vector3(endKeys[^1], Math.Max(1 - (endKeys.Count - 1) / steps, midKeys is [.., var last] ? last.Z : 0));
        foreach (var key in midKeys)
        {
            if (progress < key.Z)
            {
                after = key;
                break;
            }
            before = key;
        }
        var way = before.Z == after.Z ? 0 : Math.Clamp((progress - before.Z) / (after.Z - before.Z), 0, 1);
        return new(Maths.Lerp(before.X, after.X, way), Maths.Lerp(before.Y, after.Y, way));
    }

    /// <param name="difficulty">0 gives the lower end of the range, 1 the upper one.</param>
    public float Value(int stepsFromStart, int stepsFromEnd, float progress, float difficulty)
    {
        var range = Range(stepsFromStart, stepsFromEnd, progress);
        return range.X + (range.Y - range.X) * Math.Clamp(difficulty, 0, 1);
    }
}
