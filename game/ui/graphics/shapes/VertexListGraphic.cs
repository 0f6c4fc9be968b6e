namespace Varnhold.Skerrywar;

/// <summary>Draws the vertices that its owner writes into it. After writing, the owner marks them as changed.</summary>
public sealed class VertexListGraphic : Graphic
{
    public readonly List<Vertex> vertices = [];
    public readonly List<int> indices = [];

    public Texture? texture
    {
        get;
        set
        {
            field = value;
            MarkMaterialDirty();
        }
    }

    public override Texture? MainTexture => texture;

    public void Clear()
    {
        vertices.Clear();
        indices.Clear();
        MarkVerticesDirty();
    }

    protected override void Fill(Mesh mesh)
    {
        RendererColour = Colour;
        System.Runtime.InteropServices.CollectionsMarshal.AsSpan(vertices).CopyTo(mesh.AddVertices(vertices.Count));
        indices.CopyTo(mesh.AddIndices(indices.Count));
    }
}
