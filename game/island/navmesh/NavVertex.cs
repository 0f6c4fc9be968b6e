namespace Varnhold.Skerrywar;

/// <summary>A corner of the walkable ground. All its points and directions are in the space of its mesh.</summary>
public sealed class NavVertex(Vector3 position)
{
    /// <summary>The vertex's place in the mesh.</summary>
    public ushort index;

    public readonly Vector3 position = position;

    /// <summary>The triangles in order around the corner; each begins at the half-edge of the same place.</summary>
    public readonly List<NavTriangle> triangles = new(6);

    /// <summary>
    /// The half edges that lead away from this vertex, in order around it. At the rim the first and the last run along it.
    /// </summary>
    public readonly List<NavHalfEdge> halfEdges = new(6);

    public Vector3 normal;

    /// <summary>The direction in which the ground falls, longer where it is steeper.</summary>
    public Vector3 downhill;

    /// <summary>The direction away from the cliffs that begin here, into the mesh. Zero elsewhere.</summary>
    public Vector3 cliffNormal;

    /// <summary>The direction away from the walls that stand here, into the mesh. Zero elsewhere.</summary>
    public Vector3 wallNormal;

    /// <summary>Whether the vertex lies at the rim of the mesh.</summary>
    public bool isBorder;

    /// <summary>How much of the rim around the vertex is cliff: 0, 0.5 or 1.</summary>
    public float cliffShare;

    /// <summary>Length of the way along edges to the nearest cliff.</summary>
    public float cliffDistance = float.MaxValue;

    /// <summary>Length of the way along edges to the nearest wall.</summary>
    public float wallDistance = float.MaxValue;

    public float WallShare => isBorder ? 1 - cliffShare : 0;

    public float BorderDistance => Math.Min(cliffDistance, wallDistance);

    /// <summary>The direction away from the rim, into the mesh.</summary>
    public Vector3 BorderNormal => cliffNormal + wallNormal;

    public NavigationMesh? Mesh => triangles.Count > 0 ? triangles[0].mesh : null;

    public Vector2 Position2D => position.ToGround2D();

    /// <summary>The vertex's share of the triangles around it.</summary>
    public float Area
    {
        get
        {
            var sum = 0f;
            foreach (var triangle in triangles) sum += triangle.Area;
            return sum / 3;
        }
    }

    public NavPos AsNavPos => new(this);

    public bool IsNeighbour(NavVertex other) => EdgeTo(other) is not null;

    public NavEdge? EdgeTo(NavVertex other)
    {
        foreach (var halfEdge in halfEdges)
            if (halfEdge.Destination == other) return halfEdge.edge;
        return null;
    }

    public bool HasTriangleOf(NavPos place) => place.triangle is { } triangle && triangles.Contains(triangle);

    /// <summary>A place beside the corner.</summary>
    /// <param name="turn">How far around the corner, 0 to 1.</param>
    /// <param name="reach">0 at the corner, 1 half-way across the triangles.</param>
    public NavPos PointAround(float turn, float reach)
    {
        reach = Math.Clamp(reach, 0, 1);
        if (turn <= 0) return Along(halfEdges[0], halfEdges[0].Triangle!);
        if (turn >= 1)
        {
            var last = halfEdges[isBorder ? halfEdges.Count - 1 : 0];
            return Along(last, last.OppositeTriangle!);
        }

        // From the middle of each edge to the centre of the next triangle and on to the middle of the next edge
        var at = turn * triangles.Count;
        var k = (int)at;
        var across = at - k;
        var beside = halfEdges[across > 0.5f ? (k + 1) % halfEdges.Count : k];
        var towards = Maths.Lerp((position + beside.Destination.position) / 2, triangles[k].centre, 1 - Math.Abs(2 * across - 1));
        return new(triangles[k], Maths.Lerp(position, towards, reach));

        NavPos Along(NavHalfEdge halfEdge, NavTriangle triangle) =>
            new(triangle, Maths.Lerp(position, halfEdge.Destination.position, reach / 2));
    }

    /// <summary>Puts the triangles and edges around the corner in order, and draws the means of them.</summary>
    /// <returns>False if the ground around it is not of one piece.</returns>
    internal bool FanSetup()
    {
        if (!SortFan()) return false;

        var count = halfEdges.Count;
        var weights = 0f;
        for (var i = 0; i < triangles.Count; i++)
        {
            NavHalfEdge from = halfEdges[i], to = halfEdges[(i + 1) % count];
            var angle = MathF.Acos(Math.Clamp(Vector3.Dot(from.Direction, to.Direction), -1, 1));
            normal += triangles[i].Normal * angle;
            from.weight += angle;
            to.weight += angle;
        }
        normal = normal.Normalised();

        if (isBorder)
        {
            // Edges of the rim have a triangle on one side only.
            halfEdges[0].weight *= 2;
            halfEdges[^1].weight *= 2;
        }
        foreach (var halfEdge in halfEdges)
        {
            weights += halfEdge.weight;
            downhill -= halfEdge.Direction * halfEdge.Direction.Y / count;
        }
        foreach (var halfEdge in halfEdges) halfEdge.weight /= weights;
        return true;
    }

    bool SortFan()
    {
        var next = Math.Max(0, halfEdges.FindIndex(static h => h.isForward && h.edge.isBorder));
        for (var i = 0; i < triangles.Count; i++)
        {
            if (next < 0 || halfEdges[next].Triangle is not { } triangle) return false;
            (halfEdges[i], halfEdges[next]) = (halfEdges[next], halfEdges[i]);
            var place = triangles.IndexOf(triangle, i);
            if (place < 0) return false;
            (triangles[i], triangles[place]) = (triangles[place], triangles[i]);
            next = i + 1;
            while (next < halfEdges.Count && halfEdges[next].OppositeTriangle != triangle) next++;
            if (next == halfEdges.Count) next = -1;
        }
        return halfEdges.Count > 0 && halfEdges.Count == triangles.Count + (isBorder ? 1 : 0);
    }

    internal void Clear()
    {
        triangles.Clear();
        halfEdges.Clear();
    }
}
