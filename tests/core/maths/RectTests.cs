using Varnhold.Skerrywar;

namespace Tests.Core;

public sealed class RectTests
{
    [Fact]
    public void Negative_sizes_share_what_the_others_leave()
    {
        var area = new Rect(10, 5, 100, 30);
        Assert.Equal([new(10, 5, 20, 30), new(30, 5, 20, 30), new(50, 5, 60, 30)], area.SplitIntoColumns([20, -1, -3]));
        Assert.Equal([new(10, 5, 100, 10), new(10, 15, 100, 10), new(10, 25, 100, 10)], area.SplitIntoRows([-1, -1, 10]));
        Assert.Equal([10, 35, 60, 85], area.SplitIntoColumns(4).Select(r => r.X));
        Assert.Equal([new(10, 5, 0, 30)], area.SplitIntoColumns([0]));
        Assert.Empty(area.SplitIntoRows(0));
    }
}
