namespace Engine;

/// <summary>The files that come with the game, by their path below <c>content/</c>.</summary>
public static class Content
{
    /// <summary>The folder <c>content</c> beside the program.</summary>
    public static string Folder { get; set; } = Path.Combine(AppContext.BaseDirectory, "content");

    sealed record NewerFiles(string Root, string[] Folders);

    static volatile NewerFiles? newer;

    /// <summary>
    /// A folder with newer files, or null. Each folder in it stands for the one of the same name that came with the game, as a whole.
    /// </summary>
    public static string? Newer
    {
        get => newer?.Root;
        set => newer = value is null ? null
            : new(value, [.. Directory.GetDirectories(value).Select(static folder => Path.GetFileName(folder) + "/")]);
    }

    public static string FullPath(string path) => Path.Combine(RootOf(path), path);

    /// <summary>The folder below which a file, or all files of a folder, are to be looked for.</summary>
    static string RootOf(string path)
    {
        if (newer is not { } files) return Folder;
        foreach (var folder in files.Folders)
            if (path.StartsWith(folder, StringComparison.Ordinal) || path.AsSpan().SequenceEqual(folder.AsSpan(0, folder.Length - 1)))
                return files.Root;
        return Folder;
    }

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
            .Select(f => Path.GetRelativePath(RootOf(folder), f).Replace('\\', '/')).Order(StringComparer.Ordinal);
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
