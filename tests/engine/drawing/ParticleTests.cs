namespace Tests.Engine.Drawing;

public sealed class ParticleTests : WorldTest
{
    ParticleEffect Add(ParticleEffect effect, SceneObject? below = null)
    {
        var item = new SceneObject("Effect") { effect };
        if (below is null) scene.Add(item);
        else below.Add(item);
        return effect;
    }

    [Theory]
    [InlineData(60)]
    [InlineData(11)]
    public void Starts_as_many_a_second_at_any_frame_rate_and_evenly(int frameRate)
    {
        var effect = Add(new() { Rate = 40, Life = 10, Speed = 1, Shape = EmitShape.Cone(0) });
        Frames(frameRate, 1.0 / frameRate);
        Assert.InRange(effect.Particles.Length, 39, 41);
        for (var i = 1; i < effect.Particles.Length; i++)
            Assert.Equal(1f / 40, effect.Particles[i - 1].Position.Z - effect.Particles[i].Position.Z, 1e-4f);
    }

    [Fact]
    public void A_single_play_fires_its_bursts_and_ends()
    {
        var effect = Add(new()
        {
            PlaysOnWake = false, Loops = false, Rate = 0, Duration = 0.5f,
            Life = 1, Bursts = [new(0, 5), new(0.25f, 3)], MostParticles = 12,
        });
        Frames();
        Assert.False(effect.IsPlaying);
        effect.Play();
        Frames();
        Assert.Equal(5, effect.Particles.Length);
        Frames(40);
        Assert.Equal((8, false, true), (effect.Particles.Length, effect.IsEmitting, effect.IsPlaying));
        effect.Play();
        Frames();
        Assert.Equal(12, effect.Particles.Length);
        Frames(100);
        Assert.False(effect.IsPlaying);
    }

    [Fact]
    public void What_is_asked_of_an_effect_is_asked_of_those_below()
    {
        var above = Add(new() { Rate = 60, Life = 0.5f });
        var below = Add(new() { Rate = 60, Life = 0.5f }, above.Object);
        Frames(10);
        above.Stop();
        var left = below.Particles.Length;
        Assert.Equal((false, true), (below.IsEmitting, left > 5));
        Frames(10);
        Assert.Equal(left, below.Particles.Length);
        above.Clear();
        Assert.Equal((0, 0), (above.Particles.Length, below.Particles.Length));

        above.Play();
        above.Advance(0.25f);
        Assert.InRange(below.Particles.Length, 14, 16);
        above.Advance(0.25f);
        Assert.InRange(below.Particles.Length, 28, 30);
        Assert.InRange(above.Particles.Length, 28, 30);
    }

    [Fact]
    public void Leaves_the_chances_of_the_game_alone_and_repeats_itself_with_a_seed()
    {
        var before = Chance.Main.State;
        var one = Add(new() { Seed = 7, Shape = EmitShape.Ball(2), Size = (1, 2), Angle = (0, 360) });
        Frames(20);
        var other = Add(new() { Seed = 7, Shape = EmitShape.Ball(2), Size = (1, 2), Angle = (0, 360) });
        var different = Add(new() { Shape = EmitShape.Ball(2), Size = (1, 2), Angle = (0, 360) });
        one.Clear();
        one.Play();
        Frames(20);
        Assert.Equal(before, Chance.Main.State);
        Assert.True(one.Particles.Length > 2);
        Assert.Equal(one.Particles.ToArray(), other.Particles.ToArray());
        Assert.NotEqual(one.Particles.ToArray(), different.Particles.ToArray());
    }

    [Fact]
    public void Particles_stay_behind_in_the_world_or_come_along()
    {
        var behind = Add(new() { Rate = 60, Speed = 0, Life = 9 });
        var along = Add(new() { Rate = 60, Speed = 0, Life = 9, InWorld = false });
        for (var i = 1; i <= 12; i++)
        {
            behind.Transform.Position = along.Transform.Position = new(i, 0, 0);
            Frames(1, 1.0 / 12);
        }
        // One every 0.2 units on a way of 12, though there were only twelve frames.
        Assert.InRange(behind.Particles.Length, 59, 61);
        for (var i = 1; i < behind.Particles.Length; i++)
            Assert.Equal(0.2f, behind.Particles[i].Position.X - behind.Particles[i - 1].Position.X, 1e-3f);
        foreach (var particle in along.Particles) Assert.Equal(Vector3.Zero, particle.Position);
        Assert.True(along.Bounds.Contains(new(12, 0, 0)));
    }

