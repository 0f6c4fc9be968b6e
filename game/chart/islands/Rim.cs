namespace Varnhold.Skerrywar.UI;

/// <summary>Edges of the land as a quick hand draws them: in soft bends, with the land on the left.</summary>
static class Rim
{
    /// <param name="place">Seen from above.</param>
    /// <param name="beyond">How many storeys the ground beyond the edge has.</param>
    public readonly record struct Point(Vector2 place, int beyond);

    /// <summary>A border between two corners of the grid: a point beside its beginning, and the way that it goes.</summary>
    readonly record struct Edge(int x, int z, int wayX, int wayZ)
    {
        public Vector2 way => new(wayX, wayZ);

        public bool TurnsInto(Edge next) => wayX != next.wayX || wayZ != next.wayZ;

        public Edge Next(Dictionary<Edge, int> edges)
        {
            var straight = this with { x = x + wayX, z = z + wayZ };
            // Where two pieces of land touch at a corner only, a turn to the left stays with the same one.
            var left = straight with { wayX = -wayZ, wayZ = wayX };
            return edges.ContainsKey(left) ? left : edges.ContainsKey(straight) ? straight : straight with { wayX = wayZ, wayZ = -wayX };
        }
    }

    /// <summary>How far from a corner its bend begins, and the length of a straight piece.</summary>
    const float bend = 0.42f, piece = 0.14f;

    const int piecesPerBend = 6;

    /// <summary>Goes round all land of at least so many storeys. Round a hollow the way is clockwise, else the other way.</summary>
    public static IEnumerable<Point[]> Around(IslandPlan plan, int storeys)
    {
        var edges = EdgesAround(plan, storeys);
        while (edges.Count > 0)
        {
            var loop = new List<Edge> { edges.Keys.First() };
            while (loop[^1].Next(edges) is var next && next != loop[0]) loop.Add(next);
            yield return [.. Soften(plan, loop, edges)];
            foreach (var edge in loop) edges.Remove(edge);
        }
    }

    /// <summary>The short straight lines that a way round is made of.</summary>
    public static IEnumerable<(Point start, Point end)> Pieces(Point[] loop) => loop.Zip(loop.Skip(1).Append(loop[0]));

    /// <summary>The edges, with the storeys of the ground beyond them.</summary>
    static Dictionary<Edge, int> EdgesAround(IslandPlan plan, int storeys)
    {
        var edges = new Dictionary<Edge, int>();
        for (var x = 0; x < plan.corners.x; x++)
            for (var z = 0; z < plan.corners.z; z++)
            {
                if (plan.StoreysAt(x, z) < storeys) continue;
                Add(new(x, z, 1, 0), plan.StoreysAt(x, z - 1));
                Add(new(x + 1, z, 0, 1), plan.StoreysAt(x + 1, z));
                Add(new(x + 1, z + 1, -1, 0), plan.StoreysAt(x, z + 1));
                Add(new(x, z + 1, 0, -1), plan.StoreysAt(x - 1, z));
            }
        return edges;

        void Add(Edge edge, int beyond)
        {
            if (beyond < storeys) edges[edge] = beyond;
        }
    }

    static IEnumerable<Point> Soften(IslandPlan plan, List<Edge> loop, Dictionary<Edge, int> beyond)
    {
        for (var i = 0; i < loop.Count; i++)
        {
            var (before, edge, next) = (loop[(i + loop.Count - 1) % loop.Count], loop[i], loop[(i + 1) % loop.Count]);
            var from = plan.PlaceOf(edge.x - 0.5f, edge.z - 0.5f);
            float start = before.TurnsInto(edge) ? bend : 0, end = edge.TurnsInto(next) ? 1 - bend : 1;
            var pieces = (int)MathF.Ceiling((end - start) / piece);
            for (var j = 0; j < pieces; j++)
                yield return new(Stray(from + edge.way * float.Lerp(start, end, j / (float)pieces)), beyond[edge]);
            if (!edge.TurnsInto(next)) continue;

            var corner = from + edge.way;
            for (var j = 0; j < piecesPerBend; j++)
            {
                var t = j / (float)piecesPerBend;
                Vector2 towards = corner - edge.way * (bend * (1 - t)), past = corner + next.way * (bend * t);
                yield return new(Stray(Maths.Lerp(towards, past, t)), beyond[t < 0.5f ? edge : next]);
            }
        }
    }

    /// <summary>No hand draws along a ruler. Edges above each other stray alike.</summary>
    static Vector2 Stray(Vector2 place)
    {
        const float wave = 0.8f, most = 0.3f;
        return place + new Vector2(Noise.At(place.X * wave + 0.3f, place.Y * wave) - 0.5f,
            Noise.At(place.Y * wave + 9.6f, place.X * wave + 4) - 0.5f) * most;
    }
}
