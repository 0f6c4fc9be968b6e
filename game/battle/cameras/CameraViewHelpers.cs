namespace Varnhold.Skerrywar;

/// <summary>Common calculations for the orthographic cameras of battle and map.</summary>
public static class CameraViewHelpers
{
    /// <summary>Half the width and height of the view, in units.</summary>
    public static Vector2 GetHalfExtents(this Camera camera) => new Vector2(camera.Aspect, 1) * camera.OrthographicSize;

    /// <summary>The way along the ground that looks like a direction on the screen.</summary>
    public static Vector3 ScreenToGroundDirection(this Camera camera, Vector2 direction)
    {
        var right = camera.Transform.Right;
        return right * direction.X + new Vector3(-right.Z, 0, right.X) * direction.Y;
    }
}
