using System.Globalization;
using System.IO.Compression;

namespace Varnhold.Skerrywar.Server;

/// <summary>
/// A release of the game's data: a folder with a number for a name, which lists its files. Each file lies beside all releases, in a folder
/// named after its hash, so that releases share what is the same in them.
/// </summary>
sealed class Release
{
    /// <summary>The path below which games ask for releases.</summary>
    public const string path = "/cdn/";

    const string versionFile = "version.txt";

    /// <exception cref="InvalidDataException">It is no release, or its tables are not those by which this server plays.</exception>
    /// <param name="content">The folder with the server's own tables.</param>
    public Release(string folder, string content)
    {
        var list = Path.Combine(folder, FileXmlParse.fileName);
        if (!File.Exists(list)) throw new InvalidDataException($"release: {folder} is no release. \"publish\" makes one.");
        var files = FileXmlParse.ReadBytes(File.ReadAllBytes(list));
        (number, gameVersion) = (files.smallVersion, File.ReadAllText(Path.Combine(folder, versionFile)).Trim());
        root = Path.GetDirectoryName(Path.GetFullPath(folder))!;
        foreach (var (name, file) in files.files)
            if (name.StartsWith("tables/", StringComparison.Ordinal)
                && (!File.Exists(Path.Combine(content, name)) || HashOf(Path.Combine(content, name)) != file.version))
                throw new InvalidDataException(
                    $"release: {folder} has another {name} than this server. Publish what the server was built of.");
    }

    public string number { get; }

    /// <summary>The version of the game that the data was made for.</summary>
    public string gameVersion { get; }

    readonly string root;

    /// <summary>The file that a web address asks for; null if there is none.</summary>
    public string? FileAt(string address)
    {
        if (!address.StartsWith(path, StringComparison.Ordinal)) return null;
        var name = address[path.Length..];
        var isKnown = name.Split('/', 2) is [var folder, var rest]
            && (FileXmlParse.IsData(rest) ? FileXmlParse.IsHash(folder)
                : rest == FileXmlParse.fileName && FileXmlParse.IsNumber(folder));
        return isKnown && Path.Combine(root, name) is var file && File.Exists(file) ? file : null;
    }

    /// <summary>Reads the islands as games do, which can't start without them.</summary>
    /// <exception cref="InvalidDataException">They make no sense. The message says where.</exception>
    public static void CheckIslands(string content)
    {
        var scenes = TableLine.Read("levels/scenes.tsv", Text).Select(static line => line["scene"]).ToHashSet();
        IslandLine.ReadAll(Text, scenes.Contains, static fault => throw new InvalidDataException($"levels/levels.tsv: {fault}"));

        string? Text(string file) => Path.Combine(content, file) is var path && File.Exists(path) ? File.ReadAllText(path) : null;
    }

    /// <summary>Makes the next release. Only its list, which is written last, makes it one.</summary>
    /// <param name="filter">
    /// Says which folders go along. Games keep the others as they came with them, but take a folder as a whole, so none can be parted.
    /// </param>
    /// <returns>Its folder.</returns>
    public static string Publish(string content, string root, IPathFilter? filter = null)
    {
        if (!File.Exists(Path.Combine(content, versionFile)))
            throw new IOException($"There is no game's data in {Path.GetFullPath(content)}.");
        Directory.CreateDirectory(root);
        var last = Directory.GetDirectories(root).Select(Path.GetFileName).OfType<string>().Where(FileXmlParse.IsNumber)
            .Select(static name => int.Parse(name, CultureInfo.InvariantCulture)).DefaultIfEmpty().Max();
        var list = new FileXmlParse { smallVersion = (last + 1).ToString(CultureInfo.InvariantCulture) };
        var leftOut = new Dictionary<string, string>();    // by folder, a file of it
        foreach (var file in FileXmlParse.folders.Select(folder => Path.Combine(content, folder)).Where(Directory.Exists)
            .SelectMany(static folder => Directory.GetFiles(folder, "*", SearchOption.AllDirectories)).Order(StringComparer.Ordinal))
        {
            var name = Path.GetRelativePath(content, file).Replace('\\', '/');
            if (!FileXmlParse.IsData(name)) continue;    // such as notes for those who write the files
            var folder = name[..(name.IndexOf('/') + 1)];
            if (filter?.Accepts(file) == false)
            {
                leftOut.TryAdd(folder, name);
                continue;
            }
            var hash = HashOf(file);
            var archive = Path.Combine(root, hash, name);
            if (!File.Exists(archive)) Pack(file, archive);
            list.files.Add(name, new(hash, (uint)new FileInfo(archive).Length, (uint)new FileInfo(file).Length));
        }
        if (list.files.Count == 0) throw new IOException("The pattern chooses nothing.");
        foreach (var (folder, missing) in leftOut)
            if (list.files.Keys.Any(name => name.StartsWith(folder, StringComparison.Ordinal)))
                throw new IOException($"Games take {folder} as a whole, and the pattern leaves out {missing}.");
        var release = Path.Combine(root, list.smallVersion);
        Directory.CreateDirectory(release);
        File.Copy(Path.Combine(content, versionFile), Path.Combine(release, versionFile), overwrite: true);
        var bytes = list.Write();
        FileXmlParse.ReadBytes(bytes);    // what games would refuse is told here already
        File.WriteAllBytes(Path.Combine(release, FileXmlParse.fileName), bytes);
        return release;
    }

    static void Pack(string file, string archive)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(archive)!);
        var unfinished = archive + ".new";
        File.Delete(unfinished);
        using (var zip = ZipFile.Open(unfinished, ZipArchiveMode.Create))
            zip.CreateEntryFromFile(file, Path.GetFileName(file), CompressionLevel.SmallestSize);
        File.Move(unfinished, archive);
    }

    static string HashOf(string file) => FileXmlParse.HashOf(File.ReadAllBytes(file));
}
