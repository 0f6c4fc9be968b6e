namespace Varnhold.Skerrywar;

/// <summary>What the game often does with places, beyond the engine's own.</summary>
public static class TransformExtensions
{
    /// <summary>Takes over the place in the world and the own scale of another transform.</summary>
    public static void CopyPlacement(this Transform transform, Transform source)
    {
        transform.SetPose(source.Position, source.Rotation);
        transform.LocalScale = source.LocalScale;
    }

    /// <summary>Mirrors the object back if those above have mirrored it.</summary>
    public static void Unmirror(this Transform transform)
    {
        var world = transform.WorldScale;
        transform.LocalScale *= new Vector3(Sign(world.X), Sign(world.Y), Sign(world.Z));

        static int Sign(float scale) => scale < 0 ? -1 : 1;
    }

    /// <summary>Arranges all layout groups on and below an object now, for whoever needs their sizes at once.</summary>
    public static void RebuildLayoutsNow(this SceneObject root, bool includeInactive = false)
    {
        var groups = ListPool<LayoutGroup>.Get(16);
        root.AllBelow(groups, includeInactive);
        foreach (var group in groups) group.Rebuild();
        ListPool<LayoutGroup>.Release(groups);
    }
}
