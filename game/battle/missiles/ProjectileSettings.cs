namespace Varnhold.Skerrywar;

/// <summary>How one kind of missile flies. Speeds are in units a second.</summary>
[ByValue]
public sealed class ProjectileSettings
{
    /// <summary>What the arm or the bow can do.</summary>
    public float minSpeed = 4, maxSpeed = 12;

    /// <summary>The part of its speed that the air takes in a second.</summary>
    public float drag;

    /// <summary>How far ahead of the hand it sets off.</summary>
    public float startOffset;

    /// <summary>Downwards.</summary>
    public float gravity = 9.8f;
}
