namespace Tests.Engine.Sound;

public sealed class PlayTests : SoundTest
{
    /// <summary>A hum that does not change, and a short and a long blow.</summary>
    const string Recipes = """
        bus Effects for Sfx/
        bus Music for Mus/
        bus Far in Music for Far/
        bus Calls in Music for Mus/Call
          hush Effects -6 1

        snapshot Calm
          Effects -20

        event Sfx/Hum
          loop 2
          fade in 0.001 out 0.1
          volume -6
          tone sine 480

        event Sfx/Knock Sfx/SecondName
          strike wood 300 ring 0.2

        event Sfx/Gong
          voices 2
          strike metal 300 ring 2

        event Sfx/Shout
          rest 1
          strike wood 300 ring 0.05

        event Far/Hum
          loop 2
          tone sine 480

        event Sfx/Fire
          loop 2
          fade in 0.001
          tone sine 480
          volume by Intensity 0:-40 1:-10

        event Mus/LowHorn
          loop 3
          room 0
          tone sine 220

        event Mus/Call
          strike wood 300 ring 0.05

        event Mus/Drum
          beat 0.5
          strike wood 300 ring 0.05

        event Mus/Waves
          loop 2
          fade in 0.001
          tone sine 480
          track
            tone sine 1200
            volume by Ashore 0:-80 1:0
        """;

    public PlayTests() => Read(Recipes);

    [Fact]
    public void A_stopped_sound_fades_without_a_click_and_ends_on_the_frame()
    {
        Assert.True(Sounds.Play("Sfx/Hum"));
        Hear(0.5);
        var steady = Level(left, 0.1, 0.4);
        Assert.InRange(steady, -27, -20);
        var largest = LargestStep(left, 4800);

        Sounds.Stop("Sfx/Hum");
        Assert.False(Sounds.IsPlaying("Sfx/Hum"));
        Hear(0.5);
        Assert.InRange(LargestStep(left), 0, largest * 1.05f);
        var end = left.FindLastIndex(v => v != 0) + 1;
        var blocks = Math.Ceiling(0.1 * SoundSample.Rate / MixBlock.Frames);
        Assert.InRange(end, blocks * MixBlock.Frames - 3, blocks * MixBlock.Frames);
    }

    [Fact]
    public void A_name_without_a_recipe_is_silence_and_one_line()
    {
        for (var i = 0; i < 3; i++)
        {
            Assert.False(Sounds.Play("Sfx/NoSuchThing"));
            Sounds.Stop("Sfx/NoSuchThing");
        }
        Assert.Equal(0, Sounds.IdOf("Sfx/NoSuchThing"));
        Assert.Single(log);
        Assert.False(Sounds.Play(""));
        Assert.Single(log);
        Assert.Equal(Sounds.IdOf("Sfx/Knock"), Sounds.IdOf("Sfx/SecondName"));
        Assert.Contains("Sfx/SecondName", Sounds.Names);
    }

    [Fact]
    public void A_loop_asked_for_twice_plays_once_for_each_object()
    {
        var (a, b) = (scene.Add(new("a")), scene.Add(new("b")));
        foreach (var thing in new[] { null, a, b, a, null }) Sounds.Play("Sfx/Hum", thing);
        Assert.Equal(3, Sounds.PlayingVoices);
        Sounds.Stop("Sfx/Hum", a);
        Assert.False(Sounds.IsPlaying("Sfx/Hum", a));
        Assert.True(Sounds.IsPlaying("Sfx/Hum", b));
        Sounds.Stop("Sfx/Hum");
        Assert.Equal(0, Sounds.PlayingVoices);
    }

    [Fact]
    public void A_shout_is_not_repeated_before_its_rest_is_over()
    {
        var begun = 0;
        for (var i = 0; i < 25; i++)
        {
            Sounds.Play("Sfx/Shout");
            Frames();
            begun += Sounds.PlayingVoices;
            Frames(5);    // the sound is over
        }
        Assert.Equal(3, begun);
    }

    [Fact]
    public void A_parameter_counts_from_the_first_moment_and_then_glides()
    {
        Sounds.Play("Sfx/Fire");
        Sounds.SetParameter("Sfx/Fire", "Intensity", 1);
        Sounds.SetParameter("Sfx/Fire", "Unheard-of", 1);
        Hear(0.2);
        var loud = Level(left, 0.02);
        Sounds.SetParameter("Sfx/Fire", "Intensity", 0.5f);
        Hear(1.5);
        Assert.InRange(Level(left, 0, 0.02), loud - 3, loud);
        Assert.Equal(loud - 15, Level(left, 1.2), 0.3f);
    }

    [Fact]
    public void A_track_comes_in_with_its_parameter()
    {
        Sounds.Play("Mus/Waves");
        Hear(0.5);
        var alone = Level(left, 0.1);
        Sounds.SetParameter("Mus/Waves", "Ashore", 1);
        Hear(3);
        Assert.Equal(alone + 3, Level(left, 2), 0.7f);   // two of about the same power
    }

