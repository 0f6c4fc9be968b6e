namespace Tests.Engine.Animation;

public sealed class AnimatorTests : WorldTest
{
    readonly Actor actor = new();
    readonly Animator animator = new();

    public AnimatorTests() => scene.Add(new SceneObject("actor") { actor, animator, new SceneObject("Sword") });

    static Clip Rising(float to, float seconds = 1, bool loops = false) =>
        new Clip(seconds, loops).Move((Actor a) => a.lift, Curve.Linear((0, 0), (seconds, to)));

    static readonly Clip still = new(1, loops: true);

    void Use(params AnimatorState[] states)
    {
        var layer = new AnimatorLayer();
        foreach (var state in states) layer.Add(state);
        animator.Plan = new() { layer };
    }

    // Events

    [Theory]
    [InlineData(0.1)]     // several frames a round
    [InlineData(0.25)]    // on the event to a hair
    [InlineData(0.7)]     // several events a frame
    [InlineData(3)]       // several rounds a frame
    public void A_looping_clip_calls_everything_once_a_round_and_in_order_however_long_the_frames(float step)
    {
        Use(new AnimatorState("Run",
            new Clip(0.5f, loops: true).Call(0.25f, nameof(Actor.Step)).Call(0, nameof(Actor.Hit)).Call(0.5f, nameof(Actor.Done))));
        for (var time = 0f; time < 2.99f; time += step) animator.Advance(Math.Min(step, 3 - time));
        var rounds = Enumerable.Range(0, 6).SelectMany(r => new[] { $"Hit {r}", $"Step {r}.5", $"Done {r + 1}" });
        Assert.Equal(string.Join(", ", rounds.Append("Hit 6")), actor.Take());
    }

    /// <summary>Frame times that are added up rarely meet the end of a clip exactly.</summary>
    [Theory]
    [InlineData(0.999995f)]
    [InlineData(1)]
    [InlineData(1.000005f)]
    public void What_follows_a_clip_shows_at_its_end_to_a_hair(float seconds)
    {
        animator.Plan = new()
        {
            new AnimatorLayer
            {
                new AnimatorState("Fall", Rising(1)),
                new AnimatorState("Lie", Rising(5, loops: true)),
                { "Fall", "Lie", When.Ended },
            },
        };
        animator.Advance(seconds);
        Assert.True(animator.IsIn("Lie"));
        Assert.Equal(0, actor.lift, 0.001f);
    }

    [Fact]
    public void A_called_method_finds_the_object_as_the_clip_has_it_at_that_moment()
    {
        Use(new AnimatorState("Strike", Rising(10).Call(0.3f, nameof(Actor.Hit)).Call(1, nameof(Actor.Done))));
        var lifts = new List<float>();
        actor.on = _ => lifts.Add(actor.lift);
        actor.Enabled = false;    // disabled ones hear it too
        animator.Advance(5);
        Assert.Equal([3, 10], lifts);
        Assert.Equal("Hit 0.3, Done 1", actor.Take());
        animator.Advance(5);
        Assert.Equal("", actor.Take());
    }

    [Fact]
    public void Stopping_the_time_from_inside_a_clip_freezes_it_at_that_very_moment()
    {
        Use(new AnimatorState("Card",
            Rising(10).Call(0.4f, nameof(Actor.Hit)).Call(0.4f, nameof(Actor.Step)).Call(0.45f, nameof(Actor.Done))));
        actor.on = what => animator.Speed = what == "Hit" ? 0 : animator.Speed;
        Frames(20, 0.09);    // one of them holds all three moments
        Assert.Equal("Hit 0.4, Step 0.4", actor.Take());
        Assert.Equal(4, actor.lift, 0.001f);
        animator.Speed = 1;
        Frames();
        Assert.Equal("", actor.Take());
        Frames(5);
        Assert.Equal("Done 0.45", actor.Take());
    }

    [Fact]
    public void What_a_called_method_plays_or_destroys_ends_the_clip_there()
    {
        var strike = new Clip(1).Call(0.2f, nameof(Actor.Hit)).Call(0.3f, nameof(Actor.Done));
        Use(new AnimatorState("Strike", strike), new AnimatorState("Fall", Rising(1)));
        actor.on = _ => animator.Play("Fall");
        animator.Advance(0.9f);
        Assert.True(animator.IsIn("Fall"));
        Assert.Equal(("Hit 0.2", 0f), (actor.Take(), animator.NormalisedTime));

        actor.on = _ => actor.Object.Destroy();
        animator.Play("Strike");
        Frames(60);
        Assert.Equal("Hit 0.2", actor.Take());
    }

