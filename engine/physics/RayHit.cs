namespace Engine;

/// <summary>What a ray or a moving shape came upon.</summary>
public struct RayHit
{
    /// <summary>The collider that was hit; null if there was none.</summary>
    public Collider Collider;

    /// <summary>Where on the collider.</summary>
    public Vector3 Point;

    /// <summary>The direction out of the surface there.</summary>
    public Vector3 Normal;

    /// <summary>How far the ray got, or the shape moved.</summary>
    public float Distance;

    public readonly SceneObject Object => Collider.Object;
}
