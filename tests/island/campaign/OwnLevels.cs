namespace Tests.Islands;

/// <summary>Lets the game read files about its levels that a test may change, for as long as it is there.</summary>
sealed class OwnLevels : IDisposable
{
    readonly string usual = Content.Folder, own = Directory.CreateTempSubdirectory("levels").FullName;

    public OwnLevels()
    {
        Directory.CreateDirectory(Path.Combine(own, "levels"));
        foreach (var name in (string[])["levels/levels.tsv", "levels/map.tsv", "levels/scenes.tsv", "levels/raiders.tsv"])
            File.Copy(Content.FullPath(name), Path.Combine(own, name));
        Content.Folder = own;
    }

    /// <summary>Writes into a cell of an island's line.</summary>
    public void Change(string file, int island, string column, string text)
    {
        var lines = File.ReadAllLines(Path.Combine(own, file));
        var cells = lines[island].Split('\t');
        cells[Array.IndexOf(lines[0].Split('\t'), column)] = text;
        lines[island] = string.Join('\t', cells);
        File.WriteAllLines(Path.Combine(own, file), lines);
    }

    public void Dispose()
    {
        Content.Folder = usual;
        Directory.Delete(own, recursive: true);
    }
}
