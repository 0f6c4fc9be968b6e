using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>
/// Keeps releases of the game's data, for each server its own. A release gets its name by one rename, once all of it is there; under any
/// other name it is unfinished. So there is either the old one or the new one, whenever the game or the computer stops.
/// </summary>
public static class LocalStorage
{
    const string unfinished = ".new", dataFolder = "Data", refused = "UnreadableRelease", spoilt = "SpoiltRelease";

    /// <summary>The folder for the data of the server on which the game plays.</summary>
    public static string DataRoot
    {
        get
        {
            var server = new Uri(LoginHub.ServiceAddress);
            var name = string.Concat(server.Host.Select(static letter => char.IsAsciiLetterOrDigit(letter) ? letter : '_'));
            return Path.Combine(UserFiles.Folder, dataFolder, $"{name}-{server.Port}");
        }
    }

    /// <summary>Where a release is put together.</summary>
    public static string Unfinished(string smallVersion) => FolderOf(smallVersion) + unfinished;

    /// <summary>Another version of the game could not read the data, so the name says for which one it is.</summary>
    static string FolderOf(string smallVersion) => Path.Combine(DataRoot, $"{LoginHub.Version}-{smallVersion}");

    /// <summary>The newest release for this version of the game that is whole. Null if there is none.</summary>
    public static (string folder, FileXmlParse list)? Installed
    {
        get
        {
            if (!Directory.Exists(DataRoot)) return null;
            (string folder, FileXmlParse list)? newest = null;
            foreach (var folder in Directory.GetDirectories(DataRoot, LoginHub.Version + "-*"))
                if (!folder.EndsWith(unfinished, StringComparison.Ordinal) && ListOf(folder) is { } list
                    && (newest is not { } other || VersionManager.Compare(list.smallVersion, other.list.smallVersion) > 0))
                    newest = (folder, list);
            return newest;
        }
    }

    /// <summary>The list of the release that the game reads; null if it reads what came with it.</summary>
    public static FileXmlParse? ReadLocalFileList() => Content.Newer is { } folder ? ListOf(folder) : null;

    /// <summary>The number of that release, or nothing.</summary>
    public static string LocalSmallVersion => ReadLocalFileList()?.smallVersion ?? "";

    /// <summary>The data that really lies below a folder.</summary>
    public static FileXmlParse FilesIn(string root)
    {
        var list = new FileXmlParse();
        foreach (var path in FileXmlParse.folders.Select(folder => Path.Combine(root, folder)).Where(Directory.Exists)
            .SelectMany(static folder => Directory.GetFiles(folder, "*", SearchOption.AllDirectories)))
        {
            var name = Path.GetRelativePath(root, path).Replace('\\', '/');
            if (!FileXmlParse.IsData(name)) continue;
            var content = File.ReadAllBytes(path);
            list.files[name] = new(FileXmlParse.HashOf(content), size: 0, (uint)content.Length);
        }
        return list;
    }

    /// <summary>
    /// The list of a release; null if a file is missing or cut off, as after a power cut. Texts that the player doesn't read may still be
    /// those of the release before.
    /// </summary>
    static FileXmlParse? ListOf(string folder)
    {
        try
        {
            var list = FileXmlParse.ReadBytes(File.ReadAllBytes(Path.Combine(folder, FileXmlParse.fileName)));
            return list.files.All(file => LocalizationHelpers.IsForOthers(file.Key)
                || (new FileInfo(Path.Combine(folder, file.Key)) is { Exists: true } info && info.Length == file.Value.spaceSize))
                ? list : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException) { return null; }
    }

    /// <summary>Lets a release that is all there take the place of the one before.</summary>
    /// <returns>Its folder.</returns>
    public static string Install(FileXmlParse list)
    {
        var (from, to) = (Unfinished(list.smallVersion), FolderOf(list.smallVersion));
        WholeFile.Write(Path.Combine(from, FileXmlParse.fileName), list.Write());
        if (Directory.Exists(to)) Directory.Delete(to, recursive: true);    // it was broken
        Directory.Move(from, to);
        return to;
    }

    /// <summary>Lets the next start begin with what came with the game. Until then the data in use can still be read.</summary>
    public static void Retire()
    {
        if (!Directory.Exists(DataRoot)) return;
        foreach (var folder in Directory.GetDirectories(DataRoot)) File.Delete(Path.Combine(folder, FileXmlParse.fileName));
    }

    /// <summary>
    /// Goes back to what came with the game, since the game can't begin with a release. The next one may be better; the same one only if
    /// this disk has spoilt it, as a power cut does. Where that happens twice, the game would only fetch it and start again for ever.
    /// </summary>
    public static void Refuse(string folder)
    {
        Settings.Set(IsAsPublished(folder) || Settings.GetText(spoilt) == folder ? refused : spoilt, folder);
        Settings.Flush();    // the next start may begin before this one has ended
        Retire();
    }

    static bool IsAsPublished(string folder)
    {
        try
        {
            var here = FilesIn(folder);
            return ListOf(folder) is { } list
                && list.files.All(file => LocalizationHelpers.IsForOthers(file.Key) || here.Has(file.Key, file.Value));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return false; }
    }

    public static bool IsRefused(string smallVersion) => Settings.GetText(refused) == FolderOf(smallVersion);

    /// <summary>Lets the game read the newest release of its server that it has. To be called before anything is read.</summary>
    public static void UseInstalled()
    {
        Content.Newer = null;
        var isThere = Directory.Exists(Path.Combine(UserFiles.Folder, dataFolder));
        if (isThere && GameLauncher.UnusableFile() is null && GameLauncher.needUpdate) Content.Newer = Installed?.folder;
    }

    /// <summary>Removes all releases but one, finished or not.</summary>
    public static void KeepOnly(string? folder)
    {
        if (!Directory.Exists(DataRoot)) return;
        foreach (var other in Directory.GetDirectories(DataRoot))
        {
            if (other == folder) continue;
            try { Directory.Delete(other, recursive: true); }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                LoggerHelper.Warning($"Old data stays in {other}: {e.Message}");
            }
        }
    }
}
