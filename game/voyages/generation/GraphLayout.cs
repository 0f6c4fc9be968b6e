namespace Varnhold.Skerrywar.Chapter;

/// <summary>
/// Lays out the map of a generated campaign: spreads places where islands could lie over a band of sea, and ways between those that are
/// near each other. A place to start from lies to the left of them, the last island to the right.
/// </summary>
/// <param name="levelCount">How many levels there will be. There are more places, so that chance has a choice.</param>
sealed class GraphLayout(CampaignGraph graph, IslandSizeField sizes, float mapHeight, int levelCount)
{
    const int relaxRounds = 100, springRounds = 20;

    /// <summary>The map is laid out when no place moves farther than this in a round, squared.</summary>
    const float stillness = 0.001f;

    /// <summary>Ways are only compared with places and ways that are this near in their lists, which go from left to right.</summary>
    const int window = 20;

    /// <summary>By how much the band gets shorter on each side for each unit away from its middle.</summary>
    const float slant = 0.6f;

    readonly List<GraphNode> nodes = graph.nodes;
    readonly List<(int from, int to)> links = graph.links;
    readonly float halfHeight = mapHeight / 2;
    float halfWidth;

    public IEnumerable<object?> Run()
    {
        foreach (var step in PlaceNodes()) yield return step;
        foreach (var step in Relax()) yield return step;
        for (var i = 0; i < nodes.Count; i++)
        {
            LinkNode(i);
            yield return null;
        }
        for (var round = 0; round < springRounds; round++)
        {
            PullTogether();
            yield return null;
        }
        AddEnds();
    }

    /// <summary>Fills the band in columns, by turns upwards and downwards.</summary>
    IEnumerable<object?> PlaceNodes()
    {
        var meanRadius = LevelState.OuterRadius(0) + sizes.MeanIslandWidth() * LevelState.InnerRadius(1);
        var width = meanRadius * meanRadius * 3.5f * levelCount * 1.5f / (mapHeight + 6);
        halfWidth = width / 2;
        var (direction, way) = (1, 0f);
        float filled = 0, area = 0, radii = 0;    // of the present column
        for (var left = 0f; left < width;)
        {
            var size = sizes.PickIslandSize(way);
            var node = new GraphNode { width = size.width, height = size.height };
            var radius = node.outerRadius;
            filled += radius;
            if (filled > mapHeight)
            {
                filled -= mapHeight;
                left += area / radii;
                (area, radii, way, direction) = (0, 0, left / width, -direction);
            }
            filled += radius;
            var place = new Vector2(left - halfWidth, (filled - halfHeight) * direction);
            node.pos = Clamp(place + Chance.Main.InUnitDisc() * (node.innerRadius / 2), node, halfHeight);
            area += radius * 2 * radius * 0.95f;
            radii += radius;
            nodes.Add(node);
            yield return null;
        }
        nodes[0].pos = new(-halfWidth, 0);
        nodes[^1].pos = new(halfWidth, 0);
    }

    Vector2 Clamp(Vector2 place, GraphNode node, float halfHeight)
    {
        var y = Math.Clamp(place.Y, node.innerRadius - halfHeight, halfHeight - node.innerRadius);
        var side = halfWidth - Math.Abs(y * slant);
        return new(Math.Clamp(place.X, -side, side), y);
    }

    /// <summary>Pushes places apart until their islands have room.</summary>
    IEnumerable<object?> Relax()
    {
        for (var (round, farthest) = (0, 1f); round < relaxRounds && farthest >= stillness; round++)
        {
            for (var i = 0; i < nodes.Count; i++)
                for (var j = i + 1; j < nodes.Count; j++)
                    if (Overlap(nodes[i], nodes[j]) is > 0 and var overlap) Push(nodes[i], nodes[j], overlap * 0.2f);
            farthest = 0;
            foreach (var node in nodes[1..^1])
            {
                var place = Clamp(node.pos + node.push, node, halfHeight * 0.95f);
                farthest = Math.Max(farthest, Vector2.DistanceSquared(node.pos, place));
                (node.pos, node.push) = (place, default);
            }
            (nodes[0].push, nodes[^1].push) = (default, default);
            yield return null;
        }
    }

    static float Overlap(GraphNode a, GraphNode b) => a.outerRadius + b.outerRadius - Vector2.Distance(a.pos, b.pos);

    /// <summary>Pushes two places apart, or pulls them together if the force is negative.</summary>
    static void Push(GraphNode a, GraphNode b, float force)
    {
        var way = a.pos - b.pos;
        var push = (way.Equals(default) ? Vector2.UnitX : way.Normalised()) * force;
        a.push += push;
        b.push -= push;
    }

    /// <summary>Links a place with those near it that come later in the list, unless an island or a shorter way is between.</summary>
    void LinkNode(int i)
    {
        for (var j = i + 1; j < nodes.Count; j++)
        {
            var (a, b) = (nodes[i], nodes[j]);
            var length = Vector2.Distance(a.pos, b.pos);
            if (length > 2 * (a.outerRadius + b.outerRadius) || IsBlocked(i, j, length)) continue;
            var crossing = links.FindIndex(Math.Max(0, links.Count - window), link =>
                link.from != i && link.from != j && link.to != i && link.to != j
                && VectorUtility.SegmentsIntersect(nodes[link.from].pos, nodes[link.to].pos, a.pos, b.pos));
            if (crossing >= 0)
            {
                if (length >= Vector2.Distance(nodes[links[crossing].from].pos, nodes[links[crossing].to].pos)) continue;
                links.RemoveAt(crossing);
            }
            links.Add((i, j));
        }
    }

    bool IsBlocked(int i, int j, float length)
    {
        for (var k = Math.Max(i - window, 0); k < Math.Min(i + window, nodes.Count); k++)
            if (k != i && k != j && VectorUtility.DistanceToSegment(nodes[i].pos, nodes[j].pos, nodes[k].pos)
                < Math.Max(nodes[k].outerRadius, length * 0.4f)) return true;
        return false;
    }

    /// <summary>Pulls linked islands to each other, and pushes them firmly apart where they overlap.</summary>
    void PullTogether()
    {
        foreach (var (from, to) in links)
        {
            var overlap = Overlap(nodes[from], nodes[to]);
            Push(nodes[from], nodes[to], overlap * (overlap > 0 ? 0.3f : 0.05f));
        }
        foreach (var node in nodes[1..^1])
        {
            var place = node.pos + node.push;
            node.pos = new(place.X, Math.Clamp(place.Y, node.innerRadius - halfHeight, halfHeight - node.innerRadius));
        }
        foreach (var node in nodes) node.push = default;
    }

    void AddEnds()
    {
        GraphNode start = new() { width = 6, height = 2, state = NodeState.Chosen },
            end = new() { width = 11, height = 3, state = NodeState.Chosen };
        start.pos = new(nodes[0].pos.X - start.outerRadius - 1.4f * nodes[0].outerRadius - 8, 0);
        end.pos = new(nodes[^1].pos.X + 1.4f * end.outerRadius + nodes[^1].outerRadius + 20, 0);
        nodes.Insert(0, start);
        for (var i = 0; i < links.Count; i++) links[i] = (links[i].from + 1, links[i].to + 1);
        links.Add((0, 1));
        nodes.Add(end);
        links.Add((nodes.Count - 2, nodes.Count - 1));
        graph.chosenCount += 2;
    }
}
