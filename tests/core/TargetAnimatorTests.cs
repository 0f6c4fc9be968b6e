using Varnhold.Skerrywar;
using Varnhold.Skerrywar.ScriptAnimations;

namespace Tests.Core;

public sealed class TargetAnimatorTests : WorldTest
{
    /// <summary>Moves one unit a second, and notes what it was asked.</summary>
    sealed class Steady : ITargetAnimFuncs<float>
    {
        public readonly List<float> steps = [];
        public int activated;

        public float UpdateCurrent(float current, float target, float dt)
        {
            steps.Add(dt);
            return Maths.MoveTowards(current, target, dt);
        }

        public bool ShouldTrigger(float current, float target) => Math.Abs(current - target) < 0.055f;
        public bool IsDone(float current, float target) => Math.Abs(current - target) < 0.005f;
        public void OnActivate(float current, float target) => activated++;
    }

    readonly AgentStateRoot root = new(4);
    readonly Steady steady = new();
    readonly List<string> log = [];
    readonly List<float> heard = [];
    readonly AgentState parent;
    readonly TargetAnimator<float> animator;
    float value;

    public TargetAnimatorTests()
    {
        parent = new AgentState("Parent", root, active: true);
        animator = new("Value", () => value, v => value = v, parent, steady);
        animator.AddSetter(heard.Add);
        heard.Clear();
    }

    void Run(int frames = 1, double seconds = 1.0 / 60)
    {
        for (var i = 0; i < frames; i++)
        {
            Frames(1, seconds);
            root.UpdateStates();
        }
    }

    void Start(float target, string name = "", float delay = 0) =>
        animator.SetTarget(target, () => log.Add("near " + name),
            () => log.Add("done " + name), null, delay, () => log.Add("start " + name));

    string Taken()
    {
        var text = string.Join(", ", log);
        log.Clear();
        return text;
    }

    [Fact]
    public void A_run_starts_after_its_delay_and_arrives_exactly_in_real_time()
    {
        Time.Scale = 0;
        Start(0.3f, delay: 0.2f);
        Run(3, 0.05);
        Assert.Empty(heard);
        Assert.Equal("", Taken());

        Run(2, 0.05);
        Assert.Equal("start ", Taken());
        Assert.Equal(0.05f * heard.Count, value, 4);
        Run(3, 0.05);
        Assert.InRange(value, 0.19f, 0.24f);
        Assert.Equal("", Taken());
        Run(1, 0.05);
        Assert.Equal("near ", Taken());
        Run(2, 0.05);
        Assert.Equal("done ", Taken());
        Assert.Equal(0.3f, value);
        Assert.False(animator.State.isActive);
        Assert.Equal([0.3f, 0.3f], heard.TakeLast(2));   // once before the callback, and once for leaving the state
    }

    [Fact]
    public void Long_frames_are_cut_off_and_cut_up()
    {
        Start(1);
        Run(1, 0.1);
        Assert.Equal([0.0333f, 0.0167f], steady.steps.Select(s => MathF.Round(s, 4)));
        steady.steps.Clear();
        value = 0.97f;
        Run(1, 0);
        Assert.Empty(steady.steps);
        Assert.Equal("start , near ", Taken());
        Assert.Equal(0.97f, heard[^1]);
    }

    [Fact]
    public void A_new_target_turns_the_run_and_drops_the_old_callbacks()
    {
        Start(0.1f, "first");
        Run(4);
        Assert.Equal("start first, near first", Taken());
        Start(-0.1f, "second");
        Assert.Equal(1, steady.activated);
        Run(60);
        Assert.Equal("start second, near second, done second", Taken());
        Assert.Equal(-0.1f, value);

        animator.Target = 0;
        Assert.Equal(2, steady.activated);
        Run(60);
        Assert.Equal("", Taken());
    }

    [Fact]
    public void A_callback_may_send_the_value_on()
    {
        animator.SetTarget(0.1f, onDone: () => Start(0.2f, "back"));
        Run(6);
        Assert.Equal(0.1f, value);
        Run(2);
        Assert.InRange(value, 0.13f, 0.14f);
        Run(10);
        Assert.Equal("start back, near back, done back", Taken());
        Assert.Equal(0.2f, value);

        animator.SetTarget(0, onTrigger: () => animator.Complete(), onDone: () => log.Add("done"));
        Run(20);
        Assert.Equal("done", Taken());
        Assert.Equal(0, value);

        animator.SetTarget(1, onTrigger: () => Start(0, "away"));
        Run(150);
        Assert.Equal("start away, near away, done away", Taken());
    }

