namespace Varnhold.Skerrywar.UI;

/// <summary>Lets the text beside it stand in water: below its base line lies its reflection, in bands that drift.</summary>
public sealed class NameInWater : MeshEffect
{
    const int bands = 14;
    const float bandHeight = 6, strongest = 0.24f, drift = 6;

    /// <summary>Height from the lower edge of a line up to its base line, in ems.</summary>
    const float baseLine = 0.31f;

    protected override void OnUpdate() => MarkVerticesDirty();

    protected override void Modify(Mesh mesh)
    {
        var text = (Text)Graphic!;
        var water = text.RectTransform.Rect.Y + baseLine * text.ShownSize;
        var letters = mesh.VertexCount;
        for (var band = 0; band < bands; band++)
        {
            var from = water + band * bandHeight;
            var shift = drift * MathF.Sin((float)Time.RealNow * 0.9f + band * 1.3f) * (band + 2) / bands;
            var strength = strongest * (1 - band / (float)bands);
            for (var i = 0; i + 3 < letters; i += 4) Reflect(mesh, i, from, from + bandHeight, water, shift, strength);
        }
    }

    /// <summary>Adds the reflection of the part of a letter between two heights: upside down, below the water line.</summary>
    static void Reflect(Mesh mesh, int letter, float from, float to, float water, float shift, float strength)
    {
        // Corners go clockwise from the upper left
        var (upperLeft, lowerLeft, lowerRight) = (mesh.Vertices[letter], mesh.Vertices[letter + 3], mesh.Vertices[letter + 2]);
        var (top, bottom) = (upperLeft.Position.Y, lowerLeft.Position.Y);
        (from, to) = (Math.Max(from, bottom), Math.Min(to, top));
        if (to <= from) return;
        var colour = upperLeft.Colour with { A = (byte)(upperLeft.Colour.A * strength) };
        mesh.AddQuad(Corner(lowerLeft, from), Corner(lowerRight, from), Corner(lowerRight, to), Corner(lowerLeft, to));

        Vertex Corner(in Vertex below, float height)
        {
            var part = (height - bottom) / (top - bottom);
            return below with
            {
                Position = new(below.Position.X + shift, 2 * water - height, 0),
                Uv0 = below.Uv0 + (upperLeft.Uv0 - lowerLeft.Uv0) * part,
                Colour = colour,
            };
        }
    }
}
