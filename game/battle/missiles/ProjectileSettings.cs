namespace Varnhold.Skerrywar;

/// <summary>How one kind of missile flies. Speeds are in units a second.</summary>
[ByValue]
public sealed class ProjectileSettings
{
    /// <summary>Slowest and fastest shot that the arm or the bow can make.</summary>
    public float minSpeed = 4, maxSpeed = 12;

    /// <summary>The part of its speed that the air takes in a second.</summary>
    public float drag;

    /// <summary>How far before the hand the missile starts.</summary>
    public float startOffset;

    /// <summary>Acceleration downwards.</summary>
    public float gravity = 9.8f;
}
