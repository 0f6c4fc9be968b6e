namespace Engine;

/// <summary>What the game is shown on.</summary>
public static class Screen
{
    /// <summary>In pixels; 0 × 0 while minimised.</summary>
    public static int Width { get; internal set; } = 1280;

    public static int Height { get; internal set; } = 720;

    public static Vector2 Size => new(Width, Height);

    internal static void Present() { }
}
