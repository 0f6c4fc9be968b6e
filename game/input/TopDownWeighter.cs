namespace Varnhold.Skerrywar;

/// <summary>
/// Finds what the player means by pointing in a direction on the island: near things, and those straight ahead. Heights don't count.
/// </summary>
[ByValue]
public sealed class TopDownWeighter
{
    public enum DistanceType
    {
        Euclidean,

        /// <summary>The longer one of the distances along both axes, so that the places of a grid lie in square rings.</summary>
        Chebyshev,
    }

    const float rejected = float.MinValue;

    public DistanceType distanceType;

    /// <summary>How many degrees a thing may lie off the direction.</summary>
    public float maxAngle;

    /// <summary>Things nearer or farther than this are out of reach.</summary>
    public float minDistance, maxDistance = float.MaxValue;

    public TopDownWeighter() => minDistance = 0.05f;

    public TopDownWeighter(float maxAngle, float maxDistance) => (this.maxAngle, this.maxDistance) = (maxAngle, maxDistance);

    /// <summary>Rates a thing: the higher, the better. The lowest number there is stands for what is out of reach.</summary>
    /// <param name="direction">The direction, with length 1.</param>
    public float Weigh(Vector2 origin, Vector2 candidate, Vector2 direction)
    {
        var way = candidate - origin;
        var distance = distanceType == DistanceType.Chebyshev ? Math.Max(Math.Abs(way.X), Math.Abs(way.Y)) : way.Length();
        if (distance == 0 || distance < minDistance || distance > maxDistance) return rejected;
        var alignment = Vector2.Dot(way.Normalised(), direction);
        return alignment < MathF.Cos(maxAngle * Maths.DegreesToRadians) ? rejected : alignment / distance;
    }

    /// <summary>The best of the candidates, the first of equal ones, or null if all are out of reach.</summary>
    public T? FindBest<T>(Vector3 origin, IReadOnlyList<T> candidates, Vector3 direction) where T : Component
    {
        var (from, ahead) = (origin.ToGround2D(), direction.ToGround2D());
        var (best, bestScore) = (default(T), rejected);
        for (var i = 0; i < candidates.Count; i++)
        {
            var score = Weigh(from, candidates[i].Transform.Position.ToGround2D(), ahead);
            if (score > bestScore) (best, bestScore) = (candidates[i], score);
        }
        return best;
    }
}