    [Fact]
    public void Music_waits_for_the_beat()
    {
        for (var i = 0; i < 3; i++)
        {
            Frames(7);
            Sounds.Play("Mus/Drum");
            var start = Mixer.Seconds;
            Hear(0.7);
            var begin = start + left.FindIndex(static v => v != 0) / (double)SoundSample.Rate;
            Assert.InRange(Math.Abs(Math.IEEERemainder(begin, 0.5)), 0, 0.01);
        }
    }

    [Fact]
    public void Sounds_of_a_crowd_begin_between_frames()
    {
        var thing = scene.Add(new("thing"));
        var begins = new HashSet<int>();
        for (var i = 0; i < 30; i++)
        {
            Mixer.Reset();
            Sounds.Play("Sfx/Knock", thing);
            Hear(0.1);
            begins.Add(left.FindIndex(static v => v != 0) / MixBlock.Frames);
        }
        Assert.InRange(begins.Count, 3, 10);
        Assert.InRange(begins.Max() * MixBlock.Frames, 1, SoundSample.Rate / 20);
    }

    [Fact]
    public void A_low_tone_in_the_middle_leans_to_no_wall()
    {
        Sounds.Play("Mus/LowHorn");
        Hear(4);
        Assert.Equal(Level(left, 1), Level(right, 1), 3f);
    }

    [Fact]
    public void Buses_and_snapshots_move_the_mix_evenly_in_decibels()
    {
        Sounds.Play("Sfx/Hum");
        Hear(0.5);
        var full = Level(left, 0.2);
        Mixer.SetVolume("Effects", -6);
        Hear(0.5);
        Assert.Equal(full - 6, Level(left, 0.2), 0.1f);

        Mixer.MoveTo("Calm", 2);
        Hear(1);
        Assert.Equal(full - 6 - 9.5f, Level(left, 0.9), 0.7f);
        Hear(2);
        Assert.Equal(full - 26, Level(left, 1.5), 0.1f);
        Mixer.SetVolume("Effects", -80);
        Hear(0.5);
        Assert.Equal(0, left.Skip(9600).Max(MathF.Abs));
    }

    [Fact]
    public void A_bus_makes_room_for_a_call_and_can_be_muted_while_its_sounds_go_on()
    {
        Sounds.Play("Sfx/Hum");
        Hear(0.5);
        var full = Level(left, 0.2);
        Sounds.Play("Mus/Call");
        Hear(2);
        Assert.Equal(full - 6, Level(left, 0.5, 0.9), 0.2f);
        Assert.Equal(full, Level(left, 1.4), 0.2f);

        Mixer.SetMuted("Effects", true);
        Hear(2);
        Assert.Equal(0, left.Skip(91200).Max(MathF.Abs));
        Assert.True(Sounds.IsPlaying("Sfx/Hum"));
        Mixer.SetMuted("Effects", false);
        Hear(2);
        Assert.Equal(full, Level(left, 1.8), 0.2f);
    }

    [Fact]
    public void An_inner_bus_follows_the_outer_one()
    {
        Sounds.Play("Far/Hum");
        Hear(1);
        var full = Level(left, 0.5);
        Mixer.SetVolume("Music", -12);
        Hear(0.5);
        Assert.Equal(full - 12, Level(left, 0.2), 0.1f);
    }

    [Fact]
    public void A_paused_bus_holds_its_sounds_where_they_are()
    {
        var ended = 0;
        Sounds.Play("Sfx/Gong", ended: () => ended++);
        Hear(0.5);
        Mixer.SetPaused("Effects", true);
        Hear(0.2);
        Hear(5);
        Assert.Equal(0, left.Max(MathF.Abs));
        Assert.Equal(0, ended);
        Mixer.SetPaused("Effects", false);
        Hear(0.3);
        Assert.InRange(Level(left), -60, -20);
        Hear(3);
        Assert.Equal(1, ended);
    }

    [Fact]
    public void Place_decides_side_and_distance()
    {
        Sounds.Play("Sfx/Hum");
        Hear(0.3);
        var plain = Level(left, 0.1);
        Sounds.Stop("Sfx/Hum");
        Hear(0.3);

        scene.Add(new("ears") { new SoundListener() });
        var thing = scene.Add(new("thing"));
        Sounds.Play("Sfx/Hum", thing);
        Assert.Equal((plain, plain), HeardAt(0, 0), Close);
        Assert.Equal((plain - 12, plain - 12), HeardAt(0, 120), Close);   // four times as far as it is at its loudest
        var aside = HeardAt(20, 0);
        Assert.InRange(aside.Right, plain + 1, plain + 3);
        Assert.InRange(aside.Left, plain - 20, plain - 5);
        Assert.Equal((aside.Right, aside.Left), HeardAt(-20, 0), Close);

        (float Left, float Right) HeardAt(float x, float z)
        {
            thing.Transform.Position = new(x, 0, z);
            Hear(0.4);
            return (Level(left, 0.2), Level(right, 0.2));
        }

        static bool Close((float, float) a, (float, float) b) => MathF.Abs(a.Item1 - b.Item1) < 0.1f && MathF.Abs(a.Item2 - b.Item2) < 0.1f;
    }

