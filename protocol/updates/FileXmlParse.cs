using System.Buffers;
using System.Globalization;
using System.Security.Cryptography;
using System.Text.Json;

namespace Varnhold.Skerrywar.Protocol;

/// <summary>
/// The list of all files in a release of the game's data, as JSON. It comes from elsewhere and says what is to be written to the player's
/// disk, so a list that wants more than data of a sensible size in a few folders is refused as a whole.
/// </summary>
public sealed class FileXmlParse
{
    public const string fileName = "files.json";

    const int mostFiles = 5_000;
    const long largestFile = 50 << 20, largestRelease = 200 << 20;

    /// <summary>The folders of the game's content that a release brings. Settings and shaders only come with a new game.</summary>
    public static readonly IReadOnlyList<string> folders = ["flights", "levels", "pictures", "sounds", "tables", "texts"];

    static readonly string[] endings = [".json", ".sound", ".svg", ".tsv", ".txt"];
    static readonly SearchValues<char> nameLetters =
        SearchValues.Create("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_");

    /// <summary>The files by their paths below the folder of the game's content, without regard to capitals, as on some disks.</summary>
    public OrderedDictionary<string, VersionFile> files { get; } = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>The number of the release.</summary>
    public string smallVersion { get; set; } = "0";

    /// <summary>Bytes on the disk.</summary>
    public long fileTotalSpace => files.Values.Sum(static file => (long)file.spaceSize);

    /// <summary>Whether the list has the same file.</summary>
    public bool Has(string path, VersionFile file) => files.TryGetValue(path, out var own) && own.version == file.version;

    /// <exception cref="InvalidDataException">This is no list, or one that is refused. The message says why.</exception>
    public static FileXmlParse ReadBytes(ReadOnlyMemory<byte> json)
    {
        try
        {
            using var document = JsonDocument.Parse(json);
            var list = new FileXmlParse { smallVersion = Text(document.RootElement, "v") };
            foreach (var file in document.RootElement.GetProperty("data").EnumerateArray())
                if (!list.files.TryAdd(Text(file, "u"), new(Text(file, "v"), Number(file, "z"), Number(file, "s"))))
                    throw new InvalidDataException($"The list names {Text(file, "u")} twice");
            list.Check();
            return list;
        }
        catch (Exception e) when (e is JsonException or KeyNotFoundException or InvalidOperationException or FormatException
            or OverflowException)
        {
            throw new InvalidDataException("This is no list of files: " + e.Message, e);
        }

        static string Text(JsonElement element, string name) => element.GetProperty(name).ToString();

        static uint Number(JsonElement element, string name) =>
            uint.Parse(Text(element, name), NumberStyles.None, CultureInfo.InvariantCulture);
    }

    void Check()
    {
        if (!IsNumber(smallVersion)) throw new InvalidDataException($"\"{smallVersion}\" is no number of a release");
        if (files.Count is 0 or > mostFiles) throw new InvalidDataException($"The list has {files.Count} files");
        foreach (var (path, file) in files)
        {
            if (!IsData(path)) throw new InvalidDataException($"\"{path}\" is not among the files that may come from elsewhere");
            if (!IsHash(file.version))
                throw new InvalidDataException($"\"{file.version}\" is no SHA-256");
            if (Math.Max(file.size, file.spaceSize) > largestFile) throw new InvalidDataException($"{path} is too large");
        }
        if (fileTotalSpace > largestRelease) throw new InvalidDataException($"The release has {fileTotalSpace} bytes");
    }

    /// <summary>Whether a text can be the number of a release, which also names its folder.</summary>
    public static bool IsNumber(string text) => text.Length is > 0 and < 10 && text.All(char.IsAsciiDigit);

    /// <summary>Whether a path leads to data in one of the folders, by plain names that mean the same on each system.</summary>
    public static bool IsData(string path)
    {
        var ending = Array.Find(endings, ending => path.EndsWith(ending, StringComparison.Ordinal));
        return ending is not null && path.Length < 200 && path[..^ending.Length].Split('/') is [var folder, _, ..] names
            && folders.Contains(folder) && names.All(static name => name.Length > 0 && !name.AsSpan().ContainsAnyExcept(nameLetters));
    }

    public byte[] Write()
    {
        using var bytes = new MemoryStream();
        using (var json = new Utf8JsonWriter(bytes))
        {
            json.WriteStartObject();
            json.WriteString("v", smallVersion);
            json.WriteStartArray("data");
            foreach (var (path, file) in files)
            {
                json.WriteStartObject();
                json.WriteString("u", path);
                json.WriteString("v", file.version);
                json.WriteNumber("s", file.spaceSize);
                json.WriteNumber("z", file.size);
                json.WriteEndObject();
            }
            json.WriteEndArray();
            json.WriteEndObject();
        }
        return bytes.ToArray();
    }

    /// <summary>Whether a text can be a file's hash, which also names its folder on servers.</summary>
    public static bool IsHash(string text) => text.Length == 2 * SHA256.HashSizeInBytes && text.All(char.IsAsciiHexDigitLower);

    public static string HashOf(ReadOnlySpan<byte> file) => Convert.ToHexStringLower(SHA256.HashData(file));
}
