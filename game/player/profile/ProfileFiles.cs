using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Varnhold.Skerrywar.ProfileInternals;

/// <summary>Keeps what belongs to the player on this machine, with one readable file for each record.</summary>
static class ProfileFiles
{
    static Task writer = Task.CompletedTask;

    static ProfileFiles() => AppDomain.CurrentDomain.ProcessExit += static (_, _) => Flush();

    public static string PathOf(string name) => Path.Combine(UserFiles.Folder, "profile", name + ".json");

    /// <summary>Where the state before the last one lies.</summary>
    static string Earlier(string path) => path + ".earlier";

    /// <summary>Writes the present state of a record. This happens on another thread, so nobody waits for the disk.</summary>
    public static void Save<T>(string name, T record, JsonTypeInfo<T> format)
    {
        var (path, content) = (PathOf(name), JsonSerializer.SerializeToUtf8Bytes(record, format));
        var isPlaying = DataManager.Player is not null;    // until then the game's start tells of a full disk
        writer = writer.ContinueWith(_ =>
        {
            try
            {
                if (File.Exists(path)) File.Copy(path, Earlier(path), overwrite: true);
                WholeFile.Write(path, content);
            }
            catch (Exception e)
            {
                LoggerHelper.Error($"Can't write {path}: {e.Message}", isShowStack: false);
                Profile.isLossUntold |= isPlaying;
            }
        }, TaskScheduler.Default);
    }

    public static void Delete(string name)
    {
        Flush();
        try
        {
            File.Delete(PathOf(name));
            File.Delete(Earlier(PathOf(name)));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            LoggerHelper.Error($"Can't delete {PathOf(name)}: {e.Message}", isShowStack: false);
        }
    }

    /// <summary>Waits until everything is on the disk.</summary>
    public static void Flush() => writer.Wait();

    /// <summary>Reads a record. A file that can't be read is set aside, and the state before it takes its place.</summary>
    /// <returns>Null if there is no file, or none that can be read.</returns>
    public static T? Load<T>(string name, JsonTypeInfo<T> format) where T : class
    {
        var path = PathOf(name);
        Flush();
        if (!File.Exists(path)) return null;
        if (Read(path, format) is { } record) return record;
        try { LoggerHelper.Error($"{path} is kept as {WholeFile.SetAside(path)}", isShowStack: false); }
        catch (Exception e) { LoggerHelper.Error($"{path} can't be set aside either: {e.Message}", isShowStack: false); }
        if (File.Exists(Earlier(path)) && Read(Earlier(path), format) is { } earlier)
        {
            try { File.Move(Earlier(path), path, overwrite: true); }    // a copy might find no room, and the next start nothing whole
            catch (Exception e) { LoggerHelper.Error($"Can't write {path}: {e.Message}", isShowStack: false); }
            return earlier;
        }
        // later, since at the start there is nothing yet that could show it
        GameMaster.PostToMainThread(() => Profile.ShowLoadFailed(name));
        return null;
    }

    static T? Read<T>(string path, JsonTypeInfo<T> format) where T : class
    {
        try { return JsonSerializer.Deserialize(File.ReadAllBytes(path), format) ?? throw new InvalidDataException("Nothing is in it"); }
        catch (Exception e)
        {
            LoggerHelper.Error($"Can't read {path}: {e.Message}", isShowStack: false);
            return null;
        }
    }
}
