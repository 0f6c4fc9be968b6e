namespace Varnhold.Skerrywar;

/// <summary>Darkens the corners of a mesh where it shades itself.</summary>
static class VertexOcclusionBaker
{
    const int raysPerTriangle = 16;

    /// <summary>Sends rays from the middle of each triangle. What one of them meets within one unit makes the corners darker.</summary>
    /// <param name="collider">Has the same mesh.</param>
    public static void Bake(Mesh mesh, MeshCollider collider, Chance chance)
    {
        var (openness, triangles) = (new float[mesh.VertexCount], new int[mesh.VertexCount]);
        var place = collider.Transform.WorldMatrix;
        for (var i = 0; i + 2 < mesh.IndexCount; i += 3)
        {
            var corners = mesh.Indices.Slice(i, 3);
            Vector3 a = mesh.Vertices[corners[0]].Position, b = mesh.Vertices[corners[1]].Position, c = mesh.Vertices[corners[2]].Position;
            var normal = Vector3.TransformNormal(Vector3.Cross(b - a, c - a), place);
            var middle = Vector3.Transform((a + b + c) / 3, place);
            var open = 0f;
            for (var ray = 0; ray < raysPerTriangle; ray++)
            {
                var way = chance.OnUnitSphere();
                if (Vector3.Dot(way, normal) < 0) way = -way;
                open += collider.Raycast(middle, way, out var hit, length: 1) ? hit.Distance : 1;
            }
            foreach (var corner in corners)
            {
                openness[corner] += open / raysPerTriangle;
                triangles[corner]++;
            }
        }
        for (var i = 0; i < openness.Length; i++)
        {
            var grey = triangles[i] == 0 ? 1 : openness[i] / triangles[i];
            mesh.Vertices[i].Colour = new Colour(grey, grey, grey, 1);
        }
        mesh.Changed();
    }
}
