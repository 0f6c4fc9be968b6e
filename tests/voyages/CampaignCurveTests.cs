using Varnhold.Skerrywar.Chapter;

namespace Tests.Voyages;

public sealed class CampaignCurveTests
{
    static readonly CampaignCurve plain = new(0, 10, 100, 200),
        bent = new(0, 0, 10, 10) { midKeys = [new(20, 20, 0.25f), new(30, 30, 0.75f)] };

    [Theory]
    [InlineData(0, 5, 0, 0, 10)]
    [InlineData(2, 0, 1, 100, 200)]
    [InlineData(5, 5, 0.5f, 50, 105)]
    public void Ranges_blend_from_the_start_to_the_end(int fromStart, int fromEnd, float progress, float min, float max) =>
        Assert.Equal(new(min, max), plain.Range(fromStart, fromEnd, progress));

    [Theory]
    [InlineData(1, 7, 0.125f, 10)]
    [InlineData(2, 6, 0.25f, 20)]
    [InlineData(4, 4, 0.5f, 25)]
    [InlineData(7, 1, 0.875f, 20)]
    public void Keys_in_the_middle_bend_the_way(int fromStart, int fromEnd, float progress, float expected) =>
        Assert.Equal(expected, bent.Range(fromStart, fromEnd, progress).X, 3);

    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0.5f, 5)]
    [InlineData(1.5f, 10)]
    public void Difficulty_chooses_within_the_range(float difficulty, float expected) =>
        Assert.Equal(expected, plain.Value(0, 9, 0, difficulty));
}
