namespace Varnhold.Skerrywar;

/// <summary>Finds what lies in a direction on the island. Heights don't count.</summary>
public sealed class TopDownWeighter : DirectionWeighter
{
    public enum DistanceType
    {
        Euclidean,

        /// <summary>The longer one of the distances along both axes, so that the places of a grid lie in square rings.</summary>
        Chebyshev,
    }

    public DistanceType distanceType;

    public TopDownWeighter() => minDistance = 0.05f;

    public TopDownWeighter(float maxAngle, float maxDistance) => (this.maxAngle, this.maxDistance) = (maxAngle, maxDistance);

    protected override Vector2 Flatten(Vector3 point) => point.ToGround2D();

    protected override float Distance(Vector2 way) =>
        distanceType == DistanceType.Chebyshev ? Math.Max(Math.Abs(way.X), Math.Abs(way.Y)) : base.Distance(way);
}
