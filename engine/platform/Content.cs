namespace Engine;

/// <summary>The files that come with the game, by their path below <c>content/</c>.</summary>
public static class Content
{
    /// <summary>The folder <c>content</c> beside the program.</summary>
    public static string Folder { get; set; } = Path.Combine(AppContext.BaseDirectory, "content");

    public static string FullPath(string path) => Path.Combine(Folder, path);

    public static bool Has(string path) => File.Exists(FullPath(path));

    /// <summary>The text of a file; null, with a line in the log, when it can't be read.</summary>
    public static string? Text(string path) => Read(path, File.ReadAllText);

    public static byte[]? Bytes(string path) => Read(path, File.ReadAllBytes);

    /// <summary>
    /// The files in a folder with one ending, such as ".svg", in alphabetical order, as paths that the other operations take.
    /// </summary>
    public static IEnumerable<string> Files(string folder, string ending)
    {
        var full = FullPath(folder);
        if (!Directory.Exists(full)) return [];
        return Directory.EnumerateFiles(full, "*" + ending, SearchOption.AllDirectories)
            .Select(f => Path.GetRelativePath(Folder, f).Replace('\\', '/')).Order(StringComparer.Ordinal);
    }

    static T? Read<T>(string path, Func<string, T> read) where T : class
    {
        try { return read(FullPath(path)); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Can't read {path}: {e.Message}");
            return null;
        }
    }
}
