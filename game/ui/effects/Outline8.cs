namespace Varnhold.Skerrywar.UI;

/// <summary>A line around a sign of one colour, as wide as the shadow's offset.</summary>
/// <remarks>Texts have a sharper one: <see cref="TextOutline"/>.</remarks>
public sealed class Outline8 : ModifiedShadow
{
    static readonly Vector2[] around =
    [
        new(-1, -1), new(-1, 0), new(-1, 1), new(0, -1), new(0, 1), new(1, -1), new(1, 0), new(1, 1),
    ];

    protected override ReadOnlySpan<Vector2> sides => around;
}
