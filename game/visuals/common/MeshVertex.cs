namespace Varnhold.Skerrywar;

/// <summary>Helps builders that put meshes together from single triangles.</summary>
public static class MeshVertex
{
    /// <summary>Whether two vertices can be one: they lie, face and look alike. Tangents and further coordinates don't count.</summary>
    public static bool IsSameCorner(in this Vertex a, in Vertex b) =>
        a.Position.Near(b.Position) && a.Normal.Near(b.Normal) && a.Uv0.Near(b.Uv0) && a.Colour == b.Colour;

    public static Vertex Transformed(in this Vertex vertex, Matrix4x4 matrix) => vertex with
    {
        Position = matrix.TransformPoint(vertex.Position),
        Normal = matrix.TransformVector(vertex.Normal).Normalised(),
    };
}
