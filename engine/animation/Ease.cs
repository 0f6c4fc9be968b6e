namespace Engine;

/// <summary>How a <see cref="Tween"/> spreads its way over its time.</summary>
public static class Ease
{
    public static float Linear(float t) => t;

    /// <summary>Fast at first, then slowing down.</summary>
    public static float Out(float t) => t * (2 - t);

    /// <summary>Soft at both ends.</summary>
    public static float InOut(float t) => t * t * (3 - 2 * t);
}
