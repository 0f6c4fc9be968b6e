namespace Varnhold.Skerrywar;

/// <summary>Draws roads through the narrow passages of an island, out to where these open up, and up to the spots of the squads.</summary>
/// <remarks>The objects below this one, as the template has them, are the piece that lies on every point of a road.</remarks>
public sealed class NavRoads : IslandComponent, IIslandFirstEnter
{
    /// <summary>A point of a road, on the ground.</summary>
    sealed class RoadNode(NavTriangle triangle, Vector3 point)
    {
        public readonly List<RoadNode> links = [];
        public NavPos navPos = new(triangle, point);

        public bool isEnd => links.Count == 1;
    }

    /// <summary>Shows the mesh of one part of that piece once for each point of a road.</summary>
    sealed class RoadMeshPart(MeshRenderer renderer)
    {
        readonly Mesh pieceMesh = renderer.Mesh!, combinedMesh = new() { Name = "Roads" };

        public void Build(List<RoadNode> nodes)
        {
            var pieceMatrix = renderer.Transform.WorldMatrix;
            Matrix4x4.Invert(pieceMatrix, out var toLocal);
            combinedMesh.Clear();
            foreach (var node in nodes)
                combinedMesh.Append(pieceMesh, Matrix4x4.CreateScale(node.isEnd ? endScale : 1) * pieceMatrix
                    * Matrix4x4.CreateTranslation(node.navPos.worldPosition) * toLocal);
            combinedMesh.Changed();
            renderer.Mesh = combinedMesh;
        }
    }

    const float smoothing = 0.5f;
    const int smoothingPasses = 2;

    /// <summary>Size of the piece where a road ends.</summary>
    const float endScale = 2;

    /// <summary>How far apart the pieces lie.</summary>
    public float segmentLength = 0.1f;

    readonly Dictionary<Vector3, RoadNode> nodesByPosition = [];

    /// <summary>The points of all roads, in the order in which they were made.</summary>
    readonly List<RoadNode> nodes = [];

    readonly List<RoadMeshPart> meshParts = [];

    public IEnumerator<GenInfo> OnIslandFirstEnter(Island island)
    {
        var step = new GenInfo("NavRoads");
        if (!Enabled) yield break;
        nodes.Clear();
        var corridor = island.navigationMesh.triangles.Where(static t => t.BorderVertexCount == 3).ToHashSet();
        yield return step;
        foreach (var triangle in corridor)
        {
            Cross(triangle, corridor);
            yield return step;
        }
        nodesByPosition.Clear();
        for (var pass = 0; pass < smoothingPasses; pass++)
        {
            foreach (var node in nodes)
            {
                if (node.isEnd) continue;
                var mean = Vector3.Zero;
                foreach (var link in node.links) mean += link.navPos.worldPosition / node.links.Count;
                node.navPos.worldPosition = Maths.Lerp(node.navPos.worldPosition, mean, smoothing);
                yield return step;
            }
        }
        Build();
        yield return step;
    }

    /// <summary>Leads a road through a triangle, from side to side.</summary>
    void Cross(NavTriangle triangle, HashSet<NavTriangle> corridor)
    {
        var ways = new List<NavEdge>(3);
        for (var k = 0; k < 3; k++)
            if (triangle.neighbours[k] is { } next && corridor.Contains(next)) ways.Add(triangle.edges[k]);
        switch (ways)
        {
            case [var end]:
                for (var k = 0; k < 3; k++)
                {
                    if (triangle.edges[k] == end || triangle.edges[k].isBorder) continue;
                    Connect(end.WorldMidpoint, triangle.edges[k].WorldMidpoint, triangle);
                    return;
                }
                break;
            case [var from, var to]:
                Connect(from.WorldMidpoint, to.WorldMidpoint, triangle);
                break;
            case [var a, var b, var c]:
                var middle = (a.WorldMidpoint + b.WorldMidpoint + c.WorldMidpoint) / 3;
                foreach (var way in ways) Connect(middle, way.WorldMidpoint, triangle);
                break;
        }
    }

    void Connect(Vector3 from, Vector3 to, NavTriangle triangle)
    {
        if (!LeaveOutSpots(ref from, ref to)) return;
        var count = Math.Max(1, (int)(Vector3.Distance(from, to) / segmentLength));
        var last = GetOrCreateNode(from, triangle);
        for (var i = 1; i <= count; i++)
        {
            var node = GetOrCreateNode(from + (to - from) * (i / (float)count), triangle);
            node.links.Add(last);
            last.links.Add(node);
            last = node;
        }
    }

    /// <summary>Shortens a piece of road, so that it ends where the ground of a spot begins.</summary>
    /// <returns>False if both ends lie in spots.</returns>
    bool LeaveOutSpots(ref Vector3 from, ref Vector3 to)
    {
        var inside = 0;
        foreach (var spot in island!.navSpotter.spots)
        {
            var bounds = spot.footprintBounds;
            if (bounds.Contains(from))
            {
                if (++inside == 2) return false;
                from = bounds.ClosestPoint(to);
            }
            if (bounds.Contains(to))
            {
                if (++inside == 2) return false;
                to = bounds.ClosestPoint(from);
            }
        }
        return true;
    }

    RoadNode GetOrCreateNode(Vector3 point, NavTriangle triangle)
    {
        if (nodesByPosition.TryGetValue(point, out var known)) return known;
        var node = new RoadNode(triangle, triangle.mesh!.Transform.InverseTransformPoint(point));
        nodesByPosition.Add(point, node);
        nodes.Add(node);
        return node;
    }

    void Build()
    {
        if (meshParts.Count == 0)
            foreach (var renderer in AllBelow<MeshRenderer>()) meshParts.Add(new(renderer));
        foreach (var part in meshParts) part.Build(nodes);
    }
}
