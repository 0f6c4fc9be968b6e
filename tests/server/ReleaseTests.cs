using Varnhold.Skerrywar.Server;

namespace Tests.Server;

/// <summary>A release that games can't read would keep all players from playing.</summary>
public sealed class ReleaseTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("skerrywar").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData("levels.tsv", "Lambing Rock\tSpring morning\t6", "Lambing Rock\tSpring morning\t6O")]
    [InlineData("levels.tsv", "\tSpring noon\t", "\tSpring moon\t")]
    [InlineData("levels.tsv", "\tenemies\t", "\tfoes\t")]
    [InlineData("map.tsv", "\n7\t", "\n700\t")]
    [InlineData("chapters.tsv", "\n2\t", "\nII\t")]
    public void Islands_that_games_cannot_read_are_named(string name, string whole, string faulty)
    {
        var levels = Directory.CreateDirectory(Path.Combine(folder, "levels")).FullName;
        foreach (var file in Directory.GetFiles(Path.Combine(new ServerSettings().content, "levels")))
            File.Copy(file, Path.Combine(levels, Path.GetFileName(file)));
        Release.CheckIslands(folder);

        var path = Path.Combine(levels, name);
        var text = File.ReadAllText(path);
        Assert.Contains(whole, text);
        File.WriteAllText(path, text.Replace(whole, faulty));
        Assert.Contains("levels/", Assert.Throws<InvalidDataException>(() => Release.CheckIslands(folder)).Message);
    }
}
