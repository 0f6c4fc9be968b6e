/*
 * Runs a TimeManager in a test scene frame by frame and checks which timers come, in what order
 * and with how much elapsed time. Timers made through Add write their name and the elapsed
 * milliseconds to one shared log; Taken reads that log and empties it, so an assertion sees only
 * what came since the last read. The last two tests turn to the static time scale, on which
 * several owners can have a wish at once. Static wishes outlast a test's own manager, so the tests
 * clear them or destroy their owner.
 */
using Varnhold.Skerrywar;

namespace Tests.Core;

public sealed class TimeManagerTests : WorldTest
{
    readonly TimeManager time = new();
    readonly List<string> log = [];

    public TimeManagerTests() => scene.Add(new SceneObject("Time") { time });

    string Taken()
    {
        var text = string.Join(" ", log);
        log.Clear();
        return text;
    }

    /// <summary>
    /// The entry is written before the extra action runs, so even a callback that throws leaves its
    /// trace in the log.
    /// </summary>
    int Add(string name, int interval, Action? also = null) => time.AddTimer((elapsed, _) =>
    {
        log.Add(name + elapsed);
        also?.Invoke();
    }, interval);

    [Fact]
    public void Timers_come_when_their_time_is_up_and_never_twice_a_frame()
    {
        Add("a", 0);
        var b = Add("b", 30);
        Frames(1, 0.020);
        Assert.Equal("a20", Taken());
        Frames(1, 0.020);
        Assert.Equal("a20 b40", Taken());
        // Half a second holds b's 30 ms many times over, yet b comes once with the whole span. It
        // gets 500 and not 510: the 10 ms beyond its last interval are not carried over.
        Frames(1, 0.500);
        Assert.Equal("a500 b500", Taken());
        time.RemoveTimer(b);
        time.RemoveTimer(77);
        Frames(1, 0.500);
        Assert.Equal("a500", Taken());
    }

    [Fact]
    public void A_game_that_stands_still_holds_back_all_timers_but_those_of_every_frame()
    {
        TimeManager.SetTimeScale(this, 0);
        Add("each", 0);
        Add("slow", 30);
        Frames(1, 1);
        Assert.Equal("each0", Taken());
        Frames(9, 1);
        TimeManager.ClearTimeScale(this);
        Taken();
        // Timers with an interval gather real time while the game stands still: ten frames of 1000
        // ms and this one of 16 make 10016.
        Frames(1, 0.016);
        Assert.Equal("each16 slow10016", Taken());
    }

    [Fact]
    public void A_pause_of_the_timers_leaves_out_what_comes_due()
    {
        Add("rests", 30);
        time.AddTimer((elapsed, _) => log.Add("goes" + elapsed), 30, noPause: true);
        time.paused = true;
        Frames(2, 0.040);
        Assert.Equal("goes40 goes40", Taken());
        time.paused = false;
        // Paused time is dropped, or this would read rests120.
        Frames(1, 0.040);
        Assert.Equal("rests40 goes40", Taken());
    }

    [Fact]
    public void One_timer_can_rest_alone_and_all_can_be_held_up()
    {
        var a = Add("a", 30);
        Add("b", 30);
        time.Suspend(a, true);
        time.Suspend(77, true);
        Frames(2, 0.040);
        Assert.Equal("b40 b40", Taken());
        time.Suspend(a, false);
        time.halted = true;
        Frames(3, 0.040);
        Assert.Equal("", Taken());
        time.halted = false;
        // Of six frames, a and b each count four. Those in which a was suspended are lost to it,
        // as b's were used up by its calls, but the three halted ones are kept: 3 * 40 + 40 = 160.
        Frames(1, 0.040);
        Assert.Equal("a160 b160", Taken());
    }

    [Fact]
    public void What_callbacks_add_and_remove_counts_after_the_pass()
    {
        int a = 0, late = 0;
        a = Add("a", 0, () =>
        {
            time.RemoveTimer(a);
            time.RemoveTimer(late);
            time.RemoveTimer(Add("never", 0));
            Add("new", 0);
        });
        late = Add("late", 0);
        Frames(1, 0.01);
        // The list of a pass is fixed when it begins: late still comes though it was just removed,
        // and new waits a frame.
        Assert.Equal("a10 late10", Taken());
        Frames(1, 0.01);
        Assert.Equal("new10", Taken());
    }

    [Fact]
    public void A_failing_timer_goes_on_and_holds_up_nobody()
    {
        Add("bad", 20, () => throw new InvalidOperationException());
        Add("good", 0);
        Frames(3, 0.010);
        // The count starts again even after the exception, else the third frame would bring bad30.
        Assert.Equal("good10 bad20 good10 good10", Taken());
    }

    [Fact]
    public void Numbers_start_again_after_a_million_and_pass_over_those_in_use()
    {
        Assert.Equal((1, 2), (Add("a", 0), Add("b", 0)));
        time.RemoveTimer(2);
        for (var id = 3; id <= 1_000_000; id++) time.RemoveTimer(Add("", 0));
        // After the wrap, 1 still belongs to a, so the search goes on to 2, which was given back.
        Assert.Equal(2, Add("c", 0));
        Frames(1, 0.01);
        Assert.Equal("a10 c10", Taken());
    }

    [Fact]
    public void The_slowest_wish_decides_how_fast_the_game_runs()
    {
        void Listen(float scale) => log.Add(scale.ToString());
        object a = new(), b = new();
        TimeManager.TimeScaleChanged += Listen;
        TimeManager.SetTimeScale(a, 2);
        // A wish above 1 does not speed the game up, so nothing is announced.
        Assert.Equal("", Taken());
        TimeManager.SetTimeScale(a, 0.1f);
        TimeManager.SetTimeScale(b, 0);
        TimeManager.SetTimeScale(b, 0);
        Assert.Equal("0.1 0", Taken());
        // Listeners hear of a change at once, but Time.Scale follows with the next frame.
        Assert.Equal(1, Time.Scale);
        Frames();
        Assert.Equal(0, Time.Scale);
        TimeManager.ClearTimeScale(b);
        Assert.Equal((true, false), (TimeManager.HasTimeScale(a), TimeManager.HasTimeScale(b)));
        TimeManager.ClearTimeScale(a);
        TimeManager.ClearTimeScale(a);
        Assert.Equal("0.1 1", Taken());
        TimeManager.TimeScaleChanged -= Listen;
    }

    /// <summary>Else a menu that goes together with its battle could let the next one stand still for ever.</summary>
    [Fact]
    public void Who_is_gone_no_longer_slows_the_game_down()
    {
        var owner = new RectTransform();
        scene.Add(new SceneObject("Owner", owner));
        TimeManager.SetTimeScale(owner, 0);
        Frames();
        Assert.Equal(0, Time.Scale);
        owner.Object.Destroy();
        Frames();
        Assert.Equal((1, false), (Time.Scale, TimeManager.HasTimeScale(owner)));
    }
}