    [Fact]
    public void A_clip_may_switch_its_object_off_by_a_method_and_leaves_nothing_behind()
    {
        animator.Plan = new()
        {
            new AnimatorLayer { new AnimatorState("Vanish", Rising(10, 0.2f).Call(0.2f, nameof(Actor.Done))) },
            new AnimatorLayer { new AnimatorState("Shrink", new Clip(0.2f).Move((Actor a) => a.size, Curve.Linear((0, 5), (0.2f, 0)))) },
        };
        actor.on = _ => actor.Object.Active = false;
        Frames(10, 0.05);
        Assert.Equal(("Done 1", 0f, 5f, 0f), (actor.Take(), actor.lift, actor.size, animator.NormalisedTime));
        actor.size = 7;
        actor.Object.Active = true;
        Frames(2, 0.1);
        Assert.Equal(2.5f, actor.size, 0.001f);
        actor.Object.Active = false;
        Assert.Equal(7, actor.size);
    }

    [Fact]
    public void A_failing_method_is_logged_and_the_others_are_called()
    {
        var second = actor.Object.Add(new Actor());
        actor.on = _ => throw new InvalidOperationException("torn");
        Use(new AnimatorState("Strike", new Clip(1).Call(0.2f, nameof(Actor.Hit))));
        animator.Advance(1);
        Assert.Contains("actor (Actor): InvalidOperationException: torn", Assert.Single(TakeExceptions()));
        Assert.Equal("Hit 0.2", second.Take());
    }

    // Playing

    [Fact]
    public void Playing_a_state_again_leaves_it_alone_until_it_is_over_and_a_given_time_always_jumps()
    {
        Use(new AnimatorState("Idle", still), new AnimatorState("Blink", Rising(1, 0.2f, loops: true)),
            new AnimatorState("Strike", Rising(1)));
        animator.Play("Strike");
        Assert.Equal((true, 0f, false), (animator.IsIn("Strike"), animator.NormalisedTime, animator.IsFinished));
        animator.Advance(0.6f);
        animator.Play("Strike");
        Assert.Equal(0.6f, animator.NormalisedTime, 0.001f);
        animator.Play("Strike", 0.25f);
        Assert.Equal(0.25f, animator.NormalisedTime);
        animator.Advance(0);
        Assert.Equal(0.25f, actor.lift);
        animator.Advance(2);
        Assert.Equal((2.25f, true, 1f), (animator.NormalisedTime, animator.IsFinished, actor.lift));
        animator.Play("Strike");
        Assert.Equal(0, animator.NormalisedTime);

        animator.Play("Blink");
        animator.Advance(0.5f);
        animator.Play("Blink");
        Assert.Equal(2.5f, animator.NormalisedTime, 0.001f);
    }

    [Fact]
    public void The_end_of_a_clip_is_told_once_and_only_if_it_comes()
    {
        Use(new AnimatorState("Idle", still), new AnimatorState("Jump", Rising(2, 0.5f)));
        var ends = new List<float>();
        animator.Play("Jump", 0, () => ends.Add(actor.lift));
        animator.Advance(0.4f);
        animator.Play("Jump", 0, () => ends.Add(-actor.lift));
        animator.Advance(0.4f);
        Assert.Empty(ends);
        animator.Advance(0.2f);
        animator.Advance(3);
        Assert.Equal([-2], ends);
    }

    [Fact]
    public void A_clip_can_go_on_from_a_later_moment_without_calling_what_lies_before()
    {
        Use(new AnimatorState("Card", Rising(10, 2).Call(0.3f, nameof(Actor.Hit)).Call(0.7f, nameof(Actor.Step))));
        animator.Advance(0.1f);
        animator.JumpTo(0.6f);
        Frames(1, 0.1);
        Assert.Equal(3, actor.lift, 0.001f);
        Frames(2, 0.1);
        Assert.Equal("Step 0.35", actor.Take());
    }

