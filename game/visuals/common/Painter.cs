namespace Varnhold.Skerrywar;

/// <summary>Paints blood and soot onto the ground.</summary>
public sealed class Painter : IslandComponent
{
    public static readonly Colour sootColor = new(0, 1, 0, 0);

    public void Paint(Box box, Colour colour) { }
}
