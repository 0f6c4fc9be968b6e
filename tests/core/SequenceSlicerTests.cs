using Varnhold.Skerrywar;
using static Varnhold.Skerrywar.GenInfo.InterruptMode;

namespace Tests.Core;

public sealed class SequenceSlicerTests : WorldTest
{
    const float NoTime = 0, AllTime = 1e5f;

    [Theory]
    [InlineData(NoTime, 2, interruptable, nonInterupptable, broken, interruptable)]
    [InlineData(NoTime, 0, nonInterupptable, nonInterupptable, broken)]
    [InlineData(AllTime, 0, interruptable, interruptable)]
    [InlineData(AllTime, 1, interruptable, forceInterrupt, interruptable)]
    public void A_job_pauses_where_its_steps_allow_or_demand_it(float budget, int pauses, params GenInfo.InterruptMode[] steps)
    {
        var disposed = false;
        Assert.Equal(pauses, Count(SequenceSlicer.Slice(budget, Steps())));
        Assert.True(disposed);

        IEnumerator<GenInfo> Steps()
        {
            try { foreach (var mode in steps) yield return new("step", mode); }
            finally { disposed = true; }
        }
    }

    [Fact]
    public void Several_jobs_share_a_budget_and_a_failing_one_ends_quietly()
    {
        Assert.Equal(0, Count(SequenceSlicer.Slice(NoTime, [])));
        Assert.Equal(5, Count(SequenceSlicer.Slice(NoTime, [Numbers(2), Numbers(3)])));
        Assert.Equal(0, Count(SequenceSlicer.Slice(AllTime, [Numbers(2), Numbers(3)])));

        var failures = 0;
        Assert.Equal(2, Count(SequenceSlicer.Guard(Numbers(5, failAt: 2), () => failures++)));
        Assert.Equal(1, failures);
        Assert.Single(TakeExceptions());
        Assert.Equal("GenInfo -  (interruptable)", default(GenInfo).ToString());

        static IEnumerator Numbers(int count, int failAt = -1)
        {
            for (var i = 0; i < count; i++)
            {
                if (i == failAt) throw new InvalidOperationException("stuck");
                yield return i;
            }
        }
    }

    static int Count(IEnumerator steps)
    {
        var count = 0;
        while (steps.MoveNext()) count++;
        return count;
    }
}
