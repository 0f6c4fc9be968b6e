namespace Engine;

/// <summary>Draws a picture or text once more below itself, moved and in one colour.</summary>
public sealed class Shadow : MeshEffect
{
    /// <summary>How far the shadow is moved, in units.</summary>
    public Vector2 Offset
    {
        get;
        set
        {
            field = value;
            MarkVerticesDirty();
        }
    } = new(0, -4);

    /// <summary>The shadow's colour, at its full opacity where the picture itself is opaque.</summary>
    public Colour Colour
    {
        get;
        set
        {
            field = value;
            MarkVerticesDirty();
        }
    } = Colour.Black.WithAlpha(0.3f);

    protected override void Modify(Mesh mesh)
    {
        var count = mesh.VertexCount;
        var copies = mesh.AddVertices(count);
        mesh.Vertices[..count].CopyTo(copies);
        foreach (ref var copy in copies)
        {
            copy.Position += new Vector3(Offset, 0);
            copy.Colour = Colour.WithAlpha(Colour.A * copy.Colour.A / 255);
        }
        var below = mesh.AddIndicesBelow(mesh.IndexCount);
        var own = mesh.Indices[below.Length..];
        for (var i = 0; i < below.Length; i++) below[i] = own[i] + count;
    }
}
