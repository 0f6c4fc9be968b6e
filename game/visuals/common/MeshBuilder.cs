using System.Runtime.InteropServices;

namespace Varnhold.Skerrywar;

/// <summary>Makes a mesh from single triangles, which share the corners that are the same.</summary>
/// <param name="origin">Where the mesh's object stands.</param>
/// <param name="flipWinding">Whether the triangles show their other side.</param>
public sealed class MeshBuilder(Vector3 origin, bool flipWinding)
{
    readonly List<Vertex> vertices = [];

    /// <summary>The corners of the triangles, three for each.</summary>
    readonly List<int> indices = [];

    public void AddTriangle(in Vertex a, in Vertex b, in Vertex c)
    {
        indices.Add(IndexOf(a));
        indices.Add(IndexOf(b));
        indices.Add(IndexOf(c));
    }

    int IndexOf(in Vertex vertex)
    {
        for (var i = 0; i < vertices.Count; i++)
            if (vertices[i].IsSameCorner(vertex)) return i;
        vertices.Add(vertex);
        return vertices.Count - 1;
    }

    /// <summary>
    /// Moves corners onto whole numbers if they are nearly there. The matrix leads to the space whose whole numbers count.
    /// </summary>
    public void SnapToGrid(Matrix4x4 matrix, float tolerance)
    {
        Matrix4x4.Invert(matrix, out var back);
        foreach (ref var vertex in CollectionsMarshal.AsSpan(vertices))
        {
            var point = matrix.TransformPoint(vertex.Position);
            var whole = point.Round();
            var isNear = Vector3.LessThan(Vector3.Abs(whole - point), new(tolerance));
            vertex.Position = back.TransformPoint(Vector3.ConditionalSelect(isNear, whole, point));
        }
    }

    public Mesh BuildMesh()
    {
        var mesh = new Mesh();
        WriteTo(mesh);
        return mesh;
    }

    /// <summary>Writes the triangles into a mesh, in place of all that was there.</summary>
    public void WriteTo(Mesh mesh)
    {
        mesh.Clear();
        foreach (var vertex in vertices) mesh.Add(new(vertex.Position - origin, vertex.Normal, vertex.Uv0, vertex.Colour));
        CollectionsMarshal.AsSpan(indices).CopyTo(mesh.AddIndices(indices.Count));
        if (flipWinding) Mesh.FlipWinding(mesh.Indices);
        mesh.Changed();
    }
}