    [Fact]
    public void A_state_that_is_missing_is_told_once()
    {
        var warnings = new List<string>();
        Action<LogKind, string, string> listen = (_, message, _) => warnings.Add(message);
        Log.Written += listen;
        Use(new AnimatorState("Idle", still));
        for (var i = 0; i < 3; i++) animator.Play(Animator.Id("Swim"));
        Log.Written -= listen;
        Assert.Equal("actor (Animator) has no state \"Swim\"", Assert.Single(warnings));
        Assert.True(animator.IsIn("Idle"));
    }

    [Fact]
    public void Real_time_goes_on_while_the_game_is_paused_and_speed_counts_for_both()
    {
        Use(new AnimatorState("Rise", Rising(10, 10)));
        var paused = actor.Object.Clone(null, "paused");
        scene.Add(paused);
        animator.InRealTime = true;
        animator.Speed = 2;
        Time.Scale = 0;
        Frames(11, 0.1);    // the first one shows the start
        Assert.Equal((2f, 0f), (MathF.Round(actor.lift, 3), paused.Get<Actor>()!.lift));
        Frames(1, 30);      // a frame spent loading is no reason to miss the show
        Assert.Equal(2.2f, actor.lift, 0.001f);
    }

    // On and off

    [Fact]
    public void Off_and_on_begins_anew_with_the_parameters_kept_while_disabling_only_pauses()
    {
        animator.Plan = new()
        {
            new AnimatorLayer
            {
                new AnimatorState("Afloat", still),
                new AnimatorState("Landing", Rising(8)),
                { "Afloat", "Landing", When.Triggered("Land") },
            },
            new AnimatorLayer { new AnimatorState("Dark"), new AnimatorState("Lit"), { "Dark", "Lit", When.On("Night") } },
        };
        animator.Set("Night", true);
        animator.Trigger("Land");
        Frames(6, 0.1);
        Assert.Equal(4, actor.lift, 0.01f);

        animator.Enabled = false;
        Frames(6, 0.1);
        animator.Trigger("Land");    // waits
        Assert.Equal(4, actor.lift, 0.01f);
        animator.Enabled = true;
        Frames(1, 0.1);
        Assert.Equal(4.8f, actor.lift, 0.01f);

        animator.Enabled = false;    // the object counts, whether the animator was on or not
        actor.Object.Active = false;
        Assert.Equal(0, actor.lift);
        Assert.True(animator.IsIn("Afloat") && animator.IsIn("Dark"));
        Frames();
        animator.Enabled = actor.Object.Active = true;
        Frames();
        Assert.True(animator.IsIn("Landing") && animator.IsIn("Lit"));
        animator.Advance(1);
        Assert.Equal(8, actor.lift);
    }

    [Fact]
    public void A_trigger_is_used_once_and_waits_for_a_state_that_listens()
    {
        animator.Plan = new()
        {
            new AnimatorLayer
            {
                new AnimatorState("Idle", still), new AnimatorState("Busy", new Clip(0.5f)), new AnimatorState("Gold", new Clip(0.5f)),
                { "Idle", "Gold", When.Triggered("Gold") },
                { AnimatorLayer.Any, "Idle", When.Ended },
            },
        };
        animator.Play("Busy");
        animator.Trigger("Gold");
        animator.Advance(0.4f);
        Assert.True(animator.IsIn("Busy"));
        animator.Advance(0.2f);
        animator.Advance(0);
        Assert.True(animator.IsIn("Gold"));
        animator.Advance(0.6f);
        animator.Advance(0.6f);
        Assert.True(animator.IsIn("Idle"));
    }

    // Transitions and mixing

    [Fact]
    public void Parameters_lead_from_state_to_state_and_the_end_of_a_clip_passes_on_the_time_that_is_left()
    {
        animator.Plan = new()
        {
            new AnimatorLayer
            {
                new AnimatorState("Idle", still), new AnimatorState("Walk", still), new AnimatorState("Run", still),
                new AnimatorState("Fall", new Clip(0.5f).Call(0.5f, nameof(Actor.Hit))),
                new AnimatorState("Rise", Rising(1).Call(0.1f, nameof(Actor.Step))),
                { "Idle", "Walk", When.On("Moving") },
                { "Walk", "Run", When.Above("Speed", 1.5f) },
                { "Run", "Walk", When.Below("Speed", 1) },
                { "Walk", "Idle", When.Off("Moving") },
                { "Fall", "Rise", When.Ended },
            },
        };
        foreach (var (moving, speed, state) in new[] { (false, 2f, "Idle"), (true, 2f, "Walk"),
            (true, 2f, "Run"), (true, 1.2f, "Run"), (true, 0.9f, "Walk"), (false, 0.9f, "Idle") })
        {
            animator.Set("Moving", moving);
            animator.Set("Speed", speed);
            animator.Advance(0);
            Assert.True(animator.IsIn(state), state);
        }
        animator.Play("Fall");
        animator.Advance(0.75f);
        Assert.Equal("Hit 1, Step 0.1", actor.Take());
        Assert.Equal(0.25f, actor.lift, 0.001f);
    }

