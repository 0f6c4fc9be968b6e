namespace Varnhold.Skerrywar;

// Building, in steps small enough to be spread over frames
partial class NavigationMesh
{
    /// <summary>
    /// How much lower the ground lies than the points that are given, so that feet stand in the grass and the shore lies under water.
    /// </summary>
    public const float VertexDrop = -0.09f;

    /// <summary>The most vertices, edges and triangles, since their numbers have 16 bits.</summary>
    const int MostElements = ushort.MaxValue + 1;

    /// <param name="positions">The corners, in the space of the mesh.</param>
    /// <param name="indices">The triangles, three numbers each, clockwise as seen from above.</param>
    /// <param name="island">The island. Only its largest region is kept, and its rim can
    /// be a cliff. Null for the deck of a ship, which stays as it is.</param>
    public IEnumerator<GenInfo> Build(List<Vector3> positions, List<int> indices, Island? island)
    {
        this.island = island;
        var halfEdgeList = ListPool<NavHalfEdge>.Get(1800);
        var triangleList = ListPool<NavTriangle>.Get(600);
        var vertexList = ListPool<NavVertex>.Get(600);
        var edgeList = ListPool<NavEdge>.Get(1200);
        try
        {
            var vertexOf = new NavVertex[positions.Count];
            var vertexFinder = new PointFinder(positions.Count);
            for (var i = 0; i < positions.Count; i++)
            {
                vertexOf[i] = VertexAt(positions[i] + new Vector3(0, VertexDrop, 0), vertexList, vertexFinder);
                yield return new("navmesh vert");
            }

            for (var i = 0; i < indices.Count; i += 3)
            {
                AddTriangle(vertexOf[indices[i]], vertexOf[indices[i + 1]], vertexOf[indices[i + 2]], triangleList, edgeList);
                yield return new("navmesh tri");
            }
            if (triangleList.Count == 0 || Math.Max(vertexList.Count, Math.Max(triangleList.Count, edgeList.Count)) > MostElements)
            {
                yield return new($"No navigation mesh can have {triangleList.Count} triangles and {edgeList.Count} edges",
                    GenInfo.InterruptMode.broken);
                yield break;
            }

            foreach (var triangle in triangleList)
            {
                triangle.Setup();
                yield return new("TriList.Setup");
            }
            foreach (var edge in edgeList)
            {
                edge.BorderSetup();
                yield return new("EdgeList.Setup2");
            }
            foreach (var vertex in vertexList)
            {
                if (!vertex.FanSetup())
                {
                    yield return new("VertList.Setup2", GenInfo.InterruptMode.broken);
                    yield break;
                }
                yield return new("VertList.Setup2");
            }

            for (var steps = Spread(vertexList, static v => v.cliffDistance,
                static (v, distance) => v.cliffDistance = distance); steps.MoveNext();)
                yield return new("Calulating cliff distance");
            for (var steps = Spread(vertexList, static v => v.wallDistance,
                static (v, distance) => v.wallDistance = distance); steps.MoveNext();)
                yield return new("Calulating wall distance");

            if (island is not null)
                for (var steps = KeepLargestRegion(triangleList, vertexList, edgeList); steps.MoveNext();) yield return steps.Current;
            reachableTrianglesFound?.Invoke(triangleList);
            yield return new("post-reachables");

            Number(triangleList, vertexList, edgeList);
            for (var i = vertexList.Count - 1; i >= 0; i--) halfEdgeList.AddRange(vertexList[i].halfEdges);
            bounds = new(vertexList[0].position, Vector3.Zero);
            foreach (var vertex in vertexList) bounds = bounds.Including(vertex.position);
            (halfEdges, triangles, vertices, edges) = ([.. halfEdgeList], [.. triangleList], [.. vertexList], [.. edgeList]);
        }
        finally
        {
            ListPool<NavHalfEdge>.Release(halfEdgeList);
            ListPool<NavTriangle>.Release(triangleList);
            ListPool<NavVertex>.Release(vertexList);
            ListPool<NavEdge>.Release(edgeList);
        }
        isBuilt = true;
        built?.Invoke(this);
    }

