namespace Varnhold.Skerrywar;

/// <summary>Finds what lies in a direction on the screen: near things and those straight ahead first.</summary>
[ByValue]
public sealed class ScreenSpaceWeighter
{
    const float rejected = float.MinValue;

    /// <summary>Degrees off the direction.</summary>
    public float maxAngle;

    public float maxDistance;

    public ScreenSpaceWeighter() { }

    public ScreenSpaceWeighter(float maxAngle, float maxDistance) => (this.maxAngle, this.maxDistance) = (maxAngle, maxDistance);

    /// <summary>The higher the better. The lowest number there is stands for what is out of reach.</summary>
    public float Weigh(Vector2 origin, Vector2 candidate, Vector2 direction)
    {
        var distance = Vector2.Distance(origin, candidate);
        if (distance < 0.001f || distance > maxDistance) return rejected;
        var dot = Vector2.Dot((candidate - origin) / distance, direction);
        return dot < MathF.Cos(maxAngle * Maths.DegreesToRadians) ? rejected : dot / distance;
    }

    /// <summary>The best of them, or null if all are out of reach.</summary>
    public T? FindBest<T>(Vector3 origin, IEnumerable<T> candidates, Vector3 direction, out float bestScore) where T : Component
    {
        T? best = null;
        bestScore = rejected;
        foreach (var candidate in candidates)
        {
            var score = Weigh(origin.XY(), candidate.Transform.Position.XY(), direction.XY());
            if (score > bestScore) (best, bestScore) = (candidate, score);
        }
        return best;
    }
}
