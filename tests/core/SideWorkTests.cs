using Varnhold.Skerrywar;

namespace Tests.Core;

public sealed class SideWorkTests : WorldTest
{
    sealed class Work(Action run) : SideWork
    {
        protected override void Run() => run();
    }

    [Fact]
    public void Every_pass_is_done_once_and_never_two_at_a_time()
    {
        int passes = 0, inside = 0, together = 0;
        var work = new Work(() =>
        {
            if (Interlocked.Increment(ref inside) > 1) together++;
            Thread.SpinWait(passes % 50 * 20);
            passes++;
            Interlocked.Decrement(ref inside);
        });
        Assert.True(work.Finish());
        for (var i = 1; i <= 5000; i++)
        {
            work.Begin();
            Thread.SpinWait(i % 70 * 20);
            Assert.True(work.Finish());
            Assert.Equal((i, 0, 0), (passes, inside, together));
        }
    }

    [Fact]
    public void Who_has_no_time_need_not_wait()
    {
        using ManualResetEventSlim begun = new(), mayEnd = new();
        var work = new Work(() =>
        {
            begun.Set();
            mayEnd.Wait();
        });
        work.Begin();
        begun.Wait();
        Assert.False(work.Finish(milliseconds: 2));
        mayEnd.Set();
        Assert.True(work.Finish());
    }

    [Fact]
    public void What_fails_each_time_says_so_once()
    {
        var fails = true;
        var work = new Work(() => { if (fails) throw new InvalidOperationException("broken"); });
        for (var i = 0; i < 3; i++)
        {
            work.Begin();
            Assert.True(work.Finish() && work.hasFailed);
        }
        Assert.Single(TakeExceptions());
        fails = false;
        work.Begin();
        Assert.True(work.Finish() && !work.hasFailed);
    }
}
