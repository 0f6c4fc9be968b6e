using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace Engine;

/// <summary>
/// Keeps what takes long to make and is the same at each start, such as painted pictures and finished sounds. It is made when the game is
/// built, in a folder beside the program; whatever has changed since is made anew when it is next needed. Each file is named after all
/// that it follows from, the code included, so that none is ever out of date. They may be deleted at any time.
/// </summary>
static class MadeFiles
{
    static readonly string folder = Open();

    /// <summary>Finds the folder for what this code makes. That of older code goes.</summary>
    static string Open()
    {
        var all = Path.Combine(AppContext.BaseDirectory, "made");
        var own = Path.Combine(all, typeof(MadeFiles).Module.ModuleVersionId.ToString("N"));
        try
        {
            if (Directory.Exists(all) && !Directory.Exists(own)) Directory.Delete(all, recursive: true);
            Directory.CreateDirectory(own);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Info($"Nothing is kept: {e.Message}"); }
        return own;
    }

    /// <param name="origin">All that the thing follows from, besides the code.</param>
    /// <param name="read">Takes over what was made before.</param>
    /// <param name="make">Makes it, and writes down what is to be read the next time. False if that must not be kept.</param>
    public static void Load(string origin, Action<BinaryReader> read, Func<BinaryWriter, bool> make)
    {
        var path = Path.Combine(folder, Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(origin)))[..32]);
        try
        {
            if (File.Exists(path))
            {
                using var reader = new BinaryReader(new BrotliStream(File.OpenRead(path), CompressionMode.Decompress));
                read(reader);
                return;
            }
        }
        catch (Exception e) { Log.Warning($"{path} is made anew: {e.Message}"); }

        using var content = new MemoryStream();
        using (var writer = new BinaryWriter(new BrotliStream(content, CompressionLevel.Optimal, leaveOpen: true)))
            if (!make(writer)) return;
        Keep(path, content.ToArray());
    }

    /// <summary>The file is whole as soon as it has its name, also when several programs make it at once.</summary>
    static void Keep(string path, byte[] content)
    {
        var beside = $"{path}.{Environment.ProcessId}";
        try
        {
            File.WriteAllBytes(beside, content);
            File.Move(beside, path, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Info($"{path} is not kept: {e.Message}"); }
    }
}
