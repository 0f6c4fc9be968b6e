namespace Varnhold.Skerrywar;

/// <summary>An edge as seen from one of its ends.</summary>
public sealed class NavHalfEdge
{
    public NavEdge edge;

    /// <summary>The share of the ground around the origin that lies beside this edge. The weights around a vertex add up to 1.</summary>
    public float weight;

    /// <summary>Whether the half edge runs from the edge's A to B, not back.</summary>
    public readonly bool isForward;

    internal NavHalfEdge(NavEdge edge, bool isForward)
    {
        this.edge = edge;
        this.isForward = isForward;
        Origin.halfEdges.Add(this);
    }

    public NavVertex Origin => isForward ? edge.VertexA : edge.VertexB;

    public NavVertex Destination => isForward ? edge.VertexB : edge.VertexA;

    public Vector3 Direction => isForward ? edge.direction : -edge.direction;

    /// <summary>The triangle whose corners follow each other in this direction.</summary>
    public NavTriangle? Triangle => isForward ? edge.triangles.first : edge.triangles.second;

    public NavTriangle? OppositeTriangle => isForward ? edge.triangles.second : edge.triangles.first;

    internal void Clear() => edge = null!;
}
