namespace Engine;

/// <summary>Draws a picture or text once more below itself, moved and in one colour.</summary>
public class Shadow : MeshEffect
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

    protected override void Modify(Mesh mesh) => AddBelow(mesh, mesh.VertexCount, mesh.IndexCount, Offset);

    /// <summary>Adds a moved copy of a picture below all that the mesh has.</summary>
    /// <param name="vertices">How many vertices the picture itself has, which come first in the mesh.</param>
    /// <param name="indices">How many indices it has, which come last.</param>
    protected void AddBelow(Mesh mesh, int vertices, int indices, Vector2 offset)
    {
        var first = mesh.VertexCount;
        var copies = mesh.AddVertices(vertices);
        mesh.Vertices[..vertices].CopyTo(copies);
        foreach (ref var copy in copies)
        {
            copy.Position += new Vector3(offset, 0);
            copy.Colour = Colour.WithAlpha(Colour.A * copy.Colour.A / 255);
        }
        var below = mesh.AddIndicesBelow(indices);
        var own = mesh.Indices[^indices..];
        for (var i = 0; i < indices; i++) below[i] = own[i] + first;
    }
}
