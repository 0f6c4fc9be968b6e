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

    [Fact]
    public void Colours_that_are_tried_out_are_seen_at_once()
    {
        _ = new IslandStyle { upColor = new(0.2f, 0.4f, 0.6f), treeColor = new(0.1f, 0.3f, 0.5f) };
        Assert.Equal((0.4f, 0.3f), (Shader.Globals.GetColour("_UpColor").G, Shader.Globals.GetColour("_TreeColor").G));
    }

    [Fact]
    public void A_level_brings_its_own_styles()
    {
        var heather = new IslandStyle2 { texId = "_LeafYear", colorId = "_Leaf" };
        LevelObjectRegistry.Register(new SceneObject("Some heather") { heather });
        var level = new LevelState
        {
            objectReferences = [new(LevelObjectReference.LevelObjectKind.Misc, "Some heather"),
                new(LevelObjectReference.LevelObjectKind.Misc, "?")],
        };
        Assert.Equal([heather], LevelObjectRegistry.AllReferenced<IslandStyle2>(level));
    }
}
