namespace Varnhold.Skerrywar;

/// <summary>Finds what lies in a direction on the screen, as <see cref="TopDownWeighter"/> does on the ground.</summary>
[ByValue]
public sealed class ScreenSpaceWeighter(float maxAngle, float maxDistance)
{
    readonly TopDownWeighter weighter = new(maxAngle, maxDistance) { minDistance = 0.001f };

    /// <summary>Rates a thing: the higher, the better. The lowest number there is stands for what is out of reach.</summary>
    /// <param name="direction">The direction, with length 1.</param>
    public float Weigh(Vector2 origin, Vector2 candidate, Vector2 direction) => weighter.Weigh(origin, candidate, direction);

    /// <summary>The best of the candidates, the first of equal ones, or null if all are out of reach.</summary>
    public T? FindBest<T>(Vector3 origin, IReadOnlyList<T> candidates, Vector3 direction, out float bestScore) where T : Component
    {
        (var best, bestScore) = (default(T), float.MinValue);
        foreach (var candidate in candidates)
        {
            var score = Weigh(origin.XY(), candidate.Transform.Position.XY(), direction.XY());
            if (score > bestScore) (best, bestScore) = (candidate, score);
        }
        return best;
    }
}