    static NavVertex VertexAt(Vector3 position, List<NavVertex> vertices, PointFinder finder)
    {
        if (finder.Find(position) is >= 0 and var known) return vertices[known];
        finder.Add(position);
        vertices.Add(new(position));
        return vertices[^1];
    }

    void AddTriangle(NavVertex a, NavVertex b, NavVertex c, List<NavTriangle> triangles, List<NavEdge> edges)
    {
        // A triangle whose corners became one is only a line, and the triangles on both sides of it meet.
        if (a == b || b == c || c == a) return;
        var triangle = new NavTriangle(this) { vertices = new() { first = a, second = b, third = c } };
        triangles.Add(triangle);
        for (var t = 0; t < 3; t++)
        {
            NavVertex from = triangle.vertices[t], to = triangle.vertices[(t + 1) % 3];
            from.triangles.Add(triangle);
            var edge = from.EdgeTo(to);
            if (edge is null)
            {
                edge = new(from, to);
                edge.triangles.first = triangle;
                edges.Add(edge);
            }
            else
            {
                edge.isBorder = false;
                edge.triangles.second = triangle;
            }
            triangle.edges[(t + 2) % 3] = edge;
        }
    }

    /// <summary>Gives every vertex the length of the shortest way along edges to one whose distance is 0.</summary>
    static IEnumerator<NavVertex> Spread(List<NavVertex> vertices, Func<NavVertex, float> get, Action<NavVertex, float> set)
    {
        var open = new PriorityQueue<NavVertex, float>();
        foreach (var vertex in vertices)
            if (get(vertex) == 0) open.Enqueue(vertex, 0);
        while (open.TryDequeue(out var vertex, out var distance))
        {
            if (distance > get(vertex)) continue;   // a shorter way was found since
            foreach (var halfEdge in vertex.halfEdges)
            {
                var next = halfEdge.Destination;
                var further = distance + halfEdge.edge.length;
                if (further >= get(next)) continue;
                set(next, further);
                open.Enqueue(next, further);
            }
            yield return vertex;
        }
    }

    IEnumerator<GenInfo> KeepLargestRegion(List<NavTriangle> triangles, List<NavVertex> vertices, List<NavEdge> edges)
    {
        var regions = new List<List<NavTriangle>>();
        var seen = new HashSet<NavTriangle>(triangles.Count);
        foreach (var triangle in triangles)
        {
            if (!seen.Add(triangle)) continue;
            var region = new List<NavTriangle> { triangle };
            for (var i = 0; i < region.Count; i++)
                for (var side = 0; side < 3; side++)
                    if (region[i].neighbours[side] is { } next && seen.Add(next)) region.Add(next);
            regions.Add(region);
            yield return new("Sorting reachability");
        }

        var kept = regions.MaxBy(static region => region.Count)!;
        reachableFraction = kept.Count / (float)triangles.Count;
        unreachableTrianglesFound?.Invoke([.. regions.Where(region => region != kept).SelectMany(static region => region)]);
        yield return new("post-unreachables");

        triangles.Clear();
        triangles.AddRange(kept.OrderBy(static triangle => triangle.centre.Y));
        vertices.Clear();
        vertices.AddRange(triangles.SelectMany(static t => new[] { t.vertices.first, t.vertices.second, t.vertices.third }).Distinct());
        yield return new("removedTris.AddRange");
        edges.Clear();
        edges.AddRange(triangles.SelectMany(static t => new[] { t.edges.first, t.edges.second, t.edges.third }).Distinct());
        yield return new("removedTris.AddRange");
    }

    static void Number(List<NavTriangle> triangles, List<NavVertex> vertices, List<NavEdge> edges)
    {
        for (var i = 0; i < triangles.Count; i++) triangles[i].index = (ushort)i;
        for (var i = 0; i < vertices.Count; i++) vertices[i].index = (ushort)i;
        for (var i = 0; i < edges.Count; i++) edges[i].index = (ushort)i;
    }
}
