namespace Varnhold.Skerrywar;

/// <summary>A piece of the walkable ground. Side k lies opposite corner k; all is in the space of the mesh.</summary>
public sealed class NavTriangle(NavigationMesh mesh)
{
    /// <summary>A straight way that crosses more triangles than this counts as blocked.</summary>
    const int MostCrossings = 100;

    /// <summary>How far a straight way is bent towards the middle of a triangle, so as not to slip through between two.</summary>
    const float Inward = 0.001f;

    public NavigationMesh? mesh = mesh;

    /// <summary>The triangle's place in the mesh.</summary>
    public ushort index;

    /// <summary>The corners, clockwise as seen from above.</summary>
    public Triple<NavVertex> vertices;

    public Triple<NavEdge> edges;

    /// <summary>The triangle beyond each side; null at the rim of the mesh.</summary>
    public Triple<NavTriangle?> neighbours;

    /// <summary>The number of the first side at the rim; −1 if there is none.</summary>
    public sbyte firstBorderEdgeSlot = -1;

    /// <summary>The middle, drawn towards the long sides.</summary>
    public Vector3 centre;

    /// <summary>The direction along each side.</summary>
    public Triple<Vector3> edgeVectors;

    /// <summary>The level direction from each side into the triangle.</summary>
    public Triple<Vector3> edgeNormals;

    /// <summary>The distance of each corner from its side, seen from above.</summary>
    public Triple<float> altitudes;

    /// <summary>How fast the weight of each corner grows from its side on.</summary>
    public Triple<Vector3> barycentricGradients;

    public Plane plane;

    /// <summary>How much the ground rises on a unit of x and of z.</summary>
    public Vector2 slope;

    /// <summary>Height of the endless plane at x = 0, z = 0.</summary>
    public float heightAtOrigin;

    public Vector3 Normal => plane.Normal;

    public float Area => altitudes.first * edges.first.length / 2;

    public NavEdge? FirstBorderEdge => firstBorderEdgeSlot < 0 ? null : edges[firstBorderEdgeSlot];

    public int BorderVertexCount =>
        (vertices.first.isBorder ? 1 : 0) + (vertices.second.isBorder ? 1 : 0) + (vertices.third.isBorder ? 1 : 0);

    public NavPos CentrePos => new(this);

    public float HeightAt(Vector2 point) => heightAtOrigin + Vector2.Dot(slope, point);

    public float HeightAt(Vector3 point) => HeightAt(point.ToGround2D());

    /// <summary>The point of the plane above or below a point of the map.</summary>
    public Vector3 ProjectOnto(Vector2 point) => new(point.X, HeightAt(point), point.Y);

    public Vector3 ProjectOnto(Vector3 point) => ProjectOnto(point.ToGround2D());

    /// <summary>How much each corner counts at a point; the sum is 1.</summary>
    public Vector3 Barycentric(Vector2 point) => new(Weight(0, point), Weight(1, point), Weight(2, point));

    float Weight(int corner, Vector2 point) =>
        Vector2.Dot(barycentricGradients[corner].ToGround2D(), point - edges[corner].midpoint.ToGround2D());

    /// <summary>
    /// Makes sure that a direction drawn from those at the corners leads on. At the end of a wall,
    /// where all ways turn back, they may cancel each other out, or lead against the wall for ever.
    /// </summary>
    /// <param name="weights">The weights of the corners at the point.</param>
    /// <param name="distances">How far each corner is from the goal.</param>
    /// <param name="pace">How long the direction should be.</param>
    public Vector3 LeadOn(Vector3 direction, Vector3 weights, Vector3 distances, float pace)
    {
        var uphill = barycentricGradients.first * distances.X
            + barycentricGradients.second * distances.Y + barycentricGradients.third * distances.Z;
        direction = AtLeastAlong(direction, -uphill.Normalised(), pace, nearness: 1);
        if (firstBorderEdgeSlot < 0) return direction;
        for (var k = 0; k < 3; k++)
        {
            // A soldier who walks against the rim moves along it, so the way along it has to lead on, too.
            if (!edges[k].isBorder || Vector3.Dot(direction, edgeNormals[k]) >= 0) continue;
            var isNextNearer = distances[(k + 1) % 3] < distances[(k + 2) % 3];
            direction = AtLeastAlong(direction, (isNextNearer ? edgeVectors[k] : -edgeVectors[k]).Normalised(),
                pace, nearness: 1 - weights[k]);
        }
        return direction;
    }

    static Vector3 AtLeastAlong(Vector3 direction, Vector3 way, float pace, float nearness)
    {
        // Half the pace is enough: the ways from corner to corner bend more softly than the shortest one.
        var missing = Math.Clamp(1 - Vector3.Dot(direction, way) / (pace / 2), 0, 1);
        return way.Near(Vector3.Zero) ? direction : Maths.Lerp(direction, way * pace, nearness * missing);
    }

