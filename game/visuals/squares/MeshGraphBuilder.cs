/*
 * Turns a triangle mesh into a SquareGraph: corners are merged by position, then triangles are
 * grouped into faces by the indices at their edges. So two faces stay apart, yet share corners,
 * where their vertices lie on one spot under different indices. GroupsOf runs lazily, so its check
 * for doubled edges throws only once the loop over the groups begins.
 */
namespace Varnhold.Skerrywar;

/// <summary>Finds the faces of a mesh. Triangles that share corners by their numbers are one face; all others only touch.</summary>
static class MeshGraphBuilder
{
    public static SquareGraph BuildMeshGraph(Mesh mesh)
    {
        var (graph, corners) = (new SquareGraph(), new Dictionary<Vector3, SquareGraph.Node>());
        // Positions must match exactly, and the first vertex on a spot gives the corner its
        // normal.
        foreach (var vertex in mesh.Vertices)
            if (!corners.ContainsKey(vertex.Position))
                graph.vertices.Add(corners[vertex.Position] = new() { position = vertex.Position, normal = vertex.Normal });

        foreach (var group in GroupsOf(mesh))
        {
            var face = new SquareGraph.Node();
            foreach (var index in group)
            {
                var corner = corners[mesh.Vertices[index].Position];
                // A square's two triangles name six corners, two of them twice; four links remain.
                if (face.links.Contains(corner)) continue;
                face.links.Add(corner);
                corner.links.Add(face);
            }
            graph.faces.Add(face);
        }
        graph.Complete();
        Log.Info($"tri count= {mesh.IndexCount / 3}, {graph.faces.Count} faces, {graph.vertices.Count} corners");
        return graph;
    }

    /// <returns>The numbers of the corners of each group of triangles that hang together at their edges.</returns>
    static IEnumerable<List<int>> GroupsOf(Mesh mesh)
    {
        var (indices, edges) = (mesh.Indices.ToArray(), new Dictionary<(int from, int to), int>());
        // Edges are stored in winding order, so a neighbour holds the shared one reversed:
        // triangles 0, 1, 2 and 2, 1, 3 meet at (1, 2) and (2, 1).
        for (var i = 0; i < indices.Length; i++)
            if (!edges.TryAdd((indices[i], NextCorner(i)), i / 3))
                throw new ArgumentException($"{mesh}: two triangles have the edge from {indices[i]} to {NextCorner(i)}");

        var seen = new bool[indices.Length / 3];
        for (var first = 0; first < seen.Length; first++)
        {
            if (seen[first]) continue;
            var (front, group) = (new Queue<int>([first]), new List<int>());
            seen[first] = true;
            while (front.TryDequeue(out var triangle))
                for (var i = 3 * triangle; i < 3 * triangle + 3; i++)
                {
                    group.Add(indices[i]);
                    if (!edges.TryGetValue((NextCorner(i), indices[i]), out var neighbour) || seen[neighbour]) continue;
                    seen[neighbour] = true;
                    front.Enqueue(neighbour);
                }
            yield return group;
        }

        int NextCorner(int i) => indices[i % 3 == 2 ? i - 2 : i + 1];
    }
}
