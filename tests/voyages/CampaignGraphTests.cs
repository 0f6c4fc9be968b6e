using Varnhold.Skerrywar.Chapter;

namespace Tests.Voyages;

public sealed class CampaignGraphTests
{
    /// <summary>A graph from the places of its nodes and the ways between them.</summary>
    static CampaignGraph Graph((float x, float y)[] places, params (int, int)[] links)
    {
        var graph = new CampaignGraph();
        graph.nodes.AddRange(places.Select(static place => new GraphNode { width = 6, pos = new(place.x, place.y) }));
        graph.links.AddRange(links);
        graph.AddReverseEdges();
        return graph;
    }

    static CampaignGraph Row(int count) =>
        Graph([.. Enumerable.Range(0, count).Select(static i => ((float)i, 0f))],
            [.. Enumerable.Range(1, count - 1).Select(static i => (i - 1, i))]);

    [Fact]
    public void Ways_stand_around_their_place_from_left_to_right()
    {
        var graph = Graph([(0, 0), (0, 1), (1, 0), (-1, 0)], (0, 1), (0, 2), (0, 3));
        Assert.Equal([3, 1, 2], graph.Neighbours(graph.nodes[0]));
        Assert.Equal([0], graph.Neighbours(graph.nodes[3]));
    }

    [Fact]
    public void Only_free_places_become_levels()
    {
        var graph = Row(3);
        Assert.True(graph.Choose(1));
        Assert.False(graph.Choose(1));
        graph.nodes[2].state = NodeState.Forbidden;
        Assert.False(graph.Choose(2));
        Assert.Equal((1, 1, 1), (graph.chosenCount, graph.nodes[0].chosenNeighbours, graph.nodes[2].chosenNeighbours));
    }

    [Fact]
    public void A_dead_end_keeps_other_ways_away()
    {
        var graph = Graph([(0, 0), (1, 0), (1, 1), (2, 0)], (0, 1), (1, 2), (1, 3));
        Assert.False(graph.MakeOffshoot(1));    // nobody could get there
        graph.Choose(0);
        Assert.True(graph.MakeOffshoot(1));
        Assert.Equal([NodeState.Chosen, NodeState.Chosen, NodeState.Forbidden, NodeState.Forbidden],
            graph.nodes.Select(static n => n.state));
        Assert.Equal([NodeRole.Buffer, NodeRole.Offshoot, NodeRole.Buffer, NodeRole.Buffer], graph.nodes.Select(static n => n.role));

        var between = Row(3);
        between.Choose(0);
        between.Choose(2);
        Assert.False(between.MakeOffshoot(1));
    }

    [Fact]
    public void A_walk_counts_up_to_the_last_level_that_it_meets()
    {
        var graph = Row(5);
        graph.Choose(0);
        graph.Choose(3);
        Assert.False(graph.GrowPath(0, target: 2));    // there are enough
        Assert.False(graph.GrowPath(1, target: 9));    // no level
        Assert.True(graph.GrowPath(0, target: 9));
        Assert.Equal([2, 2, 2, 2, 1], graph.nodes.Select(static n => (int)n.state));
        Assert.Equal(4, graph.chosenCount);
    }

    [Fact]
    public void A_walk_between_levels_at_one_height_ends()
    {
        var graph = Graph([(0, 0), (0, 1)], (0, 1));
        graph.Choose(0);
        graph.Choose(1);
        graph.GrowPath(0, target: 5);
        Assert.Equal(2, graph.chosenCount);
    }

    [Fact]
    public void Places_without_a_level_go_and_the_others_keep_their_ways()
    {
        var graph = Graph([(0, 0), (1, 1), (1, 0), (2, 1), (2, 2), (2, 0)], (0, 1), (0, 2), (2, 5), (1, 5), (3, 4));
        foreach (var level in (int[])[0, 2, 5]) graph.Choose(level);
        graph.ComputeSteps();
        Assert.Equal([(0, 2), (255, 255), (1, 1), (255, 255), (255, 255), (2, 0)],
            graph.nodes.Select(static n => ((int)n.stepsFromStart, (int)n.stepsFromEnd)));
        graph.RemoveUnchosen();
        Assert.Equal([(0, 1), (1, 0), (1, 2), (2, 1)], graph.links.Order());
        Assert.Equal([new Vector2(0, 0), new(1, 0), new(2, 0)], graph.nodes.Select(static n => n.pos));
    }
}
