namespace Varnhold.Skerrywar;

/// <summary>Catches the pointer and is never seen.</summary>
public sealed class EmptyGraphic : Graphic
{
    protected override void Fill(Mesh mesh) { }
}