    [Fact]
    public void A_number_mixes_clips_and_a_fade_starts_from_what_is_seen()
    {
        static Clip Pose(float lift) => new Clip(1, loops: true).Move((Actor a) => a.lift, Curve.Linear((0, lift)));
        animator.Plan = new()
        {
            new AnimatorLayer
            {
                new AnimatorState("Fire", "Fire", (3, Pose(20)), (0, Pose(0)), (1, Pose(10))),
                new AnimatorState("Out", Pose(-10)), new AnimatorState("Free"),
                { "Fire", "Out", When.On("Out"), 0.4f },
                { "Out", "Fire", When.Off("Out"), 0.4f },
                { "Out", "Free", When.Triggered("Free"), 1 },
            },
        };
        foreach (var (fire, lift) in new[] { (-1f, 0f), (0, 0), (0.5f, 5), (1, 10), (2, 15), (9, 20), (1, 10) })
        {
            animator.Set("Fire", fire);
            animator.Advance(0);
            Assert.Equal(lift, actor.lift, 0.001f);
        }
        animator.Set("Out", true);
        animator.Advance(0.1f);
        Assert.Equal(5, actor.lift, 0.001f);      // a quarter of the way from 10 to -10
        animator.Set("Out", false);
        animator.Advance(0);
        Assert.Equal(5, actor.lift, 0.001f);      // turned round without a jump
        animator.Advance(0.2f);
        Assert.Equal(7.5f, actor.lift, 0.001f);
        animator.Set("Out", true);
        animator.Play("Out");
        animator.Trigger("Free");
        animator.Advance(0.5f);
        Assert.Equal(-5, actor.lift, 0.001f);     // half way to where it was before any clip
        animator.Advance(0.5f);
        Assert.Equal(0, actor.lift);
    }

    [Fact]
    public void Layers_cover_each_other_by_their_weight()
    {
        var (low, high) = (new Sprite(new Texture(1, 1)), new Sprite(new Texture(1, 1)));
        animator.Plan = new()
        {
            new AnimatorLayer
            {
                new AnimatorState("Idle", new Clip(1).Move((Actor a) => a.lift, Curve.Linear((0, 10))).Show((Actor a) => a.picture, [low])),
            },
            new AnimatorLayer(weight: 0)
            {
                new AnimatorState("Shoot", new Clip(1).Move((Actor a) => a.size, Curve.Linear((0, 20)))
                    .Move((Actor a) => a.lift, Curve.Linear((0, 20))).Show((Actor a) => a.picture, [high])),
            },
        };
        foreach (var (weight, lift, size, picture) in new[] { (0f, 10f, 5f, low),
            (0.4f, 14, 11, low), (0.8f, 18, 17, high), (1, 20, 20, high), (0, 10, 5, low) })
        {
            animator.SetWeight(1, weight);
            animator.Advance(0);
            Assert.Equal((lift, size), (MathF.Round(actor.lift, 3), MathF.Round(actor.size, 3)));
            Assert.Same(picture, actor.picture);
        }
        Assert.Equal(0, animator.GetWeight(1));
    }

    // What clips move

