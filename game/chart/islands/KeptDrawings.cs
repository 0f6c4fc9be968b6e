using System.Security.Cryptography;
using System.Text;

namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Keeps what takes long to draw for the next start, in files beside the player's own. Each file is named after all that its drawing
/// follows from, the code included, so that none is ever out of date. They may be deleted at any time.
/// </summary>
static class KeptDrawings
{
    const int most = 300;

    static readonly string hand = $"{typeof(KeptDrawings).Module.ModuleVersionId}{typeof(Brush).Module.ModuleVersionId}";

    static readonly Lock tidying = new();
    static string? tidied;

    static string Folder => Path.Combine(UserFiles.Folder, "drawings");

    /// <param name="origin">All that the drawing follows from.</param>
    /// <param name="read">Takes over a drawing that was kept. False if it makes no sense.</param>
    /// <param name="draw">Makes it anew, and tells what to keep of it.</param>
    public static void Load(string origin, Func<ReadOnlySpan<byte>, bool> read, Func<byte[]> draw)
    {
        var path = Path.Combine(Folder, Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(hand + origin)))[..32]);
        try
        {
            if (File.Exists(path) && read(File.ReadAllBytes(path))) return;
        }
        catch (Exception e) { Log.Warning($"{path} is drawn anew: {e.Message}"); }
        var drawing = draw();
        try
        {
            Tidy();
            WholeFile.Write(path, drawing);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Warning($"{path} is not kept: {e.Message}"); }
    }

    /// <summary>Deletes the oldest drawings, once a start.</summary>
    static void Tidy()
    {
        lock (tidying)
        {
            if (tidied == Folder) return;
            tidied = Folder;
            if (!Directory.Exists(Folder)) return;
            foreach (var file in new DirectoryInfo(Folder).GetFiles().OrderByDescending(static file => file.LastWriteTimeUtc).Skip(most))
                file.Delete();
        }
    }
}
