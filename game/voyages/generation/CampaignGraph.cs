namespace Varnhold.Skerrywar.Chapter;

/// <summary>The map of a campaign that is being generated: places, and the ways between them.</summary>
public sealed class CampaignGraph
{
    /// <summary>The start comes first, the end last.</summary>
    public readonly List<GraphNode> nodes = [];

    /// <summary>Places that became no levels.</summary>
    public readonly List<GraphNode> unchosen = [];

    public readonly List<(int from, int to)> links = [];

    /// <summary>How many places were chosen to be levels.</summary>
    public int chosenCount;

    float areaX, areaSum;

    /// <summary>Where the middle of all chosen places lies between left and right.</summary>
    public float ChosenCentreX => areaSum == 0 ? 0 : areaX / areaSum;

    public void Clear()
    {
        nodes.Clear();
        unchosen.Clear();
        links.Clear();
        (chosenCount, areaX, areaSum) = (0, 0, 0);
    }

    /// <summary>The places next to one, around it from left to right.</summary>
    public IEnumerable<int> Neighbours(GraphNode node)
    {
        for (var i = node.linkStart; i < node.linkEnd; i++) yield return links[i].to;
    }

    /// <summary>Lets ways lead back, too.</summary>
    public void AddReverseEdges()
    {
        links.AddRange(links.ConvertAll(static link => (link.to, link.from)));
        RebuildAdjacency();
    }

    /// <summary>Sorts the ways, and tells each place which are its own.</summary>
    public void RebuildAdjacency()
    {
        var sorted = links.OrderBy(static link => link.from).ThenBy(Heading).ToList();
        links.Clear();
        links.AddRange(sorted);
        foreach (var node in nodes) (node.linkStart, node.linkEnd) = (0, 0);
        for (var i = 0; i < links.Count; i++)
        {
            var node = nodes[links[i].from];
            if (node.linkEnd == 0) node.linkStart = i;
            node.linkEnd = i + 1;
        }

        float Heading((int from, int to) link)
        {
            var way = nodes[link.to].pos - nodes[link.from].pos;
            return MathF.Atan2(way.X, way.Y);
        }
    }

    /// <summary>Makes a level of a place that is still free.</summary>
    public bool Choose(int index)
    {
        var node = nodes[index];
        if (node.state != NodeState.Idle) return false;
        chosenCount++;
        areaX += node.pos.X * node.area;
        areaSum += node.area;
        node.state = NodeState.Chosen;
        foreach (var next in Neighbours(node)) nodes[next].chosenNeighbours++;
        return true;
    }

    /// <summary>Makes a place a dead end, if it lies beside a single level. No other way will ever lead there.</summary>
    public bool MakeOffshoot(int index)
    {
        var node = nodes[index];
        if (node is not { state: NodeState.Idle, role: NodeRole.Normal }
            || Neighbours(node).Count(next => nodes[next].state == NodeState.Chosen) != 1) return false;
        (node.state, node.role) = (NodeState.Chosen, NodeRole.Offshoot);
        foreach (var next in Neighbours(node))
        {
            nodes[next].role = NodeRole.Buffer;
            if (nodes[next].state != NodeState.Chosen) nodes[next].state = NodeState.Forbidden;
        }
        return true;
    }

    /// <summary>Walks at random from one level towards the map's other half, and makes levels of the way to the last one met.</summary>
    /// <param name="target">How many levels there should be. The walk ends when it has found what they lack.</param>
    /// <returns>Whether the walk has met another level.</returns>
    public bool GrowPath(int start, int target)
    {
        var missing = target - chosenCount;
        if (nodes[start].state != NodeState.Chosen || missing <= 0) return false;
        var direction = nodes[start].pos.X <= 0 ? 1 : -1;
        var path = new List<int>();
        var (last, found) = (0, 0);
        for (var at = start; found < missing && path.Count < nodes.Count;)    // places at the same height could be walked for ever
        {
            var next = Step(at, direction);
            if (next < 0) break;
            if (nodes[next].state == NodeState.Chosen) last = path.Count;
            else found++;
            path.Add(next);
            at = next;
        }
        foreach (var index in path.Take(last)) Choose(index);
        return last > 0;
    }

    /// <summary>A random way that leads on in a direction; -1 if there is none.</summary>
    int Step(int at, int direction)
    {
        var node = nodes[at];
        var isForwards = Chance.Main.Float() > 0.5f;
        var (count, first) = (node.edgeCount, Chance.Main.Int(node.edgeCount));
        for (var i = 0; i < count; i++)
        {
            var next = links[node.linkStart + (first + (isForwards ? i : count - 1 - i)) % count].to;
            if (nodes[next].state != NodeState.Forbidden && (nodes[next].pos.X - node.pos.X) * direction >= 0) return next;
        }
        return -1;
    }

    /// <summary>Counts the steps to each level from the start and from the end.</summary>
    public void ComputeSteps()
    {
        var (fromStart, fromEnd) = (Distances(0, onlyLevels: true), Distances(nodes.Count - 1, onlyLevels: true));
        for (var i = 0; i < nodes.Count; i++)
            (nodes[i].stepsFromStart, nodes[i].stepsFromEnd) = ((byte)fromStart[i], (byte)fromEnd[i]);
    }

    /// <summary>The number of steps from one place to each other.</summary>
    public int[] Distances(int index, bool onlyLevels = false)
    {
        var steps = new int[nodes.Count];
        Array.Fill(steps, GraphNode.unreached);
        steps[index] = 0;
        SpreadSteps(index, steps, onlyLevels);
        return steps;
    }

    /// <summary>Lowers the numbers of all places that are nearer to this one than they say.</summary>
    public void SpreadSteps(int index, int[] steps, bool onlyLevels = false)
    {
        var queue = new Queue<int>([index]);
        while (queue.TryDequeue(out var at))
            foreach (var next in Neighbours(nodes[at]))
                if (steps[at] + 1 < steps[next] && (!onlyLevels || nodes[next].state == NodeState.Chosen))
                {
                    steps[next] = steps[at] + 1;
                    queue.Enqueue(next);
                }
    }

    public void RemoveUnchosen()
    {
        unchosen.AddRange(nodes.Where(static node => node.state != NodeState.Chosen));
        Arrange([.. nodes.Where(static node => node.state == NodeState.Chosen)]);
    }

    /// <summary>Puts the places into this order, without those that are not in it.</summary>
    public void Arrange(List<GraphNode> order)
    {
        var places = new Dictionary<GraphNode, int>();
        foreach (var node in order) places.Add(node, places.Count);
        var kept = links.Where(link => places.ContainsKey(nodes[link.from]) && places.ContainsKey(nodes[link.to]))
            .Select(link => (places[nodes[link.from]], places[nodes[link.to]])).ToList();
        links.Clear();
        links.AddRange(kept);
        nodes.Clear();
        nodes.AddRange(order);
        RebuildAdjacency();
    }
}
