namespace Varnhold.Skerrywar;

/// <summary>Directions for outlines: a mesh that is blown up along them stays closed, also at its hard edges.</summary>
public static class SoftNormals
{
    /// <summary>Writes into each vertex's tangent the mean normal of all faces that touch its place, larger faces counting more.</summary>
    public static void SoftNormalsToTangents(this Mesh mesh)
    {
        var steps = mesh.SoftNormalsToTangentsStepwise();
        while (steps.MoveNext()) { }
    }

    /// <summary>Does the same in small steps. The mesh must not change meanwhile.</summary>
    public static IEnumerator SoftNormalsToTangentsStepwise(this Mesh mesh)
    {
        var sums = new Dictionary<Vector3, Vector3>(mesh.VertexCount);
        for (var i = 0; i < mesh.IndexCount; i += 3)
        {
            Vector3 a = At(i), b = At(i + 1), c = At(i + 2);
            var weighted = Vector3.Cross(b - a, c - a);   // as long as twice the triangle's area
            Add(a, weighted);
            Add(b, weighted);
            Add(c, weighted);
            yield return null;
        }
        for (var i = 0; i < mesh.VertexCount; i++)
        {
            var sum = sums.GetValueOrDefault(mesh.Vertices[i].Position);
            var length = sum.Length();
            mesh.Vertices[i].Tangent = length > 0 ? new(sum / length, 0) : Vector4.Zero;
            yield return null;
        }
        mesh.Changed();

        Vector3 At(int index) => mesh.Vertices[mesh.Indices[index]].Position;
        void Add(Vector3 place, Vector3 normal) => sums[place] = sums.GetValueOrDefault(place) + normal;
    }
}
