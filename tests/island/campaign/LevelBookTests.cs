using Varnhold.Skerrywar;

namespace Tests.Islands;

/// <summary>A file that players have lost or broken is named to them.</summary>
public sealed class LevelBookTests
{
    [Theory]
    [InlineData("levels/levels.tsv", null)]
    [InlineData("levels/levels.tsv", "")]
    [InlineData("levels/levels.tsv", "rubbish")]
    [InlineData("levels/map.tsv", "id\tx\n1\there\n2\tthere\n")]
    [InlineData("levels/scenes.tsv", "scene\tmood\nSpring morning\tHungry\n")]
    [InlineData("levels/raiders.tsv", "name\tcost\nSword\tmuch\n")]
    [InlineData("levels/raiders.tsv", "name\tcost\nNobody\t1\n")]
    public void The_file_that_can_not_be_used_is_named(string file, string? text)
    {
        using var own = new OwnLevels();
        if (text is null) File.Delete(Content.FullPath(file));
        else File.WriteAllText(Content.FullPath(file), text);
        var problem = Assert.Throws<InvalidDataException>(
            () => (SceneSettings.Read(), RaiderNumbers.Read(), LevelBook.Read(1, static _ => new())));
        Assert.Contains(file, problem.Message);
    }

    [Fact]
    public void A_chapter_that_there_is_not_leads_to_the_first()
    {
        Settings.Set("LastChapter", 9);
        try { Assert.Equal(1, Chapters.lastVisited.chapterId); }
        finally { Settings.Delete("LastChapter"); }
    }

    [Theory]
    [InlineData("levels/levels.tsv")]
    [InlineData("levels/map.tsv")]
    public void Half_a_file_is_not_taken_for_a_whole_one(string file)
    {
        using var own = new OwnLevels();
        var path = Content.FullPath(file);
        File.WriteAllLines(path, File.ReadLines(path).Take(41).ToList());
        var problem = Assert.Throws<InvalidDataException>(() => LevelBook.Read(1, static _ => new()));
        Assert.Equal(file + " lacks 40 islands", problem.Message);
    }

    /// <summary>A slip of the keyboard costs one island, wherever it is. The ways lead past it.</summary>
    [Theory]
    [InlineData("levels/levels.tsv", "width", "1O")]
    [InlineData("levels/levels.tsv", "width", "")]
    [InlineData("levels/levels.tsv", "id", "55")]
    [InlineData("levels/levels.tsv", "id", "5x")]
    [InlineData("levels/levels.tsv", "chapter", "l")]
    [InlineData("levels/levels.tsv", "index", "6")]
    [InlineData("levels/levels.tsv", "scene", "Spring mourning")]
    [InlineData("levels/levels.tsv", "enemies", "1:5 9:5")]
    [InlineData("levels/levels.tsv", "enemies", "1;5")]
    [InlineData("levels/levels.tsv", "ships", "6 13")]
    [InlineData("levels/map.tsv", "id", "6")]
    [InlineData("levels/map.tsv", "chapter", "2")]
    [InlineData("levels/map.tsv", "x", "-11,3x")]
    [InlineData("levels/map.tsv", "leftChild", "six")]
    public void An_island_whose_line_makes_no_sense_is_left_out(string file, string column, string text)
    {
        using var own = new OwnLevels();
        own.Change(file, 5, column, text);
        var levels = LevelBook.Read(1, SceneSettings.Find);
        Assert.Equal([1, 2, 3, 4, 6, 7, 8, 9, 10], levels.Select(static level => level.index));
        Assert.Null(levels[3].leftChild);
        Assert.Same(levels[3], levels[4].parent);
        Assert.Equal(10, LevelBook.Read(3, SceneSettings.Find).Count);
    }

    [Theory]
    [InlineData("")]
    [InlineData("5")]
    [InlineData("9")]
    public void A_way_that_does_not_come_from_an_earlier_island_comes_from_the_one_before(string text)
    {
        using var own = new OwnLevels();
        own.Change("levels/map.tsv", 5, "parent", text);
        Assert.Equal(4, LevelBook.Read(1, SceneSettings.Find)[4].parent!.index);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(10)]
    public void A_chapter_needs_its_first_and_its_last_island(int island)
    {
        using var own = new OwnLevels();
        own.Change("levels/levels.tsv", island, "width", "1O");
        Assert.Contains("chapter 1", Assert.Throws<InvalidDataException>(() => LevelBook.Read(1, SceneSettings.Find)).Message);
    }

    [Fact]
    public void A_figure_on_the_chart_has_a_shadow_only_if_its_line_says_so()
    {
        Assert.Equal(new("whale", new(60, 16), 20, 1.2f), ImageSetting.Parse("whale:60,16,20,1.2"));
        Assert.Equal(new("whale", new(60, 16), 0, 1, new(6, -8)), ImageSetting.Parse("whale:60,16,0,1,6,-8"));
        var decor = new MapDecorSetting
        {
            ChapterId = 1, ImageSettings = [ImageSetting.Parse("whale:0,0,0,1"), ImageSetting.Parse("whale:9,9,0,1,6,-8")],
        };
        var sea = Varnhold.Skerrywar.UI.SeaDrawing.Build([new(-40, 0), new(40, 0)], decor, new SceneObject("Sky"));
        Assert.Equal(new(6, -8), Assert.Single(sea.AllBelow<Shadow>(inactive: true)).Offset);
    }
}
