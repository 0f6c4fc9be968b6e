namespace Varnhold.Skerrywar;

/// <summary>What the game often does with places, beyond the engine's own.</summary>
public static class TransformExtensions
{
    /// <summary>Takes the place in the world, and the own scale.</summary>
    public static void CopyPlacement(this Transform transform, Transform source)
    {
        transform.SetPose(source.Position, source.Rotation);
        transform.LocalScale = source.LocalScale;
    }

    /// <summary>Turns back what the objects above have mirrored.</summary>
    public static void Unmirror(this Transform transform)
    {
        var world = transform.WorldScale;
        transform.LocalScale *= new Vector3(Sign(world.X), Sign(world.Y), Sign(world.Z));

        static int Sign(float scale) => scale < 0 ? -1 : 1;
    }
}
