using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Chapter;
using Varnhold.Skerrywar.Chapter.Triangulation;

namespace Tests.Charts;

/// <summary>The lines along which the raiders advance over a map.</summary>
public sealed class FrontierTests : WorldTest
{
    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(7)]
    [InlineData(8)]
    public void Lines_run_from_the_upper_edge_to_the_lower_one_and_one_after_the_other(int chapter)
    {
        var campaign = Chapters.Open(new CampaignSave(), chapter);
        scene.Add(campaign.Object);
        var (loops, mesh) = (campaign.GetBelow<CampaignLoops>()!, campaign.GetBelow<CampaignTriangles>()!);
        foreach (var part in (ICampaignGenerator[])[campaign.Get<GraphGenerator>()!, loops, mesh])
            for (var steps = part.OnCampaignGeneration(campaign); steps.MoveNext();) { }

        for (var i = 0; i < mesh.triangles.Count; i += 3)
        {
            Vector2 a = Place(i), b = Place(i + 1), c = Place(i + 2);
            Assert.True(Vector2.Cross(b - a, c - a) <= 0, $"Triangle {i / 3} is turned over");
        }

        int last = campaign.levels[^1].levelState.frontierDepth, middle = FrontierLines.HalfSampleCount;
        var lines = new FrontierLines(mesh).Trace(last);
        Assert.Equal(last + 8, lines.GetLength(0));
        for (var row = 0; row < lines.GetLength(0); row++)
        {
            Assert.True(lines[row, 0].position.Y > 100, $"Line {row} begins late");
            Assert.True(lines[row, FrontierLines.SampleCount - 1].position.Y < -100, $"Line {row} ends early");
            if (row > 0) Assert.True(lines[row, middle].position.X > lines[row - 1, middle].position.X, $"{row} lies before {row - 1}");
        }
        Assert.Empty(complaints);

        Vector2 Place(int corner) => mesh.vertices[mesh.triangles[corner]].position;
    }
}
