using System.Globalization;
using ControlledRandomness;
using Range = ControlledRandomness.Range;

namespace Tests.Core;

public sealed class PropertyBankTests
{
    readonly PropertyBank bank = new();

    static GenOption Option(string hair, float weight = 1) => new() { tags = [new("hair", hair)], probability = weight };

    [Fact]
    public void What_is_known_stays_and_limits_what_may_come()
    {
        bank.AddTag("hair", "red");
        bank.AddTag("hair", "blue");
        Assert.Equal("red", bank.GetTag("hair"));
        Assert.False(bank.Accepts("hair", "blue"));
        Assert.True(bank.Accepts("eyes", "blue"));

        bank.AddRange("age", 2, 8);
        bank.AddRange("age", 5, 12);
        Assert.False(bank.Accepts(new GenOption { ranges = [new("age", 9, 10)] }));
        Assert.True(bank.Accepts(new GenOption { ranges = [new("age", 8, 9)] }));
        Assert.Equal("hair : red\nage : 5 - 8", bank.Describe());
        Assert.Throws<KeyNotFoundException>(() => bank.GetTag("eyes"));
    }

    [Fact]
    public void Values_are_drawn_once_in_any_language()
    {
        var language = CultureInfo.CurrentCulture;
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("de-DE");
        try
        {
            var draws = 0;
            for (var i = 0; i < 2; i++)
            {
                Assert.Equal(0.25f, bank.GetFloat("Scale", () => { draws++; return 0.25f; }));
                Assert.True(bank.GetBool("Beard", () => { draws++; return true; }));
                Assert.Equal("Eira", bank.GetString("Name", () => { draws++; return "Eira"; }));
                Assert.Equal(new Colour(1, 0, 1, 0), bank.GetColor("Cloth", () => { draws++; return new(1, 0, 1, 0); }));
            }
            Assert.Equal(4, draws);
            Assert.Equal("#FF00FF00", bank.GetTag("ClothColor"));
        }
        finally
        {
            CultureInfo.CurrentCulture = language;
        }
    }

    /// <summary>Weights of 1, 1 and 2; the one with a negative weight counts as 0.</summary>
    [Theory]
    [InlineData(0, "fair")]
    [InlineData(0.4f, "red")]
    [InlineData(0.5f, "red")]
    [InlineData(0.51f, "grey")]
    public void Choices_follow_their_weights(float drawn, string expected)
    {
        GenOption[] options = [Option("fair"), Option("red"), Option("black", -1), Option("grey", 2)];
        Assert.Equal(expected, bank.Choose(options, drawn)!.tags[0].value);
        Assert.Equal(expected, bank.GetTag("hair"));
        Assert.Equal(expected, bank.Choose(options, 1 - drawn)!.tags[0].value);    // the same person again
        bank.AddTag("place", "here");
        Assert.Null(bank.Choose(options, _ => new("place", "there"), drawn));
    }

    [Fact]
    public void Ranges_that_touch_go_together()
    {
        Assert.True(new Range("Height", 1, 3).IsCompatibleWith(new("Height", 3, 5)));
        Assert.False(new Range("Height", 1, 3).IsCompatibleWith(new("Height", 3.5f, 5)));
        Assert.True(new Range("Height", 1, 3).IsCompatibleWith(new("Width", 10, 20)));
    }
}