    public bool ContainsPoint(Vector2 point)
    {
        for (var k = 0; k < 3; k++)
            if (Vector2.Dot(edgeNormals[k].ToGround2D(), point - edges[k].midpoint.ToGround2D()) < 0) return false;
        return true;
    }

    public bool ContainsPoint(Vector3 point) => ContainsPoint(point.ToGround2D());

    public Vector2 ClosestPoint(Vector2 point) => ClosestPoint(point, out _, out _, out _);

    /// <summary>The point itself, or the nearest one of the rim if the point lies outside.</summary>
    /// <param name="slot">The side that the point was drawn to; −1 for a point inside.</param>
    /// <param name="vertex">The end of that side, if the point was drawn to one.</param>
    public Vector2 ClosestPoint(Vector2 point, out int slot, out NavEdge? edge, out NavVertex? vertex)
    {
        slot = -1;
        edge = null;
        vertex = null;
        var closest = point;
        var nearest = float.PositiveInfinity;
        for (var k = 0; k < 3; k++)
        {
            var side = edges[k];
            var normal = edgeNormals[k].ToGround2D();
            var away = point - side.VertexA.Position2D;
            var inside = Vector2.Dot(normal, away);
            if (inside >= 0) continue;
            var along = Vector2.Dot(side.direction2D, away);
            var end = along <= 0 ? side.VertexA : along >= side.length2D ? side.VertexB : null;
            var candidate = end?.Position2D ?? point - normal * inside;
            var distance = Vector2.DistanceSquared(candidate, point);
            if (distance >= nearest) continue;
            nearest = distance;
            closest = candidate;
            (slot, edge, vertex) = (k, side, end);
        }
        return closest;
    }

    /// <summary>Whether one can walk straight from the middle of this triangle to a point of another one.</summary>
    public bool CanSee(Vector3 point, NavTriangle target) => TriCast(centre.ToGround2D(), point.ToGround2D(), target);

    public bool CanSee(NavTriangle other) => CanSee(other.centre, other);

    /// <summary>Whether one can walk straight from a point of this triangle to a point of another one.</summary>
    public bool TriCast(Vector2 from, Vector2 to, NavTriangle target)
    {
        if (this == target) return true;
        var end = Maths.Lerp(to, target.centre.ToGround2D(), Inward);
        var current = this;
        NavEdge? crossed = null;
        for (var i = 0; i < MostCrossings; i++)
        {
            var start = Maths.Lerp(from, current.centre.ToGround2D(), Inward);
            var slot = current.FirstCrossing(start, end, crossed, out from);
            if (slot < 0) return false;
            if (Vector2.DistanceSquared(from, end) < 0.001f && Math.Abs(current.HeightAt(from) - target.HeightAt(from)) < 0.1f) return true;
            crossed = current.edges[slot];
            if (current.neighbours[slot] is not { } next) return false;
            if (next == target) return true;
            current = next;
        }
        return false;
    }

    int FirstCrossing(Vector2 from, Vector2 to, NavEdge? crossed, out Vector2 crossing)
    {
        for (var k = 0; k < 3; k++)
        {
            var side = edges[k];
            if (side != crossed
                && VectorUtility.SegmentsIntersect(side.VertexA.Position2D, side.VertexB.Position2D, from, to, out crossing)) return k;
        }
        crossing = default;
        return -1;
    }

    /// <summary>Works out everything that queries need. To be called after all triangles are linked to their edges.</summary>
    internal void Setup()
    {
        Vector3 a = vertices.first.position, b = vertices.second.position, c = vertices.third.position;
        var normal = Vector3.Cross(b - a, c - a).Normalised();
        plane = new(normal, -Vector3.Dot(normal, b));
        if (normal.Y != 0)
        {
            heightAtOrigin = -plane.D / normal.Y;
            slope = new Vector2(normal.X, normal.Z) / -normal.Y;
        }

        var weighted = Vector3.Zero;
        var around = 0f;
        for (var k = 0; k < 3; k++)
        {
            var edge = edges[k];
            neighbours[k] = edge.triangles.first == this ? edge.triangles.second : edge.triangles.first;
            if (edge.isBorder && firstBorderEdgeSlot < 0) firstBorderEdgeSlot = (sbyte)k;
            weighted += edge.midpoint * edge.length;
            around += edge.length;

            edgeVectors[k] = vertices[(k + 1) % 3].position - vertices[(k + 2) % 3].position;
            edgeNormals[k] = Vector3.Cross(edgeVectors[k], Vector3.UnitY).Normalised();
            altitudes[k] = Vector3.Dot(edgeNormals[k], vertices[k].position - edge.midpoint);
            barycentricGradients[k] = edgeNormals[k] / altitudes[k];
        }
        centre = weighted / around;
    }

    internal void Clear()
    {
        mesh = null;
        vertices.Clear();
        edges.Clear();
        neighbours.Clear();
    }
}
