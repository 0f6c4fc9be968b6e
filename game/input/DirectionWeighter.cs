namespace Varnhold.Skerrywar;

/// <summary>Finds what the player means by pointing in a direction: near things, and those straight ahead.</summary>
[ByValue]
public abstract class DirectionWeighter
{
    const float rejected = float.MinValue;

    /// <summary>How many degrees a thing may lie off the direction.</summary>
    public float maxAngle;

    /// <summary>Things nearer or farther than this are out of reach.</summary>
    public float minDistance, maxDistance = float.MaxValue;

    /// <summary>Rates a thing: the higher, the better. The lowest number there is stands for what is out of reach.</summary>
    /// <param name="direction">The direction, with length 1.</param>
    public float Weigh(Vector2 origin, Vector2 candidate, Vector2 direction)
    {
        var way = candidate - origin;
        var distance = Distance(way);
        if (distance == 0 || distance < minDistance || distance > maxDistance) return rejected;
        var alignment = Vector2.Dot(way.Normalised(), direction);
        return alignment < MathF.Cos(maxAngle * Maths.DegreesToRadians) ? rejected : alignment / distance;
    }

    protected virtual float Distance(Vector2 way) => way.Length();

    /// <summary>Projects a point onto the plane in which the direction lies.</summary>
    protected abstract Vector2 Flatten(Vector3 point);

    /// <summary>The best of the candidates, the first of equal ones, or null if all are out of reach.</summary>
    public T? FindBest<T>(Vector3 origin, IReadOnlyList<T> candidates, Vector3 direction, out float bestScore) where T : Component
    {
        var (from, ahead) = (Flatten(origin), Flatten(direction));
        T? best = null;
        bestScore = rejected;
        for (var i = 0; i < candidates.Count; i++)
        {
            var score = Weigh(from, Flatten(candidates[i].Transform.Position), ahead);
            if (score > bestScore) (best, bestScore) = (candidates[i], score);
        }
        return best;
    }

    public T? FindBest<T>(Vector3 origin, IReadOnlyList<T> candidates, Vector3 direction) where T : Component =>
        FindBest(origin, candidates, direction, out _);
}
