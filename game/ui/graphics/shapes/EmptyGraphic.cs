namespace Varnhold.Skerrywar;

/// <summary>Catches the pointer without being seen.</summary>
public sealed class EmptyGraphic : Graphic
{
    protected override void Fill(Mesh mesh) { }
}
