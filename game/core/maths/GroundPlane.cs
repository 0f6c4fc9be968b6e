namespace Varnhold.Skerrywar;

/// <summary>Turns points of the world into points on the ground and back. There, x and z of the world are x and y.</summary>
public static class GroundPlane
{
    public static Vector3 Flatten(this Vector3 v) => v with { Y = 0 };

    public static Vector2 ToGround2D(this Vector3 v) => new(v.X, v.Z);

    public static Vector3 FromGround2D(this Vector2 v) => new(v.X, 0, v.Y);

    public static float GroundLength(this Vector3 v) => v.ToGround2D().Length();
}
