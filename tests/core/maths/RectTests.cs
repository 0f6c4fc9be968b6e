/*
 * Tests how a rectangle is split into columns and rows, and how a line segment is cut to a
 * rectangle. Splitting takes fixed sizes as they are and shares the rest by weight. Cutting
 * changes its arguments in place and reports where along the segment the cuts lie, but only if
 * some part of it is inside.
 */
using Varnhold.Skerrywar;

namespace Tests.Core;

public sealed class RectTests
{
    [Fact]
    public void Negative_sizes_share_what_the_others_leave()
    {
        var area = new Rect(10, 5, 100, 30);
        float[] sizes = [20, -1, -3];
        // 20 is fixed; the remaining 80 are shared 1 to 3, giving 20 and 60. The results also
        // overwrite the array passed in, as the next line shows.
        Assert.Equal([new(10, 5, 20, 30), new(30, 5, 20, 30), new(50, 5, 60, 30)], area.SplitIntoColumns(sizes));
        Assert.Equal([20, 20, 60], sizes);
        Assert.Equal(3000, new SpriteComposing.SheetSlot(null!, area).area);
        Assert.Equal([new(10, 5, 100, 10), new(10, 15, 100, 10), new(10, 25, 100, 10)], area.SplitIntoRows([-1, -1, 10]));
        Assert.Equal([10, 35, 60, 85], area.SplitIntoColumns(4).Select(r => r.X));
        // One size of 0 still gives a rectangle, without width; a count of 0 gives none.
        Assert.Equal([new(10, 5, 0, 30)], area.SplitIntoColumns([0]));
        Assert.Empty(area.SplitIntoRows(0));
    }

    /// <summary>
    /// In the first row the line is 20 long and enters after 5 and leaves after 15, hence 0.25 and
    /// 0.75. Edges belong to the area, so touching a corner counts, with both fractions the same.
    /// </summary>
    [Theory]
    [InlineData(-5, 5, 15, 5, 0, 5, 10, 5, 0.25f, 0.75f)]
    [InlineData(5, -5, 5, 15, 5, 0, 5, 10, 0.25f, 0.75f)]
    [InlineData(0, 0, 10, 10, 0, 0, 10, 10, 0, 1)]
    [InlineData(12, 8, 8, 12, 10, 10, 10, 10, 0.5f, 0.5f)]   // touches a corner
    [InlineData(20, 0, 5, 3, 10, 2, 5, 3, 0.6667f, 1)]
    [InlineData(3, 4, 3, 4, 3, 4, 3, 4, 0, 1)]               // a point
    public void Lines_are_cut_at_the_edges(float x0, float y0, float x1, float y1,
        float cx0, float cy0, float cx1, float cy1, float from, float to)
    {
        Vector2 p0 = new(x0, y0), p1 = new(x1, y1);
        float t0 = 0, t1 = 0;
        Assert.True(SegmentClip.ClipSegment(new(0, 0, 10, 10), ref p0, ref p1, ref t0, ref t1));
        Assert.Equal((new Vector2(cx0, cy0), new Vector2(cx1, cy1)), (p0.Round(), p1.Round()));
        Assert.Equal((from, to), (t0, t1), (a, b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 1e-3f);
    }

    [Theory]
    [InlineData(-5, -5, -1, 20)]
    [InlineData(12, 9, 9, 13)]
    [InlineData(20, 5, 11, 5)]
    [InlineData(11, 11, 11, 11)]
    public void Lines_outside_stay_as_they_are(float x0, float y0, float x1, float y1)
    {
        Vector2 p0 = new(x0, y0), p1 = new(x1, y1);
        // Values that no cut could give, to show that a miss writes nothing back.
        float t0 = 7, t1 = 8;
        Assert.False(SegmentClip.ClipSegment(new(0, 0, 10, 10), ref p0, ref p1, ref t0, ref t1));
        Assert.Equal((new Vector2(x0, y0), new Vector2(x1, y1), 7, 8), (p0, p1, t0, t1));
    }
}
