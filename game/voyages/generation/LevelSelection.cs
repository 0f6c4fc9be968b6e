namespace Varnhold.Skerrywar.Chapter;

/// <summary>
/// Chooses which places of a map become levels: ways from the start to the end, a dead end, and others beside them until there are enough.
/// All other places go, and the levels are put into the order in which they are met.
/// </summary>
sealed class LevelSelection(CampaignGraph graph, int levelCount)
{
    /// <summary>How many levels are kept back for places beside the ways.</summary>
    const int reserve = 8;

    /// <summary>After this many vain walks no way leads through the map.</summary>
    const int mostWalks = 200;

    readonly List<GraphNode> nodes = graph.nodes;

    /// <summary>Whether the map has a way from the start to the end. Without one, another map is needed.</summary>
    public bool hasRoute { get; private set; }

    public IEnumerable<object?> Run()
    {
        graph.AddReverseEdges();
        yield return null;
        var target = levelCount - reserve;
        for (var i = 0; i < mostWalks && !hasRoute; i++)
        {
            hasRoute = graph.GrowPath(0, target);
            yield return null;
        }
        if (!hasRoute) yield break;
        foreach (var from in (int[])[nodes.Count - 1, 0])
            for (var i = 0; i < nodes.Count && !graph.GrowPath(from, target); i++) yield return null;
        AddOffshoot();
        for (var i = 0; i < nodes.Count && graph.chosenCount < target - 4; i++)
        {
            graph.GrowPath(Chance.Main.Int(nodes.Count - 1), target);
            yield return null;
        }
        Fill();
        yield return null;
        graph.RemoveUnchosen();
        graph.ComputeSteps();
        var end = nodes[^1];
        graph.Arrange([.. nodes.SkipLast(1).Order(Comparer<GraphNode>.Create(GraphNode.CompareByProgress)), end]);
    }

    /// <summary>Finds a place for a dead end near the middle of the map.</summary>
    void AddOffshoot()
    {
        var middle = nodes.Count / 2;
        for (var i = 0; i < nodes.Count / 4; i++)
            if (graph.MakeOffshoot(middle + i) || graph.MakeOffshoot(middle - i)) return;
    }

    /// <summary>Adds places with several levels around them, on the side of the map that has fewer; in the end any place will do.</summary>
    void Fill()
    {
        var firstRight = nodes.FindIndex(static node => node.pos.X > 0);
        var (candidate, failures) = (Chance.Main.Int(nodes.Count), 0);
        while (graph.chosenCount < levelCount && failures < levelCount)
        {
            failures++;
            var index = graph.ChosenCentreX <= nodes[firstRight].pos.X
                ? firstRight + candidate % (nodes.Count - firstRight) : candidate % firstRight;
            var node = nodes[index];
            if (node.chosenNeighbours > 1 && (node.edgeCount < 5 || node.unchosenNeighbourCount > 0) && graph.Choose(index))
            {
                candidate += nodes.Count / 10;
                failures = 0;
            }
            candidate++;
        }
        for (var i = 0; i < nodes.Count && graph.chosenCount < levelCount; i++) graph.Choose((i + nodes.Count / 2) % nodes.Count);
    }
}
