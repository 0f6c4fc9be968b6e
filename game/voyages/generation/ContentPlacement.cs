namespace Varnhold.Skerrywar.Chapter;

/// <summary>
/// Decides which levels are worth a visit: where checkpoints are, many coins, heroes and things to find. Those with the same lie far apart.
/// </summary>
/// <param name="itemCount">How many different things there are to find.</param>
sealed class ContentPlacement(CampaignGraph graph, CampaignDifficultySettings settings, int eldoradoCount, int itemCount)
{
    /// <summary>How many levels of a kind are still to be found a place for, and which ones come into question.</summary>
    /// <param name="first">The first level that may be one, and how many levels at the end may not.</param>
    /// <param name="distances">Steps from each level to the nearest one of the kind.</param>
    sealed class ContentQuota(LevelContent kind, int remaining, int first, int endMargin, int[] distances)
    {
        public readonly LevelContent kind = kind;
        public int remaining = remaining;
        public readonly int first = first, endMargin = endMargin;
        public readonly int[] distances = distances;
    }

    /// <summary>Heroes who can be won.</summary>
    const int heroCount = 8;

    /// <summary>Levels between two pairs of a hero and a thing.</summary>
    const int betweenPairs = 11;

    readonly List<GraphNode> nodes = graph.nodes;
    readonly int shortest = graph.nodes[0].stepsFromEnd;

    int Detour(GraphNode node) => node.totalSteps - shortest;

    public IEnumerable<object?> Run()
    {
        for (var i = 0; i < nodes.Count; i++)
        {
            Rate(i);
            yield return null;
        }
        var (earliest, latest) = settings.checkpointRange;
        var checkpoints = New(LevelContent.Checkpoint, settings.checkpointCount,
            (int)(earliest * nodes.Count), (int)MathF.Ceiling((1 - latest) * nodes.Count));
        var items = New(LevelContent.Item, itemCount, 2, 2);
        var heroes = New(LevelContent.Hero, heroCount, 4, 6);
        var eldorado = New(LevelContent.Eldorado, eldoradoCount, shortest / 6, 3);

        if (nodes.FindIndex(static node => node.role == NodeRole.Offshoot) is >= 0 and var offshoot) AssignContent(offshoot, items);
        PlacePairs(items, heroes);
        yield return null;
        foreach (var quota in (ContentQuota[])[checkpoints, eldorado, heroes, items])
            for (var left = quota.remaining; left > 0 && BestPlace(quota) is >= 0 and var place; left--)
            {
                AssignContent(place, quota);
                yield return null;
            }
        foreach (var node in nodes.Take(nodes.Count - 3).Skip(shortest / 6))
            if (node.content == LevelContent.Eldorado) node.height = 1;

        ContentQuota New(LevelContent kind, int count, int first, int endMargin) =>
            new(kind, count, first, endMargin, [.. Enumerable.Repeat(nodes.Count, nodes.Count)]);
    }

    /// <summary>Finds out how hard it is to get past a level.</summary>
    void Rate(int index)
    {
        var node = nodes[index];
        if (node.edgeCount is 1 or >= 6) return;
        var around = graph.Neighbours(node).Select(next => nodes[next]).ToList();
        if (Detour(node) == 0 && !nodes.Exists(other => other != node && other.stepsFromStart == node.stepsFromStart))
            node.chokepointness = node.edgeCount == 2 ? 4 : 3;
        else if (!around.Exists(next => next.stepsFromStart == node.stepsFromStart || next.stepsFromEnd == node.stepsFromEnd))
            node.chokepointness = 2;
        else if (around.Where((next, i) => AreLinked(around[(i + around.Count - 1) % around.Count], next)).Count() < around.Count - 1)
            node.chokepointness = 1;
        if (node is { chokepointness: > 0, role: NodeRole.Normal }) node.role = NodeRole.Chokepoint;
    }

    bool AreLinked(GraphNode a, GraphNode b) => graph.Neighbours(a).Any(next => nodes[next] == b);

    void AssignContent(int index, ContentQuota quota)
    {
        nodes[index].content = quota.kind;
        foreach (var next in graph.Neighbours(nodes[index])) nodes[next].contentNeighbours++;
        quota.remaining--;
        quota.distances[index] = 0;
        graph.SpreadSteps(index, quota.distances);
    }

    /// <summary>Puts a hero and a thing on levels that are equally far away, so that the player has to choose.</summary>
    void PlacePairs(ContentQuota items, ContentQuota heroes)
    {
        for (var i = nodes.Count - 3; i > 3; i--)
        {
            if (nodes[i].role == NodeRole.Buffer || nodes[i].chokepointness < 2) continue;
            var partner = i - 1;
            while (partner >= 3 && !IsPartner(nodes[i], nodes[partner])) partner--;
            if (partner < 3) continue;
            AssignContent(i, items);
            AssignContent(partner, heroes);
            i -= betweenPairs;
        }
        AssignContent(3, heroes);

        bool IsPartner(GraphNode node, GraphNode other) => other.chokepointness >= 2
            && Math.Abs(other.stepsFromStart - node.stepsFromStart) <= 1 && !AreLinked(node, other);
    }

    /// <summary>The level that suits a kind best; -1 if none is left.</summary>
    int BestPlace(ContentQuota quota)
    {
        var (best, highest) = (-1, float.MinValue);
        for (var i = quota.first; i < nodes.Count - 1 - quota.endMargin; i++)
            if (nodes[i] is { content: LevelContent.None, role: not NodeRole.Buffer } && Score(i, quota) is var score && score > highest)
                (best, highest) = (i, score);
        return best;
    }

    float Score(int index, ContentQuota quota)
    {
        var node = nodes[index];
        var nearness = 2f / quota.distances[index];
        var score = -nearness + 0.1f * Detour(node) - 0.1f * node.chokepointness - node.contentNeighbours;
        return score + quota.kind switch
        {
            LevelContent.Checkpoint => 0.2f * node.chokepointness * node.chokepointness - 5 * nearness,
            LevelContent.Eldorado => 0.1f * node.width - 0.1f * node.height,
            LevelContent.Hero => 0.1f * node.height,
            _ => 0,
        };
    }
}