    [Fact]
    public void The_ears_are_where_they_were_enabled_last()
    {
        var near = new SoundListener();
        var far = new SoundListener { Enabled = false };
        scene.Add(new("near") { near });
        scene.Add(new("far") { far }).Transform.Position = new(0, 0, 300);
        Sounds.Play("Sfx/Hum", scene.Add(new("thing")));
        Hear(0.3);
        var loud = Level(left, 0.1);
        far.Enabled = true;
        Hear(0.5);
        Assert.Equal(loud - 20, Level(left, 0.2), 0.1f);
        far.Object.Destroy();
        Hear(0.5);
        Assert.Equal(loud, Level(left, 0.2), 0.1f);
    }

    [Fact]
    public void A_destroyed_object_ends_its_loops_but_not_its_last_cry()
    {
        var thing = scene.Add(new("thing"));
        Sounds.Play("Sfx/Gong", thing);
        Sounds.Play("Sfx/Hum", thing);
        Frames(3);
        thing.Active = false;
        Frames();
        Assert.True(Sounds.IsPlaying("Sfx/Hum"));
        thing.Destroy();
        Frames();
        Assert.False(Sounds.IsPlaying("Sfx/Hum"));
        Assert.True(Sounds.IsPlaying("Sfx/Gong"));
        Hear(0.5);
        Assert.InRange(Level(left, 0.3), -50, -10);

        var dying = scene.Add(new("dying"));
        Sounds.Play("Sfx/Knock", dying);
        dying.Destroy();
        Frames();
        Assert.True(Sounds.IsPlaying("Sfx/Knock"));
    }

    [Fact]
    public void One_too_many_takes_the_place_of_the_oldest()
    {
        var ends = new List<int>();
        for (var i = 0; i < 4; i++)
        {
            var number = i;
            Sounds.Play("Sfx/Gong", ended: () => ends.Add(number));
            Frames(3);
            Assert.Equal(Math.Min(i + 1, 2), Sounds.PlayingVoices);
        }
        Frames(3);
        Assert.Equal([0, 1], ends);
    }

    [Fact]
    public void Whoever_hears_of_the_end_may_ask_for_the_next()
    {
        var plays = 0;
        for (var i = 0; i < 6; i++) Again();   // more than the four that are heard at once
        Frames(60);
        Assert.InRange(plays, 12, 100);
        Sounds.Play("Sfx/Gong", ended: () => throw new InvalidOperationException("nobody listens"));
        Frames(150);
        Assert.Contains("nobody listens", Assert.Single(TakeExceptions()));

        void Again()
        {
            if (++plays < 100) Sounds.Play("Sfx/Knock", ended: Again);
        }
    }

    [Fact]
    public void Thousands_in_one_frame_are_a_few_to_the_ear()
    {
        Sounds.Play("Sfx/Hum");
        Frames(10);
        var ends = 0;
        for (var i = 0; i < 3000; i++)
        {
            Assert.True(Sounds.Play("Sfx/Knock", ended: () => ends++));
            Sounds.Play("Sfx/Gong", scene.Add(new("soldier")));
        }
        Assert.Equal(Sounds.MostVoices - 7, Sounds.FreeVoices);
        Hear(1);
        Assert.InRange(left.Max(MathF.Abs), 0.1f, 1);
        Assert.Equal(3000, ends);
        Assert.True(Sounds.IsPlaying("Sfx/Hum"));
    }

    [Fact]
    public void When_all_voices_are_taken_the_softest_blow_makes_room_and_loops_stay()
    {
        Read(string.Concat(Enumerable.Range(0, 70).Select(i => $"""
            event Blow{i}
              volume {-i % 40}
              strike metal 300 ring 3

            """)) + """
            event Hum
              loop 1
              volume -60
              tone sine 200
            """);
        Sounds.Play("Hum");
        for (var i = 0; i < 63; i++) Sounds.Play($"Blow{i}");
        Frames(3);
        Assert.Equal(0, Sounds.FreeVoices);
        Sounds.Play("Blow65");
        Assert.Equal(0, Sounds.FreeVoices);
        Assert.False(Sounds.IsPlaying("Blow39"));
        Assert.True(Sounds.IsPlaying("Hum") && Sounds.IsPlaying("Blow65") && Sounds.IsPlaying("Blow0"));
    }

    [Fact]
    public void A_frame_full_of_sound_allocates_nothing()
    {
        Mixer.Heard = null;
        var things = Enumerable.Range(0, 8).Select(i => scene.Add(new($"{i}"))).ToArray();
        scene.Add(new("ears") { new SoundListener() });
        Assert.Equal(0, Allocations.Of(Round));

        void Round()
        {
            for (var i = 0; i < 200; i++)
            {
                foreach (var thing in things)
                {
                    Sounds.Play("Sfx/Fire", thing);
                    Sounds.SetParameter("Sfx/Fire", "Intensity", i % 3, thing);
                    Sounds.Play("Sfx/Knock", thing);
                    if (i % 50 == 0) Sounds.Stop("Sfx/Fire", thing);
                }
                Mixer.Update();
            }
        }
    }
}
