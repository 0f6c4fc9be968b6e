namespace Qel.UISystem;

/// <summary>Tells along which axis a direction mainly leads.</summary>
public static class VectorAxis
{
    public static bool IsVertical(Vector2 direction) => Math.Abs(direction.Y) > Math.Abs(direction.X);

    /// <summary>A direction right between the axes counts as horizontal.</summary>
    public static bool IsHorizontal(Vector2 direction) => !IsVertical(direction);
}
