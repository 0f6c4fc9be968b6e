using Varnhold.Skerrywar;

namespace Tests.Visuals;

public sealed class SmoothMotionTests
{
    const float Dt = 1 / 60f;

    [Fact]
    public void Turning_round_brakes_hard_and_speeds_up_softly()
    {
        var motion = new SimpleLinearAccelerator();
        Assert.False(motion.Step(Dt, out var delta));
        Assert.Equal(0, delta);

        motion.input = -1;
        Assert.Equal(45, FramesUntil(() => motion.velocity == -540));
        motion.input = 1;
        Assert.Equal(23, FramesUntil(() => motion.velocity >= 0));
        Assert.InRange(FramesUntil(() => motion.velocity == 540), 44, 45);

        motion.input = 0;
        FramesUntil(() => motion.velocity == 0);
        Assert.False(motion.Step(Dt, out delta));

        int FramesUntil(Func<bool> reached)
        {
            var frames = 0;
            for (; !reached() && frames < 1000; frames++) motion.Step(Dt, out _);
            return frames;
        }
    }

    [Fact]
    public void An_angle_is_sought_by_the_shorter_way()
    {
        var seeker = new SimpleLinearSeeker { mode = SimpleLinearSeeker.SeekMode.angle, position = 350, target = 10 };
        Assert.True(seeker.Step(Dt));
        Assert.InRange(seeker.position, 350.01f, 355);
        for (var i = 0; i < 300 && seeker.Step(Dt); i++) Assert.InRange(seeker.speed, seeker.minSeekVelocity, seeker.maxSeekVelocity);
        Assert.InRange(Math.Abs(seeker.Difference(seeker.position, 10)), 0, 0.5f);
        Assert.Equal(0, seeker.speed);
    }

    [Fact]
    public void A_seeker_slows_down_before_it_arrives_and_leaves_the_last_gap()
    {
        var seeker = new SimpleLinearSeeker { target = 1000 };
        var fastest = 0f;
        while (seeker.position < 985)
        {
            seeker.Step(Dt);
            fastest = Math.Max(fastest, seeker.speed);
        }
        Assert.Equal(720, fastest);
        seeker.Step(Dt);
        Assert.True(seeker.speed < 720);

        seeker = new() { target = 0.4f };
        Assert.False(seeker.Step(Dt));
        Assert.Equal((0, 0), (seeker.position, seeker.target));
    }

    [Fact]
    public void A_step_the_other_way_drops_the_glide()
    {
        var seeker = new SimpleLinearSeeker { target = 100 };
        for (var i = 0; i < 5; i++) seeker.Step(Dt);
        seeker.CancelIfOpposed(1);
        Assert.Equal(100, seeker.target);
        seeker.CancelIfOpposed(-1);
        Assert.Equal(seeker.position, seeker.target);
        Assert.True(seeker.position > 0);
    }
}
