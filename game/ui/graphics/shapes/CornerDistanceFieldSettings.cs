namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Lets a frame of three by three parts have other corners than sides: each part's soft edge is moved by what is set for it.
/// </summary>
/// <remarks>It works on meshes of nine vertices, counted row by row. All others stay as they are.</remarks>
public sealed class CornerDistanceFieldSettings : MeshEffect
{
    /// <summary>The vertices that each setting moves, one bit for each.</summary>
    static readonly int[] places =
    [
        0b111_111_111, 0b000_010_000, 0b111_101_111, 0b010_010_010, 0b000_111_000, 0b101_101_101, 0b111_000_111, 0b101_000_101,
    ];

    [Cloned] float[] offsets = new float[places.Length];

    public float all { get => offsets[0]; set => Write(0, value); }
    public float center { get => offsets[1]; set => Write(1, value); }
    public float border { get => offsets[2]; set => Write(2, value); }

    /// <summary>The middle column.</summary>
    public float centerX { get => offsets[3]; set => Write(3, value); }

    /// <summary>The middle row.</summary>
    public float centerY { get => offsets[4]; set => Write(4, value); }

    public float sidesX { get => offsets[5]; set => Write(5, value); }
    public float sidesY { get => offsets[6]; set => Write(6, value); }
    public float corners { get => offsets[7]; set => Write(7, value); }

    void Write(int setting, float value)
    {
        offsets[setting] = value;
        MarkVerticesDirty();
    }

    protected override void Modify(Mesh mesh)
    {
        if (mesh.VertexCount != 9) return;
        for (var setting = 0; setting < places.Length; setting++)
            for (var i = 0; i < 9; i++)
                if ((places[setting] >> i & 1) != 0) mesh.Vertices[i].Uv1.X += offsets[setting];
    }
}
