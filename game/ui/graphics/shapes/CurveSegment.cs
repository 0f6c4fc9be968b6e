namespace Varnhold.Skerrywar.UI;

/// <summary>A soft bend from one point to another, drawn towards two more on the way.</summary>
public readonly record struct CurveSegment(Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3)
{
    public Vector2 Evaluate(float t)
    {
        var s = 1 - t;
        return s * s * s * p0 + 3 * s * s * t * p1 + 3 * s * t * t * p2 + t * t * t * p3;
    }
}
