namespace Tests.Engine.Sound;

public sealed class RenderTests : SoundTest
{
    const string Lyre = """
        instrument lyre
          pluck x1 ring 3 bright 0.4

        instrument flute
          tone triangle x1
            gain -60 to 0 in 0.02 hold to -60 in 0.1

        """;

    [Theory]
    [InlineData("pluck A4", 440)]
    [InlineData("pluck A1 bright 0.1", 55)]
    [InlineData("pluck 1397 bright 0.9", 1397)]
    [InlineData("strike wood 200 ring 1", 200)]
    [InlineData("tone saw Bb2\n    gain 0 to -60 in 1", 116.54)]
    [InlineData("tone sine 300 to 600 in 0.1\n    gain 0 hold to -60 in 1", 600)]
    [InlineData("melody lyre 0.5\n    notes D3", 146.83)]
    [InlineData("melody flute 1\n    notes F#5 - -", 739.99)]
    public void Sources_are_in_tune(string source, double hertz)
    {
        Read($"{Lyre}event Tone\n  {source}");
        Sounds.Play("Tone");
        Hear(1);
        var cents = Enumerable.Range(-60, 121).MaxBy(c => Power(left, hertz * Math.Pow(2, c / 1200.0), 0.15, 0.75));
        Assert.InRange(cents, -8, 8);
    }

    /// <summary>How much of one pitch there is in a stretch of sound.</summary>
    static double Power(List<float> ear, double hertz, double from, double to)
    {
        var (start, end) = ((int)(from * SoundSample.Rate), (int)(to * SoundSample.Rate));
        double x = 0, y = 0;
        for (var i = start; i < end; i++)
        {
            var window = Math.Sin(Math.PI * (i - start) / (end - start));
            var (sin, cos) = Math.SinCos(Math.Tau * hertz * i / SoundSample.Rate);
            x += ear[i] * cos * window;
            y += ear[i] * sin * window;
        }
        return x * x + y * y;
    }

    [Fact]
    public void No_note_of_a_melody_is_soft_by_chance()
    {
        Read($"{Lyre}event Notes\n  melody lyre 1\n    notes {string.Concat(Enumerable.Repeat("A3 . ", 12))}");
        Sounds.Play("Notes");
        Hear(24);
        var levels = Enumerable.Range(0, 12).Select(i => Level(left, 2 * i + 0.5, 2 * i + 1)).ToArray();
        Assert.InRange(levels.Max() - levels.Min(), 0, 3);    // a player's hand makes some difference
    }

    [Theory]
    [InlineData("loop 3\n  tone saw 110.3")]
    [InlineData("loop 3\n  tone sine sway 300 320 every 0.7")]
    [InlineData("loop 3\n  noise pink\n    lowpass 400\n    wide 1")]
    [InlineData("loop\n  melody lyre 0.25\n    notes A2! . D3 E3 F3 . E3 D3 A2 . . A3!")]   // the last note rings on over the first
    public void A_loop_has_no_seam(string recipe)
    {
        Read($"{Lyre}event Loop\n  fade in 0.001\n  {recipe}");
        Sounds.Play("Loop");
        Hear(10);
        foreach (var ear in new[] { left, right })
        {
            // The second and third time around are the same; the first frames before and after the seam are as smooth as the rest.
            var length = 3 * SoundSample.Rate;
            for (var i = length; i < 2 * length; i += 997) Assert.Equal(ear[i], ear[i + length], 1e-5f);
            Assert.InRange(LargestStep(ear, 2 * length - 200, 2 * length + 200),
                0, LargestStep(ear, length + 400, 2 * length - 400) * 1.01f);
            if (recipe.Contains("melody")) continue;
            var levels = Enumerable.Range(10, 30).Select(i => Level(ear, i * 0.2, i * 0.2 + 0.2)).ToArray();
            Assert.InRange(levels.Max() - levels.Min(), 0, recipe.Contains("noise") ? 4 : 0.6f);
        }
    }

    [Fact]
    public void Each_take_differs_and_is_the_same_on_every_run()
    {
        const string recipe = "event Steps\n  takes 2\n  crackle 500\n    gain 0 to -60 in 0.3";
        var (first, second, again) = (Rendered(0), Rendered(1), Rendered(0));
        Assert.NotEqual(first, second);
        Assert.Equal(first, again);

        static float[] Rendered(int take)
        {
            var sound = new SoundBook(("test", recipe)).Events[0];
            sound.Render(take);
            var block = new MixBlock();
            sound.Samples(take)![0].AddTo(block, 0, 1, 1, 0);
            return block.Left;
        }
    }

    [Fact]
    public void The_next_start_plays_the_same_sounds_but_those_whose_instrument_has_changed()
    {
        Assert.Equal(Rendered("A4"), Rendered("A4"));
        Assert.NotEqual(Rendered("A4"), Rendered("A5"));

        static float[] Rendered(string pitch)
        {
            var sound = new SoundBook(("test", $"""
                instrument reed
                  tone saw {pitch}
                    gain 0 to -60 in 0.3
                event Call
                  melody reed 0.2
                    notes D3 E3
                """)).Events[0];
            sound.Render(0);
            var block = new MixBlock();
            sound.Samples(0)![0].AddTo(block, 4800, 1, 1, 0);
            return block.Left;
        }
    }

    [Fact]
    public void A_long_loop_has_no_seam_at_the_next_start_either()
    {
        const string recipe = "event Loop\n  fade in 0.001\n  loop 6\n  tone sine 300\n    pan 0.5";
        Read(recipe);
        Read(recipe);
        Sounds.Play("Loop");
        Hear(7);
        var seam = 6 * SoundSample.Rate;
        foreach (var ear in new[] { left, right })
            Assert.InRange(LargestStep(ear, seam - 200, seam + 200), 0, LargestStep(ear, 4800, seam - 4800) * 1.01f);
    }

    [Fact]
    public void Equal_volumes_are_equally_loud_whatever_the_recipe()
    {
        Read("""
            event Loud
              noise white
                gain 20 to 20 in 0.5 to -60 in 0.1
            event Soft
              tone triangle 700
                gain -45 to -45 in 0.5 to -60 in 0.1
            """);
        var levels = new List<float>();
        foreach (var name in Sounds.Names)
        {
            Sounds.Play(name);
            Hear(1);
            levels.Add(10 * MathF.Log10(Loudness.LoudestPower([.. left], [.. right])));
        }
        Assert.Equal(levels[0], levels[1], 0.5f);
        Assert.Equal(-18, levels[0], 0.5f);
    }

    [Fact]
    public void What_is_not_ready_is_rendered_beside_the_game()
    {
        Sounds.Book = new(("test", "event Late\n  loop 3\n  noise pink"));
        Sounds.Play("Late");
        Assert.True(SpinWait.SpinUntil(() => Sounds.Book.Events[0].Samples(0) is not null, TimeSpan.FromSeconds(20)));
        Hear(1);
        Assert.InRange(Level(left, 0.5), -40, -10);
    }
}