    [Fact]
    public void Clips_move_fields_properties_and_parts_of_them_also_of_children()
    {
        var sword = actor.Object.Child("Sword")!;
        sword.Transform.LocalPosition = new(1, 2, 3);
        Sprite[] frames = [new(new Texture(1, 1)), new(new Texture(1, 1)), new(new Texture(1, 1))];
        Use(
            new AnimatorState("Strike", new Clip(0.6f)
                .Move((Transform t) => t.LocalPosition.Y, Curve.Linear((0, 5)), "Sword")
                .Move((Actor a) => a.Colour.G, Curve.Linear((0, 0.25f)))
                .Switch((Actor a) => a.shielded, [(0, false), (0.4f, true)])
                .Switch((Transform t) => t.Object.Active, [(0, true), (0.3f, false)], "Sword")
                .Move((Transform t) => t.LocalScale.X, Curve.Linear((0, 5)), "Lost")
                .Show((Actor a) => a.picture, frames)),
            new AnimatorState("Idle"));
        var seen = new List<(int, bool, bool)>();
        for (var i = 0; i < 4; i++)
        {
            seen.Add((Array.IndexOf(frames, actor.picture), actor.shielded, sword.Active));
            animator.Advance(i == 0 ? 0 : 0.2f);
        }
        Assert.Equal([(-1, false, true), (0, false, true), (1, false, true), (2, true, false)], seen);
        Assert.Equal(new Vector3(1, 5, 3), sword.Transform.LocalPosition);
        Assert.Equal(new Vector4(1, 0.25f, 1, 1), actor.Colour.Vector);

        animator.Play("Idle");      // everything goes back to where it was
        animator.Advance(0);
        Assert.Equal((new Vector3(1, 2, 3), true, false), (sword.Transform.LocalPosition, sword.Active, actor.shielded));
        Assert.Equal(Vector4.One, actor.Colour.Vector);
        Assert.Null(actor.picture);

        actor.lift = 3;             // and is free for others
        sword.Transform.LocalPosition = default;
        animator.Advance(0);
        Assert.Equal((3, Vector3.Zero), (actor.lift, sword.Transform.LocalPosition));
    }

    [Fact]
    public void A_target_that_is_destroyed_is_left_alone()
    {
        var sword = actor.Object.Child("Sword")!;
        var hand = sword.Add(new Actor());
        Use(new AnimatorState("Strike", Rising(1).Move((Actor a) => a.lift, Curve.Linear((0, 0), (1, 7)), "Sword")),
            new AnimatorState("Idle"));
        animator.Advance(0.5f);
        sword.Destroy();
        animator.Advance(0.5f);
        animator.Play("Idle");
        animator.Advance(0);
        Assert.Equal((3.5f, 0), (hand.lift, actor.lift));
    }

    [Fact]
    public void A_copy_shares_the_plan_and_begins_on_its_own()
    {
        animator.Plan = new()
        {
            new AnimatorLayer
            {
                new AnimatorState("Idle", Rising(1)), new AnimatorState("Walk", Rising(5)), { "Idle", "Walk", When.On("Moving") },
            },
        };
        animator.Speed = 0.5f;
        animator.Set("Moving", true);
        animator.Advance(1);
        actor.lift = 0;
        var copy = actor.Object.Clone();
        var twin = copy.Get<Animator>()!;
        Assert.Same(animator.Plan, twin.Plan);
        Assert.Equal(0.5f, twin.Speed);
        twin.Advance(1);            // also works on what was never active, such as a template
        Assert.True(twin.IsIn("Idle"));
        Assert.Equal((1f, 0f), (copy.Get<Actor>()!.lift, actor.lift));
    }

    [Fact]
    public void Mistakes_in_plans_and_clips_show_when_they_are_written()
    {
        var mistake = Assert.Throws<ArgumentException>(() =>
            new AnimatorLayer { new AnimatorState("Idle"), { "Idle", "Walk", When.Ended } });
        Assert.Contains("Walk", mistake.Message);
        Assert.Throws<ArgumentException>(() => new AnimatorPlan
        {
            new AnimatorLayer { new AnimatorState("Idle") }, new AnimatorLayer { new AnimatorState("Idle") },
        });
        Assert.Throws<ArgumentException>(() => new AnimatorPlan
        {
            new AnimatorLayer { new AnimatorState("Idle"), new AnimatorState("Idle") },
        });
        Assert.Throws<ArgumentException>(() => new Clip(1).Move((Actor a) => a.lift + 1, Curve.Flat));
        Assert.Throws<ArgumentException>(() => new Clip(1).Switch((Transform t) => t.Object.Active, [(0, true)]));
        Assert.Throws<ArgumentException>(() => new Clip(1).Show((Actor a) => a.picture, []));
        Assert.Throws<ArgumentOutOfRangeException>(() => new Clip(1).Call(1.1f, "Hit"));
    }
}