    [Fact]
    public void Goes_on_in_real_time_while_the_game_is_paused_and_can_be_blown_about()
    {
        var effect = Add(new() { InRealTime = true, Rate = 60, Life = 5, Speed = 0 });
        var halted = Add(new() { Rate = 60 });
        Time.Scale = 0;
        Frames(30);
        Assert.Equal((true, 0), (effect.Particles.Length > 25, halted.Particles.Length));
        foreach (ref var particle in effect.Particles) particle.Position += Vector3.UnitY;
        effect.Stop();
        Frames();
        foreach (var particle in effect.Particles) Assert.Equal(1, particle.Position.Y);

        halted.Advance(1);
        Assert.NotEqual(default, halted.Bounds);
        halted.Clear();
        Assert.Equal(default, halted.Bounds);
    }

    /// <summary>Otherwise it would make up for two weeks of sparks, and the game would hang.</summary>
    [Fact]
    public void Goes_on_from_where_it_was_when_the_device_has_slept()
    {
        var effect = Add(new() { InRealTime = true, Loops = false, Rate = 0, Bursts = [new(0, 1)], Life = 5 });
        Frames();
        Frames(1, 3600);
        Assert.Equal(1, effect.Particles.Length);
    }

    [Fact]
    public void Weight_and_drag_make_a_steady_fall()
    {
        var effect = Add(new() { Rate = 0, Bursts = [new(0, 1)], Speed = 0, Life = 99, Pull = new(0, -10, 0), Drag = 5 });
        Frames(120);
        Assert.Equal(-2, effect.Particles[0].Velocity.Y, 0.1f);
    }

    [Fact]
    public void A_copy_has_the_settings_and_none_of_the_particles()
    {
        var effect = Add(new() { Rate = 60, Bursts = [new(0, 3)], Shape = EmitShape.Disc(3), Life = (1, 2), Facing = Facing.Ground });
        Frames(10);
        var copy = effect.Object.Clone().Get<ParticleEffect>()!;
        Assert.Equal((60, new Burst(0, 3), EmitShape.Disc(3), new Spread(1, 2), Facing.Ground, 0),
            (copy.Rate, copy.Bursts[0], copy.Shape, copy.Life, copy.Facing, copy.Particles.Length));
    }

    [Fact]
    public void A_trail_is_as_long_as_its_life_and_ends_its_object()
    {
        var trail = new Trail { Life = 0.5f, Width = 0.2f, EndsObject = true };
        var item = scene.Add(new("Arrow") { trail });
        Frames(60);
        Assert.False(item.IsDestroyed);
        for (var i = 1; i <= 60; i++)
        {
            item.Transform.Position = new(i * 0.1f, 0, 0);
            Frames();
        }
        Assert.Equal(3, trail.Bounds.Size.X - 2 * trail.Width, 0.15f);
        Frames(29);
        Assert.False(item.IsDestroyed);
        Frames(3);
        Assert.True(item.IsDestroyed);
    }

    [Fact]
    public void A_steady_effect_allocates_nothing()
    {
        var effect = Add(new()
        {
            Rate = 200, Life = 0.5f, SizeOverLife = Curve.Flat,
            ColourOverLife = new((0, Colour.White)), Order = ParticleOrder.NearestInFront,
        });
        var trail = new Trail();
        effect.Object.Add(trail);
        Run(200);
        Assert.Equal(0, Allocations.Of(() => Run(100)));

        void Run(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                effect.Transform.Position = new(MathF.Sin(i), i % 7, 0);
                Frames();
                _ = effect.Bounds;
                _ = trail.Bounds;
            }
        }
    }
}
