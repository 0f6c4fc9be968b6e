using Varnhold.Skerrywar;

namespace Tests.Core;

public sealed class FrameTimeTests : WorldTest
{
    [Fact]
    public void Stamps_tell_how_long_ago_something_was()
    {
        Assert.Equal(int.MaxValue, FrameStamp.minValue.framesSince);
        Frames(3, 0.05);
        var then = FrameStamp.now;
        Assert.True(then.isCurrentFrame);
        Assert.Equal(0, then.framesSince);
        Time.Scale = 0;
        Frames(2, 0.05);
        Assert.False(then.isCurrentFrame);
        Assert.Equal((2, 0, 0.1f), (then.framesSince, then.timeSince, MathF.Round(then.unscaledTimeSince, 4)));
        Assert.Equal(2, (FrameStamp.now - then).frame);
        Assert.Equal((int.MaxValue, float.PositiveInfinity), (FrameStamp.minValue.framesSince, FrameStamp.minValue.unscaledTimeSince));
        Assert.Equal((-int.MaxValue + 5, float.NegativeInfinity), (FrameStamp.maxValue.framesSince, FrameStamp.maxValue.timeSince));
        Assert.Equal("00042 3.50s ( 4.25s)", new FrameStamp(42, 3.5, 4.25).ToString());
    }

    [Fact]
    public void A_cached_value_is_worked_out_once_a_frame()
    {
        var calls = 0;
        var cache = new FrameCache<float>(() => ++calls);
        Assert.Equal(0, cache.value);
        Frames();
        Assert.Equal(2, cache.value + cache.value);
        Frames(3);
        Assert.Equal(2, (float)cache);
    }

    [Fact]
    public void Tickers_are_due_once_a_period_and_spread()
    {
        var tickers = Enumerable.Range(0, 50).Select(_ => new StaggeredTicker(100)).ToArray();
        var ticks = new int[tickers.Length];
        var most = 0;
        for (var frame = 0; frame < 600; frame++)
        {
            Frames(1, 1 / 60.0);
            var now = 0;
            for (var i = 0; i < tickers.Length; i++)
            {
                if (!tickers[i].Tick4()) continue;
                ticks[i]++;
                now++;
            }
            most = Math.Max(most, now);
        }
        Assert.All(ticks, t => Assert.InRange(t, 39, 41));
        Assert.InRange(most, 4, 25);

        Frames(1, 0.1);
        Assert.True(tickers[0].Tick16());
        Time.Scale = 0;
        Frames();
        Assert.DoesNotContain(tickers, t => t.Tick16());
    }
}
