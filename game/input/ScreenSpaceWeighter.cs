namespace Varnhold.Skerrywar;

/// <summary>Finds what lies in a direction on the screen.</summary>
public sealed class ScreenSpaceWeighter : DirectionWeighter
{
    public ScreenSpaceWeighter() => minDistance = 0.001f;

    public ScreenSpaceWeighter(float maxAngle, float maxDistance) : this() => (this.maxAngle, this.maxDistance) = (maxAngle, maxDistance);

    protected override Vector2 Flatten(Vector3 point) => point.XY();
}
