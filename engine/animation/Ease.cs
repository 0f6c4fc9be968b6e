namespace Engine;

/// <summary>How a <see cref="Tween"/> spreads its way over its time.</summary>
public static class Ease
{
    public static float Linear(float t) => t;

    /// <summary>Fast at first, then slowing down.</summary>
    public static float Out(float t) => t * (2 - t);
}
