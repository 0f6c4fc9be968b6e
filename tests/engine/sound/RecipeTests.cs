namespace Tests.Engine.Sound;

public sealed class RecipeTests : SoundTest
{
    [Theory]
    [InlineData("  strke wood 200", "test.sound:5: \"strke\" is no setting and no source of sound")]
    [InlineData("  strike glass 200", "test.sound:5: Nothing made of \"glass\" can be struck: write wood, skin or metal")]
    [InlineData("  strike wood", "test.sound:5: \"strike\" wants a pitch")]
    [InlineData("  strike wood H3",
        "test.sound:5: \"H3\" is no pitch: write Hz (220), a note (A3) or a multiple of the instrument's note (x2)")]
    [InlineData("  strike wood 200 loud", "test.sound:5: \"loud\" is one word too many after \"strike\"")]
    [InlineData("  noise pink", "test.sound:5: This \"noise\" never ends: let its gain fall to -60, or make the sound a loop")]
    [InlineData("  noise pink\n    gain 0 to -60", "test.sound:6: \"to\" wants a number, then \"in\" and seconds")]
    [InlineData("  noise pink\n    gain 0 to -60 in 0", "test.sound:6: seconds must be more than 0")]
    [InlineData("  noise pink\n    shine 4", "test.sound:6: \"shine\" is nothing that can be done to \"noise\"")]
    [InlineData("  melody lute 0.3\n    notes D3", "test.sound:5: There is no instrument \"lute\" above this line or in an earlier file")]
    [InlineData("  melody lyre 0.3\n    notes D3 E9x",
        "test.sound:6: \"E9x\" is no note: write D3, F#3, Bb3 or x, \".\" for a rest, \"-\" to hold")]
    [InlineData("  melody lyre 0.3\n    notes . -", "test.sound:6: There is no note to hold before this \"-\"")]
    [InlineData("  volume by Intensity 0:-40 0:3\n  pluck A3", "test.sound:5: The parameter's values must rise from pair to pair")]
    [InlineData("  loop\n  noise pink", "test.sound:4: A loop without a melody wants its seconds")]
    [InlineData("  loop\n  melody lyre 0.3\n    notes D3 A3\n  melody lyre 0.3\n    notes D3 A3 F3 A3",
        "test.sound:4: A melody of \"Sfx/Broken\" is over long before its loop: it wants \"repeat\"")]
    [InlineData("  volume -3", "test.sound:4: \"Sfx/Broken\" has no sound in it")]
    public void A_mistake_costs_one_sound_and_one_line(string recipe, string message)
    {
        Read($"""
            instrument lyre
              pluck x1

            event Sfx/Broken
            {recipe}

            event Sfx/Sound
              strike wood 200
            """);
        Assert.Equal([message], log);
        Assert.False(Sounds.Play("Sfx/Broken"));
        Assert.True(Sounds.Play("Sfx/Sound"));
        Assert.Single(log);
    }

    [Theory]
    [InlineData("evnt Sfx/X", "\"evnt\" can't stand here: write event, instrument, bus or snapshot")]
    [InlineData("event Sfx/X\n  pluck A3\nevent Sfx/X\n  pluck A4", "There are two events \"Sfx/X\"")]
    [InlineData("bus Effects in Everything", "There is no bus \"Everything\" above this line")]
    [InlineData("snapshot Calm\n  Wind -3", "There is no bus \"Wind\" above this line")]
    [InlineData("instrument lyre\n  pluk x1\nevent Sfx/X\n  melody lyre 1\n    notes A3", "\"pluk\" is no setting and no source of sound")]
    public void So_does_one_outside_an_event(string text, string message)
    {
        Read(text);
        Assert.EndsWith(message, Assert.Single(log));
    }

    [Theory]
    [InlineData("5", 3, 5)]
    [InlineData("3 to 5 in 1", 0.25, 3.5)]
    [InlineData("3 to 5 in 1", 9, 5)]
    [InlineData("3 to 5 in 1 hold to 0 in 2", 1.9, 5)]
    [InlineData("3 to 5 in 1 hold to 0 in 2", 3, 2.5)]
    [InlineData("sway 3 5 every 2", 0, 3)]
    [InlineData("sway 3 5 every 2", 1, 5)]
    [InlineData("sway 3 5 every 2", 2.5, 4)]
    public void Numbers_move_as_written(string text, float seconds, float expected) =>
        Assert.Equal(expected, Number(text).At(seconds, new(1, Held: 2)), 1e-4f);

    [Theory]
    [InlineData("any 3 5")]
    [InlineData("wander 3 5 every 0.5")]
    public void Numbers_of_chance_use_their_whole_range_and_stay_in_it(string text)
    {
        var number = Number(text);
        var drawn = Enumerable.Range(0, 400).Select(i => number.At(i, new(i))).ToArray();
        Assert.InRange(drawn.Min(), 3, 3.2f);
        Assert.InRange(drawn.Max(), 4.8f, 5);
        Assert.InRange(drawn.Average(), 3.8f, 4.2f);
        Assert.Equal(drawn[7], number.At(7, new(7)));
    }

    static Moving Number(string text) => Moving.Read(RecipeLine.Read("test", "number " + text)[0], Unit.Plain, "a number");
}
