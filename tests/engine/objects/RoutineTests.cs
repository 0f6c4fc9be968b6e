namespace Tests.Engine.Objects;

public sealed class RoutineTests : WorldTest
{
    sealed class Worker : Component
    {
        public void Work() => worked++;
        public int worked;
    }

    readonly Worker worker = new();
    readonly List<string> log = [];

    public RoutineTests() => scene.Add(new SceneObject("worker") { worker });

    [Fact]
    public void The_first_step_runs_at_the_start_and_then_one_a_frame()
    {
        var routine = worker.StartRoutine(Steps());
        Assert.Equal(["0"], log);
        Frames();
        Assert.Equal(["0", "1"], log);
        Frames(2);
        Assert.True(routine.Done);
        Assert.Equal(["0", "1", "2", "end"], log);

        IEnumerator<int> Steps()
        {
            try
            {
                for (var i = 0; i < 3; i++)
                {
                    log.Add(i.ToString());
                    yield return 42;   // any value is as good as none
                }
            }
            finally { log.Add("end"); }
        }
    }

    [Fact]
    public void Waits_are_for_game_time_real_time_other_routines_and_the_end_of_the_frame()
    {
        Time.Scale = 0.5f;
        worker.StartRoutine(After("game", Wait.Seconds(0.1f)));
        worker.StartRoutine(After("real", Wait.RealSeconds(0.1f)));
        var inner = worker.StartRoutine(After("inner", Wait.RealSeconds(0.05f)));
        worker.StartRoutine(After("outer", inner));
        worker.StartRoutine(After("nested", After("deep", Wait.RealSeconds(0.03f))));
        worker.StartRoutine(After("drawn", Wait.EndOfFrame));
        for (var i = 0; i < 25; i++)
        {
            var before = log.Count;
            Frames(1, 0.01);
            for (var n = before; n < log.Count; n++) log[n] += Time.Frame;
        }
        Assert.Equal(["drawn1", "deep3", "nested3", "inner5", "outer5", "real10", "game20"], log);

        IEnumerator After(string name, object wait)
        {
            yield return wait;
            log.Add(name);
        }
    }

    [Fact]
    public void A_routine_that_switches_off_or_destroys_its_own_object_ends_after_that_step()
    {
        foreach (var end in new Action[] { () => worker.Object.Active = false, () => worker.Object.Destroy() })
        {
            worker.Object.Active = true;
            log.Clear();
            var routine = worker.StartRoutine(Outer(end));
            Frames(3);
            Assert.True(routine.Done);
            Assert.Equal(["off", "inner disposed", "outer disposed"], log);
        }

        IEnumerator Outer(Action end)
        {
            try { yield return Inner(end); }
            finally { log.Add("outer disposed"); }
        }

        IEnumerator Inner(Action end)
        {
            try
            {
                yield return null;
                end();
                log.Add("off");
                yield return null;
                log.Add("too far");
            }
            finally { log.Add("inner disposed"); }
        }
    }

    [Fact]
    public void Switching_the_component_off_ends_nothing_but_its_object_does_unless_told_otherwise()
    {
        var steps = 0;
        var normal = worker.StartRoutine(Forever());
        var tough = worker.StartRoutine(Forever(), whileOff: true);
        worker.Enabled = false;
        Frames();
        Assert.Equal(4, steps);
        worker.Object.Active = false;
        Assert.True(normal.Done);
        Frames();
        Assert.Equal(5, steps);
        Assert.Throws<InvalidOperationException>(() => worker.StartRoutine(Forever()));
        worker.Object.Destroy();
        Assert.True(tough.Done);

        IEnumerator<int> Forever()
        {
            while (true)
            {
                steps++;
                yield return 0;
            }
        }
    }

    [Fact]
    public void A_failing_routine_is_logged_and_ends_alone()
    {
        var good = worker.StartRoutine(Forever());
        worker.StartRoutine(Bad());
        Frames(2);
        Assert.Contains("worker (Worker)", Assert.Single(TakeExceptions()));
        Assert.False(good.Done);

        static IEnumerator<int> Forever() { while (true) yield return 0; }

        static IEnumerator<int> Bad()
        {
            yield return 0;
            throw new InvalidOperationException("torn");
        }
    }

    [Fact]
    public void One_that_fails_while_it_ends_itself_is_let_go_with_all_its_steps()
    {
        worker.StartRoutine(Outer());
        Assert.Single(TakeExceptions());
        Assert.Equal(["let go"], log);

        IEnumerator Outer()
        {
            try { yield return Inner(); }
            finally { log.Add("let go"); }
        }

        IEnumerator Inner()
        {
            worker.StopRoutines();
            worker.Object.Active = false;
            if (log.Count == 0) throw new InvalidOperationException("torn");
            yield return null;
        }
    }

    [Fact]
    public void Calls_come_once_or_again_and_again_and_asking_anew_moves_them()
    {
        worker.CallAfter(worker.Work, 0.05f);
        Frames(4, 0.01);
        worker.CallAfter(worker.Work, 0.05f);
        Frames(4, 0.01);
        Assert.Equal(0, worker.worked);
        Assert.True(worker.IsCallPending(worker.Work));
        Frames(2, 0.01);
        Assert.Equal(1, worker.worked);
        Assert.False(worker.IsCallPending(worker.Work));

        worker.CallRepeating(worker.Work, 0, 0.02f);
        Frames(10, 0.01);
        Assert.InRange(worker.worked, 5, 7);
        worker.CancelCall(worker.Work);
        worker.CallAfter(worker.Work, 3.4028235e38f);
        var sofar = worker.worked;
        Frames(10, 1);
        Assert.Equal(sofar, worker.worked);
    }

    [Fact]
    public void Calls_are_dropped_when_the_component_stops_but_a_stopped_one_may_ask_for_new_ones()
    {
        worker.CallAfter(worker.Work, 0.01f);
        worker.Enabled = false;
        Frames(5);
        Assert.Equal(0, worker.worked);
        worker.CallAfter(worker.Work, 0.01f);
        Frames(5);
        Assert.Equal(1, worker.worked);
        worker.CallAfter(worker.Work, 0.01f);
        worker.Object.Active = false;
        Frames(5);
        Assert.Equal(1, worker.worked);
    }
}
