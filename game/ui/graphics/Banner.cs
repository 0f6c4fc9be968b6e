namespace Varnhold.Skerrywar.UI;

/// <summary>A cloth that hangs straight down and ends in a point.</summary>
public sealed class Banner : Graphic
{
    const float line = 5;

    /// <summary>The point's height, as a part of the width.</summary>
    const float point = 0.26f;

    public Cloth cloth
    {
        get;
        set
        {
            field = value;
            MarkVerticesDirty();
        }
    }

    public override Texture MainTexture => Pictures.Named("cloth.light").Texture;

    /// <summary>A banner with its shadow on the ground.</summary>
    public static SceneObject Hanging(RectTransform place, Cloth cloth)
    {
        var shadow = new RectTransform().Fill();
        shadow.OffsetMin = new(0, place.SizeDelta.X * point / 2);
        return new("Banner", place)
        {
            new SceneObject("Shadow", shadow) { new RoundedBox { Radius = 30, Colour = Colour.Clear, Shadow = Relief.cell.shadow } },
            new SceneObject("Cloth", new RectTransform().Fill()) { new Banner { cloth = cloth } },
        };
    }

    protected override void Fill(Mesh mesh)
    {
        var rect = RectTransform.Rect;
        var shoulder = rect.Y + rect.Width * point;
        // Corners go clockwise from the lower point.
        ReadOnlySpan<Vector2> rim = [new(rect.Centre.X, rect.Y), new(rect.X, shoulder),
            new(rect.X, rect.Max.Y), rect.Max, new(rect.Max.X, shoulder)];
        var weave = new Rect(rect.Centre - new Vector2(Math.Max(rect.Width, rect.Height) / 2), new(Math.Max(rect.Width, rect.Height)));
        var plain = Pictures.Named("cloth.light").UvArea;
        mesh.AddCut(rim, weave, plain, cloth.tone.light * Colour);
        mesh.AddCut(rim, weave, Pictures.Named(cloth.pattern + ".shade").UvArea, cloth.tone.shade * Colour);
        AddLine(mesh, rim, plain.Centre);
    }

    void AddLine(Mesh mesh, ReadOnlySpan<Vector2> rim, Vector2 white)
    {
        var first = mesh.VertexCount;
        for (var i = 0; i < rim.Length; i++)
        {
            Vector2 before = Outward(rim[(i + rim.Length - 1) % rim.Length], rim[i]), after = Outward(rim[i], rim[(i + 1) % rim.Length]);
            var mitre = (before + after) / (1 + Vector2.Dot(before, after)) * line / 2;
            mesh.Add(new(new(rim[i] + mitre, 0), Vector3.UnitZ, white, Palette.ink * Colour));
            mesh.Add(new(new(rim[i] - mitre, 0), Vector3.UnitZ, white, Palette.ink * Colour));
        }
        for (int i = 0, count = rim.Length * 2; i < count; i += 2)
        {
            mesh.AddTriangle(first + i, first + (i + 2) % count, first + (i + 3) % count);
            mesh.AddTriangle(first + i, first + (i + 3) % count, first + i + 1);
        }
    }

    /// <summary>The direction to the left of a way round the cloth, which leads out of it.</summary>
    static Vector2 Outward(Vector2 from, Vector2 to) => new Vector2(from.Y - to.Y, to.X - from.X).Normalised();
}
