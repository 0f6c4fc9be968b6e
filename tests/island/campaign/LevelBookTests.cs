using Varnhold.Skerrywar;

namespace Tests.CampaignMap;

/// <summary>A file that players have lost or broken is named to them.</summary>
public sealed class LevelBookTests : IDisposable
{
    readonly string usual = Content.Folder;

    public void Dispose() => Content.Folder = usual;

    [Theory]
    [InlineData("levels/levels.tsv", null)]
    [InlineData("levels/levels.tsv", "")]
    [InlineData("levels/levels.tsv", "rubbish")]
    [InlineData("levels/map.tsv", "id\tx\n1\there\n2\tthere\n")]
    public void The_file_that_can_not_be_used_is_named(string file, string? text)
    {
        var own = Copy();
        if (text is null) File.Delete(Content.FullPath(file));
        else File.WriteAllText(Content.FullPath(file), text);
        var problem = Assert.Throws<InvalidDataException>(() => LevelBook.Read(1, static _ => new()));
        Assert.Contains(file, problem.Message);
        Directory.Delete(own, recursive: true);
    }

    /// <summary>Lets the game read files that a test may change.</summary>
    static string Copy()
    {
        var own = Directory.CreateTempSubdirectory("levels").FullName;
        Directory.CreateDirectory(Path.Combine(own, "levels"));
        foreach (var name in (string[])["levels/levels.tsv", "levels/map.tsv"])
            File.Copy(Content.FullPath(name), Path.Combine(own, name));
        Content.Folder = own;
        return own;
    }

    [Fact]
    public void A_chapter_that_there_is_not_leads_to_the_first()
    {
        Settings.Set("LastChapter", 9);
        try { Assert.Equal(1, Chapters.lastVisited.chapterId); }
        finally { Settings.Delete("LastChapter"); }
    }

    [Fact]
    public void Half_a_file_is_not_taken_for_a_whole_one()
    {
        var own = Copy();
        var path = Content.FullPath("levels/levels.tsv");
        File.WriteAllLines(path, File.ReadLines(path).Take(9).ToList());
        Assert.Contains("lacks 2 islands", Assert.Throws<InvalidDataException>(() => LevelBook.Read(1, static _ => new())).Message);
        Directory.Delete(own, recursive: true);
    }
}
