using Varnhold.Skerrywar;

namespace Tests.Islands;

public sealed class IslandStyleTests : WorldTest
{
    [Fact]
    public void Shaders_find_the_colour_of_the_day_and_the_whole_year()
    {
        var style = new IslandStyle2 { texId = "_LeafYear", colorId = "_Leaf", gradient = new((0, Colour.Black), (1, Colour.White)) };
        style.Apply(0.5f);
        var year = Shader.Globals.GetTexture("_LeafYear")!;
        Assert.Equal((64, 2, 127), (year.Width, year.Height, year[32, 1].R));
        Assert.Equal(0.5f, Shader.Globals.GetColour("_Leaf").G, 3);
        style.Apply(1);
        Assert.Same(year, Shader.Globals.GetTexture("_LeafYear"));
        Assert.Equal(1, Shader.Globals.GetColour("_Leaf").G, 3);
    }
}
