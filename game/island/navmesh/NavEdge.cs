namespace Varnhold.Skerrywar;

/// <summary>A side that two triangles of the walkable ground share, or the rim where it ends.</summary>
public sealed class NavEdge
{
    /// <summary>The edge's place in the mesh.</summary>
    public ushort index;

    public Pair<NavVertex> vertices;

    /// <summary>The triangles on both sides. The corners of the first one run from A to B. At the rim there is no second one.</summary>
    public Pair<NavTriangle?> triangles;

    public Pair<NavHalfEdge> halfEdges;

    public readonly Vector3 midpoint;

    /// <summary>The direction from A to B.</summary>
    public readonly Vector3 direction;

    public readonly float length;
    public readonly Vector2 direction2D;
    public readonly float length2D;

    /// <summary>Whether the ground ends here, at a wall or a cliff.</summary>
    public bool isBorder = true;

    /// <summary>Whether a soldier who goes on across this edge falls.</summary>
    public bool isCliff;

    /// <summary>At the rim only: the direction along the ground, into the mesh.</summary>
    public Vector3 inwardNormal;

    public NavEdge(NavVertex a, NavVertex b)
    {
        vertices = new() { first = a, second = b };
        midpoint = (a.position + b.position) / 2;
        var way = b.position - a.position;
        length = way.Length();
        direction = way / length;
        length2D = way.GroundLength();
        direction2D = way.ToGround2D().Normalised();
        halfEdges = new() { first = new(this, isForward: true), second = new(this, isForward: false) };
    }

    public NavVertex VertexA => vertices.first;

    public NavVertex VertexB => vertices.second;

    public bool IsWallBorder => isBorder && !isCliff;

    /// <summary>Whether this is a shore, where ships can land: the ground ends below the sea.</summary>
    public bool IsSubmergedCliff => isCliff && midpoint.Y < 0;

    public Vector3 WorldMidpoint => triangles.first!.mesh!.Transform.TransformPoint(midpoint);

    /// <summary>Finds out what ends the ground here, and tells both ends. To be called after the triangles are set up.</summary>
    internal void BorderSetup()
    {
        if (!isBorder) return;
        var triangle = triangles.first!;
        inwardNormal = Vector3.Cross(direction, -triangle.Normal);
        isCliff = triangle.mesh!.island is not null && DropsBeyond(triangle);
        for (var i = 0; i < 2; i++)
        {
            var vertex = vertices[i];
            vertex.isBorder = true;
            if (isCliff)
            {
                vertex.cliffNormal += inwardNormal / 2;
                vertex.cliffShare += 0.5f;
                vertex.cliffDistance = 0;
            }
            else
            {
                vertex.wallNormal += inwardNormal / 2;
                vertex.wallDistance = 0;
            }
        }
    }

    /// <summary>
    /// Whether the land drops beyond the rim. Looks from just above the rim to just below the ground that would go on behind it.
    /// </summary>
    bool DropsBeyond(NavTriangle triangle)
    {
        var inward = inwardNormal.Flatten().Normalised();
        // Ground that rises towards its rim ends at a wall.
        if (Vector3.Dot(inward, triangle.Normal.Flatten()) >= 0.1f) return false;
        var from = midpoint + new Vector3(0, 0.15f, 0) + inward * 0.05f;
        var to = midpoint - new Vector3(0, 0.03f, 0) - inward * 0.3f;
        return !Physics.Raycast(from, to - from, out _, Vector3.Distance(from, to), GameLayers.modules.mask);
    }

    internal void Clear()
    {
        vertices.Clear();
        triangles.Clear();
        halfEdges.Clear();
    }
}
