using Varnhold.Skerrywar.WorldEnvironment;

namespace Tests.Core;

public sealed class CalendarTests
{
    [Theory]
    [InlineData(2.25f, 3, 3.125f)]
    [InlineData(2.25f, 18, 2.75f)]
    [InlineData(2.25f, 6, 2.25f)]
    [InlineData(10.25f, 5, 11.208333f)]
    [InlineData(0, 0, 0)]
    public void Setting_the_hour_goes_on_to_the_next_one(float days, float hour, float expected)
    {
        Day day = days;
        day.hour = hour;
        Assert.Equal(expected, day, 5);
    }

    [Fact]
    public void The_hour_that_it_is_already_takes_no_day()
    {
        for (var i = 0; i < 5000; i++)
        {
            Day day = i * 0.0137f, same = day;
            same.hour = day.hour;
            Assert.Equal(day, same, 4);
        }
    }

    [Fact]
    public void Phases_and_seasons_have_their_middle_at_the_quarters()
    {
        foreach (var (fraction, quarter) in new[] { (0, 0), (0.125f, 0), (0.13f, 1),
            (0.37f, 1), (0.375f, 2), (0.625f, 2), (0.63f, 3), (0.875f, 0), (0.999f, 0) })
            Assert.Equal(((DayPhase)quarter, (Season)quarter), (new Day(7 + fraction).dayPhase, new Year(7 + fraction).season));
        Assert.Equal((6, 54), (new Day(2.25f).hour, new Day(2.25f).hours));
    }

    [Fact]
    public void Months_and_seasons_follow_the_year()
    {
        Assert.Equal([Month.Jan, Month.Apr, Month.Oct, Month.Dec], new[] { 0, 0.3f, 2.75f, 0.999f }.Select(y => new Year(y).month));
        Year year = 1.75f;
        year.month = Month.Jan;
        Assert.Equal(2, year.value);
        for (var turn = 0; turn < 5; turn++)
            foreach (var month in Enum.GetValues<Month>())
            {
                year.month = month;
                Assert.Equal(month, year.month);
            }
        year.months = 9;
        Assert.Equal((0.75f, Season.Autumn), (year.value, year.season));
        Assert.Equal((1, 0, 0.5f), (year.autumness, MathF.Round(year.springiness, 5), MathF.Round(year.winterness, 5)));
        Assert.Equal((1, 0, 0.5f), (new Year(0).winterness, new Year(0).summerness, new Year(0).springiness));
        Assert.Equal(0, new Year(-1e-9f).yearFraction);
    }
}
