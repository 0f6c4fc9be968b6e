namespace Varnhold.Skerrywar;

/// <summary>A stretch of shore.</summary>
public sealed class Beach
{
    /// <summary>The vertices of the shore, in order. Each edge runs from its A to its B, with the sea on the left.</summary>
    public readonly List<NavVertex> verts = [];
    public readonly List<NavEdge> edges = [];

    readonly Village village;

    /// <summary>Finds the shore that goes on from a vertex in both directions.</summary>
    /// <param name="candidates">The vertices along all shores. Those of this one are taken out.</param>
    public Beach(NavVertex start, HashSet<NavVertex> candidates, Village village)
    {
        this.village = village;
        verts.Add(start);
        candidates.Remove(start);
        Walk(start, isForward: true, candidates);
        if (!loop) Walk(start, isForward: false, candidates);
        puddle = loop && TurnsInland();
    }

    public float length { get; private set; }

    /// <summary>Whether the shore closes on itself.</summary>
    public bool loop { get; private set; }

    /// <summary>Whether the water is a pond on the island.</summary>
    public bool puddle { get; }

    void Walk(NavVertex at, bool isForward, HashSet<NavVertex> candidates)
    {
        while (at.halfEdges.Find(h => h.isForward == isForward && h.edge.IsSubmergedCliff) is { } next)
        {
            at = next.Destination;
            if (!candidates.Remove(at))
            {
                loop = true;
                return;
            }
            verts.Insert(isForward ? verts.Count : 0, at);
            edges.Insert(isForward ? edges.Count : 0, next.edge);
            length += next.edge.length;
        }
    }

    /// <summary>Whether the shore bends inland. Around a pond it bends the other way than around an island.</summary>
    bool TurnsInland()
    {
        var turned = 0f;
        for (var i = 0; i < edges.Count; i++)
        {
            NavEdge edge = edges[i], next = edges[(i + 1) % edges.Count];
            var angle = MathF.Acos(Math.Clamp(Vector2.Dot(edge.direction2D, next.direction2D), -1, 1));
            turned += Vector3.Dot(edge.direction, next.inwardNormal) >= 0 ? angle : -angle;
        }
        return turned > 0;
    }

    /// <summary>Places for ships, at even distances.</summary>
    /// <param name="spacing">The wanted distance. It is stretched a little where the shore is no multiple of it.</param>
    public IEnumerable<LandingSpot> SampleSpots(float spacing)
    {
        if (length <= 0) yield break;
        var step = spacing + length % spacing / (length / spacing);
        var place = new NavPos(edges[0]);
        var i = 0;
        var onEdge = 0f;
        for (var way = 0f; way < length; way += step, onEdge += step)
        {
            while (onEdge > edges[i].length)
            {
                onEdge -= edges[i].length;
                if (++i == edges.Count) yield break;
                place = new(edges[i]);
            }
            place.position = PointOn(edges[i], onEdge);
            yield return new(place, way, this, village);
        }
    }

    public NavPos PositionAt(float distance)
    {
        if (distance < 0) return new(verts[0]);
        foreach (var edge in edges)
        {
            if (distance < edge.length) return new NavPos(edge) { position = PointOn(edge, distance) };
            distance -= edge.length;
        }
        return new(verts[^1]);
    }

    static Vector3 PointOn(NavEdge edge, float way) => Maths.Lerp(edge.VertexA.position, edge.VertexB.position, way / edge.length);
}
