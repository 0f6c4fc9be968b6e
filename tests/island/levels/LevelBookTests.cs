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
        var own = Directory.CreateTempSubdirectory("levels").FullName;
        Directory.CreateDirectory(Path.Combine(own, "levels"));
        foreach (var name in (string[])["levels/levels.tsv", "levels/map.tsv"])
            File.Copy(Content.FullPath(name), Path.Combine(own, name));
        Content.Folder = own;
        if (text is null) File.Delete(Content.FullPath(file));
        else File.WriteAllText(Content.FullPath(file), text);
        var problem = Assert.Throws<InvalidDataException>(() => LevelBook.Read(1, static _ => new()));
        Assert.Contains(file, problem.Message);
        Directory.Delete(own, recursive: true);
    }
}
