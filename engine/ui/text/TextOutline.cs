/*
 * Gives each glyph that Text drew last a second quad with its outlined glyph from the same page. A
 * change of width or colour only marks the vertices dirty, since layout doesn't depend on them.
 * Modify relies on the text's quads coming first in the mesh, in the order of Drawn.
 */
namespace Engine;

/// <summary>A line of even width around every letter of the text on the same object, below all letters.</summary>
public sealed class TextOutline : MeshEffect
{
    /// <summary>Width of the line, in units.</summary>
    public float Width
    {
        get;
        set
        {
            field = value;
            MarkVerticesDirty();
        }
    } = 4;

    public Colour Colour
    {
        get;
        set
        {
            field = value;
            MarkVerticesDirty();
        }
    } = Colour.Black;

    /// <summary>The lines follow wherever other effects have moved the letters, and are as opaque as these.</summary>
    protected override void Modify(Mesh mesh)
    {
        if (Graphic is not Text text) return;
        var page = text.Page;
        var letters = text.Drawn;
        // In quarter pixels: a width of 4 at scale 1 gives 16. Widths that round to 0 draw
        // nothing.
        var thickness = (int)MathF.Round(Width * text.Grid.Scale * 4);
        var first = mesh.VertexCount;
        if (thickness <= 0 || letters.IsEmpty || first < letters.Length * 4) return;
        var added = mesh.AddVertices(letters.Length * 4);
        mesh.Vertices[..added.Length].CopyTo(added);
        for (var i = 0; i < letters.Length; i++)
        {
            if (!page.TryGet(letters[i], out var plain) || !page.TryGet(letters[i] with { Outline = thickness }, out var thick))
            {
                // Quads not reached yet stay plain copies of their letters, and still get indices
                // below.
                GlyphPage.Turn();
                break;
            }
            var corners = added.Slice(i * 4, 4);
            foreach (ref var corner in corners) corner.Colour = Colour.WithAlpha(Colour.A * corner.Colour.A / 255);
            if (plain.IsEmpty) continue;
            // One glyph pixel along each edge, taken from the moved corners, so that the outline
            // turns and stretches with its letter.
            var across = (corners[1].Position - corners[0].Position) / plain.Width;
            var up = (corners[0].Position - corners[3].Position) / plain.Height;
            var lowerLeft = corners[3].Position + across * (thick.Left - plain.Left) + up * (thick.Bottom - plain.Bottom);
            page.Place(corners, thick, lowerLeft, across, up);
        }
        // Indices placed below are drawn first, so no outline covers a neighbouring letter.
        var indices = mesh.AddIndicesBelow(letters.Length * 6);
        for (var i = 0; i < letters.Length; i++)
        {
            var corner = first + i * 4;
            ReadOnlySpan<int> quad = [corner, corner + 1, corner + 2, corner, corner + 2, corner + 3];
            quad.CopyTo(indices[(i * 6)..]);
        }
    }
}