    [Fact]
    public void Below_an_inactive_state_the_target_waits_for_play()
    {
        parent.Deactivate();
        Start(0.1f);
        Run(3);
        Assert.Equal((0, 0.1f), (value, animator.Target));
        Assert.Empty(heard);
        animator.Play();
        Run(10);
        Assert.Equal(0.1f, value);
        Assert.Equal("start , near , done ", Taken());
    }

    [Fact]
    public void When_the_state_above_goes_out_the_value_is_at_its_target()
    {
        Start(1);
        Run();
        parent.Deactivate();
        Assert.Equal(1, value);
        Assert.Equal("start ", Taken());
    }

    [Fact]
    public void Completing_calls_what_is_still_due()
    {
        Start(1, "a");
        animator.Complete();
        Assert.Equal("near a, done a", Taken());
        Assert.Equal(1, value);
        Assert.False(animator.State.isActive);

        parent.Deactivate();
        Start(2, "b");
        animator.Complete();
        Assert.Equal("near b", Taken());
        Assert.Equal(2, value);
    }

    [Fact]
    public void The_ways_to_set_a_value()
    {
        value = 1;
        Assert.False(animator.SetTargetIfChanged(1));
        Assert.False(animator.State.isActive);
        animator.SetTargetOrJump(2);
        Assert.Equal((2, 2, false), (value, animator.Target, animator.State.isActive));
        Assert.True(animator.SetTargetIfChanged(3));
        animator.SetTargetOrJump(4);
        Assert.Equal((2, 4, true), (value, animator.Target, animator.State.isActive));
        animator.Jump(5);
        Assert.Equal((5, 5), (value, animator.Target));
        animator.ApplyAndPlay(4.9f);
        Run(10);
        Assert.Equal(5, value);

        heard.Clear();
        animator.AddSetter(v => heard.Add(-v));
        animator.Refresh();
        Assert.Equal([-5, 5, -5], heard);
    }

    [Fact]
    public void A_frame_of_motion_allocates_nothing()
    {
        animator.SetFuncs(new LerpTowards(0.1f, 0));
        animator.Target = 1;
        heard.Capacity = 1000;
        Run(10);
        Assert.Equal(0, Allocations.Of(() =>
        {
            for (var i = 0; i < 100; i++) root.UpdateStates();
        }));
    }

    [Fact]
    public void Each_law_moves_as_it_says()
    {
        Assert.Equal(0.65212f, new LerpTowards().UpdateCurrent(0, 1, 0.1f), 5);
        Assert.Equal(0.7f, new LerpTowards().UpdateCurrent(0.7f, 1, 0), 6);
        Assert.Equal((true, false), Near(LerpTowards.standard, 0.995f, 1));

        var spring = new SpringLerp();
        Assert.Equal(0.198f, spring.UpdateCurrent(0, 1, 1 / 30f), 3);
        Assert.Equal(10 / 3f, spring.speed, 4);
        spring.OnActivate(0, 1);
        Assert.Equal(0, spring.speed);

        var zoom = new ZoomPast();
        var x = 0f;
        foreach (var expected in new[] { 0.16667f, 0.47222f, 0.86574f })
        {
            x = zoom.UpdateCurrent(x, 1, 1 / 30f);
            Assert.Equal(expected, x, 5);
            Assert.False(zoom.IsDone(x, 1));
        }
        Assert.Equal(1, zoom.UpdateCurrent(x, 1, 1 / 30f));

        var flat = LerpTowardsVector2.standard;
        var moved = flat.UpdateCurrent(new(10, 0), Vector2.Zero, 1 / 30f);
        Assert.Equal(10 * MathF.Exp(-2 / 3f) - 0.2f / 30, moved.X, 4);
        Assert.Equal(Vector2.Zero, flat.UpdateCurrent(new(0.001f, 0.001f), Vector2.Zero, 1 / 30f));
        Assert.Equal((true, false), Near(flat, new(0.01f, 0), Vector2.Zero));
        Assert.Equal((true, true), Near(flat, new(0.001f, 0), Vector2.Zero));

        var tint = LerpTowardsColor.standard;
        Assert.Equal(0.5f, tint.UpdateCurrent(Colour.Black, Colour.White, 0.025f).G, 4);
        Assert.Equal((true, false), Near(tint, Colour.White, Colour.White.WithAlpha(0.95f)));

        static (bool, bool) Near<T>(ITargetAnimFuncs<T> law, T current, T target) =>
            (law.ShouldTrigger(current, target), law.IsDone(current, target));
    }

    [Fact]
    public void A_spring_comes_to_rest()
    {
        animator.SetTarget(1, funcs: new SpringLerp());
        var highest = 0f;
        for (var i = 0; i < 600 && animator.State.isActive; i++)
        {
            Run();
            highest = Math.Max(highest, value);
        }
        Assert.False(animator.State.isActive);
        Assert.True(highest > 1.05f);
        Assert.Equal(1, value);
    }
}
