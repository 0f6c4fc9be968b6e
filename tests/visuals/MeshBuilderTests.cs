using Varnhold.Skerrywar;

namespace Tests.Visuals;

public sealed class MeshBuilderTests
{
    static Vertex At(float x, float z, float u = 0) => new(new(x, 1, z), Vector3.UnitY, new(u, 0));

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Triangles_share_the_corners_that_are_the_same(bool flipWinding)
    {
        var builder = new MeshBuilder(new(0, 1, 0), flipWinding);
        builder.AddTriangle(At(0, 0), At(0, 1), At(1, 0));
        builder.AddTriangle(At(1, 0) with { Tangent = Vector4.One }, At(0, 1), At(1, 1.000001f));
        builder.AddTriangle(At(0, 0, u: 1), At(1, 1), At(1, 0));
        var mesh = builder.BuildMesh();
        builder.WriteTo(mesh);   // takes the place of what was there
        Assert.Equal((5, 9), (mesh.VertexCount, mesh.IndexCount));
        Assert.Equal(0, mesh.Bounds.Max.Y);
        Vector3 Corner(int i) => mesh.Vertices[mesh.Indices[i]].Position;
        Assert.Equal(flipWinding, Vector3.Cross(Corner(1) - Corner(0), Corner(2) - Corner(0)).Y < 0);
    }

    [Theory]
    [InlineData(0.1f, 2, 0.8f)]
    [InlineData(0, 1.95f, 0.8f)]
    public void Corners_near_the_grid_can_be_drawn_onto_it(float tolerance, float x, float z)
    {
        var builder = new MeshBuilder(Vector3.Zero, flipWinding: false);
        builder.AddTriangle(At(1.95f, 0.8f), At(5, 5), At(5, 0));
        builder.SnapToGrid(Matrix4x4.CreateTranslation(1, 0, 0), tolerance);
        Assert.True(builder.BuildMesh().Vertices[0].Position.Near(new(x, 1, z)));
    }
}
