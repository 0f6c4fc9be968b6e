using System.Collections.Concurrent;
using System.IO.Compression;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;

namespace Engine;

/// <summary>
/// Keeps what takes long to make and is the same at each start, such as painted pictures and finished sounds. It is made when the game is
/// built, in a folder beside the program; whatever has changed since is made anew when it is next needed. Each file is named after all
/// that it follows from, and its folder after the code that made it, so that none is ever out of date. They may be deleted at any time.
/// </summary>
public sealed class MadeFiles
{
    static readonly string all = Path.Combine(AppContext.BaseDirectory, "made");

    /// <summary>A Mac's program is signed with all its files. If one changes or comes along, macOS calls it damaged.</summary>
    static readonly bool isSealed = Directory.Exists(Path.Combine(AppContext.BaseDirectory, "..", "_CodeSignature"));

    /// <summary>The files that this run of the program had to do with.</summary>
    static readonly ConcurrentDictionary<string, bool> used = new();

    readonly string folder;

    /// <param name="kind">Of what is made here. The project has a mark for the code that makes it.</param>
    public MadeFiles(string kind)
    {
        var mark = typeof(MadeFiles).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().First(data => data.Key == kind).Value!;
        folder = Path.Combine(all, $"{kind}-{mark[..16]}");
        if (isSealed) return;
        try
        {
            Directory.CreateDirectory(folder);
            foreach (var old in Directory.GetDirectories(all, $"{kind}-*"))
                if (old != folder) Directory.Delete(old, recursive: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Info($"{folder} can't take the place of older ones: {e.Message}");
        }
    }

    public bool Has(string origin) => File.Exists(PathOf(origin));

    /// <param name="origin">All that the thing follows from, besides the code.</param>
    /// <param name="read">Takes over what was made before.</param>
    /// <param name="make">Makes it, and writes down what is to be read the next time. False if that must not be kept.</param>
    /// <returns>Whether it can be read from now on.</returns>
    public bool Load(string origin, Action<BinaryReader> read, Func<BinaryWriter, bool> make)
    {
        var path = PathOf(origin);
        try
        {
            if (File.Exists(path))
            {
                using var reader = new BinaryReader(new BrotliStream(File.OpenRead(path), CompressionMode.Decompress));
                read(reader);
                return true;
            }
        }
        catch (Exception e) { Log.Warning($"{path} is made anew: {e.Message}"); }

        using var content = new MemoryStream();
        using (var writer = new BinaryWriter(new BrotliStream(content, CompressionLevel.Optimal, leaveOpen: true)))
            if (!make(writer)) return false;
        return Keep(path, content);
    }

    string PathOf(string origin)
    {
        var path = Path.Combine(folder, Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(origin)))[..32]);
        used[path] = true;
        return path;
    }

    /// <summary>The file is whole as soon as it has its name, also when several threads or programs make it at once.</summary>
    static bool Keep(string path, MemoryStream content)
    {
        if (isSealed) return false;
        var beside = $"{path}.{Guid.NewGuid():N}";
        try
        {
            using (var file = File.Create(beside)) content.WriteTo(file);
            File.Move(beside, path, overwrite: true);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Info($"{path} is not kept: {e.Message}");
            try { File.Delete(beside); }    // a part of it would only fill the disk
            catch (Exception left) when (left is IOException or UnauthorizedAccessException) { }
            return false;
        }
    }

    /// <summary>Deletes what this run had nothing to do with, after it has made all that a start needs.</summary>
    public static void Tidy()
    {
        foreach (var file in Directory.GetFiles(all, "*", SearchOption.AllDirectories))
            if (!used.ContainsKey(file)) File.Delete(file);
    }
}
