namespace Engine;

/// <summary>Files that are always whole: a new one takes the place of the old one when it is complete.</summary>
public static class WholeFile
{
    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var beside = path + ".new";
        using (var stream = File.Create(beside))
        {
            stream.Write(content);
            stream.Flush(flushToDisk: true);
        }
        File.Move(beside, path, overwrite: true);
    }

    /// <summary>Keeps a file that can't be read, so that nobody writes over it.</summary>
    /// <returns>Where it is now.</returns>
    public static string SetAside(string path)
    {
        var kept = $"{path}.broken-{DateTime.Now:yyyyMMdd-HHmmss}";
        File.Move(path, kept, overwrite: true);
        return kept;
    }
}
