namespace Varnhold.Skerrywar;

/// <summary>Finds what the player means by pointing in a direction on the island: what lies near that way, and near at all. Heights don't count.</summary>
[ByValue]
public sealed class TopDownWeighter
{
    public enum DistanceType
    {
        Euclidean,

        /// <summary>The longer one of both sides, so that the places of a grid lie in square rings.</summary>
        Chebyshev,
    }

    const float Rejected = float.MinValue;

    /// <summary>How far beside the direction a candidate may lie, in degrees.</summary>
    public float maxAngle;

    public float minDistance;
    public float maxDistance = float.MaxValue;
    public DistanceType distanceType;

    TopDownWeighter() { }   // for copies

    public TopDownWeighter(float maxAngle, float maxDistance) => (this.maxAngle, this.maxDistance) = (maxAngle, maxDistance);

    /// <summary>The best candidate, the first of equal ones; null when all lie elsewhere.</summary>
    /// <param name="direction">On the ground, with length 1.</param>
    public T? FindBest<T>(Vector3 origin, IReadOnlyList<T> candidates, Vector3 direction) where T : Component
    {
        T? best = null;
        var highest = Rejected;
        for (var i = 0; i < candidates.Count; i++)
        {
            var weight = Weight(origin, candidates[i].Transform.Position, direction);
            if (weight > highest) (best, highest) = (candidates[i], weight);
        }
        return best;
    }

    /// <summary>The higher, the better.</summary>
    public float Weight(Vector3 origin, Vector3 candidate, Vector3 direction)
    {
        var way = (candidate - origin) with { Y = 0 };
        var alignment = Vector3.Dot(way.Normalised(), direction);
        var distance = Distance(way);
        if (alignment < MathF.Cos(maxAngle * Maths.DegreesToRadians) || distance > maxDistance || distance < minDistance) return Rejected;
        return alignment / distance;
    }

    float Distance(Vector3 way) => distanceType == DistanceType.Chebyshev ? way.MaxAbsComponent() : way.Length();
}
