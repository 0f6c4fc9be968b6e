using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Chapter;

namespace Tests.Charts;

public sealed class CampaignLoopsTests : WorldTest
{
    /// <summary>The loops of a map, by the places of its levels. The ways of a level stand in clockwise order.</summary>
    List<int[]> Loops((float x, float y)[] places, params int[][] ways)
    {
        var campaign = new Campaign
        {
            rect = new(0, 0, 10, 10),
            levels = [.. places.Select((place, i) => new LevelNode
            {
                levelState = { index = i, posX = place.x, posY = place.y, connections = [.. ways[i]] },
            })],
        };
        var loops = new CampaignLoops();
        scene.Add(new SceneObject("Map") { campaign, loops });
        for (var steps = loops.OnCampaignGeneration(campaign); steps.MoveNext();) { }
        return loops.loops.ConvertAll(static loop => loop.Select(static level => level.index).ToArray());
    }

    [Fact]
    public void A_triangle_has_two_sides()
    {
        var loops = Loops([(0, 0), (0, 4), (4, 0)], [1, 2], [2, 0], [0, 1]);
        Assert.Equal([3, 3], loops.Select(static loop => loop.Length));
        Assert.Equal(0, loops[0][0]);
    }

    [Fact]
    public void A_square_is_cut_on_its_inner_side_only()
    {
        var loops = Loops([(0, 0), (0, 4), (4, 4), (4, 0)], [1, 3], [2, 0], [3, 1], [0, 2]);
        Assert.Equal([4, 3, 3], loops.Select(static loop => loop.Length));
        Assert.Equal(0, loops[0][0]);
        Assert.Equal(2, loops[1].Intersect(loops[2]).Count());
    }

    [Fact]
    public void Ways_that_lead_nowhere_are_reported()
    {
        Assert.Empty(Loops([(0, 0), (4, 0), (4, 4)], [1], [2], [1]));
        Assert.NotEmpty(complaints);
    }
}
