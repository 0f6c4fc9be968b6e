using System.Globalization;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>
/// Brings the game's data to the release with which its server plays. It works beside the game, which looks at the state now and then.
/// A release is put together of files that lie here already and of those that have to come.
/// </summary>
/// <param name="infoUrl">Where the server says which release that is.</param>
public sealed class VersionManager(string infoUrl) : IDisposable
{
    const int triesForList = 5;

    static readonly TimeSpan patience = TimeSpan.FromSeconds(10);

    readonly CancellationTokenSource ending = new();

    /// <summary>What came with the game, what it reads now, and what its server plays with.</summary>
    VersionDescriptor appVersion, localVersion, remoteVersion;

    /// <summary>The files of the three.</summary>
    FileXmlParse packageFiles = new(), localFiles = new(), remoteFiles = new();

    /// <summary>Files that are taken over from what lies here, and how many of them are in their place.</summary>
    readonly List<(string name, string source)> releaseList = [];
    int releaseIndex;

    /// <summary>Files that have to come before the game can begin.</summary>
    readonly List<string> necessaryFiles = [];

    DownloadGroup? downloads;

    /// <summary>The folder of the release to go on with; null for what came with the game.</summary>
    string? release;

    public VersionState CurrentState { get; private set; } = VersionState.INIT;

    public VersionError CurrentError { get; private set; } = VersionError.NOT_ERROR;

    /// <summary>The web page with the newest game; empty if the server names none.</summary>
    public string RemoteDownloadUrl => remoteVersion.downloadUrl;

    /// <summary>How many of the files that lie here have been taken over.</summary>
    public (int released, int total) GetReleaseProgress() => (releaseIndex, releaseList.Count);

    /// <summary>Bytes that have to come.</summary>
    public long TotalBytes => downloads?.totalBytes ?? 0;

    public long DownloadedBytes => downloads?.DownloadedBytes ?? 0;

    /// <summary>Begins. A second try takes a new manager.</summary>
    public void StartCheck()
    {
        (CurrentError, CurrentState) = (VersionError.NOT_ERROR, VersionState.INIT_WAIT);
        _ = Task.Run(CheckAsync);
    }

    /// <summary>Lets the game read the new data. To be called when the update has finished, unless the player has left it.</summary>
    /// <returns>Ends when all is there, also what the player can do without for now.</returns>
    public Task UseRelease()
    {
        Content.Newer = release;
        return Task.Run(() =>
        {
            LocalStorage.KeepOnly(release);
            return release is null ? Task.CompletedTask : UpdateRemainFiles(release, ending.Token);
        });
    }

    public void Dispose() => ending.Cancel();

    async Task CheckAsync()
    {
        try { CurrentState = await UpdateAsync(ending.Token); }
        catch (OperationCanceledException) when (ending.IsCancellationRequested) { }
        catch (Exception e)
        {
            LoggerHelper.Error("The game's data could not be updated: " + e.Message, isShowStack: false);
            CurrentError = e switch
            {
                HttpRequestException or TimeoutException => VersionError.NETWORK_ERROR,
                IOException or UnauthorizedAccessException => VersionError.SDCARD_FULL,
                _ => VersionError.INTERNAL_ERROR,
            };
            // On a full disk an unfinished release would leave the player no room for what he wins.
            if (CurrentError == VersionError.SDCARD_FULL) LocalStorage.KeepOnly(Content.Newer);
            CurrentState = VersionState.ERROR;
        }
    }

    /// <returns>The state in which it ends.</returns>
    async Task<VersionState> UpdateAsync(CancellationToken cancel)
    {
        InitLists();
        CurrentState = VersionState.GET_REMOTE_VERSION;
        remoteVersion = await RequestRemoteVersion(cancel);
        var next = CompareVersions();
        if (next == VersionState.UPDATE_FINISH) return FinishNecessary(null, packageFiles);
        if (next != VersionState.GET_REMOTE_VERSION_DETAIL) return next;

        CurrentState = next;
        // The release that the game reads already is at most mended, where it lies.
        var inUse = remoteFiles.smallVersion == remoteVersion.smallVersion ? Content.Newer : null;
        if (inUse is null) remoteFiles = await RequestRemoteFileList(cancel);
        else if (AreSame(localFiles, remoteFiles, IsNecessary)) return FinishNecessary(inUse, remoteFiles);
        var folder = inUse ?? LocalStorage.Unfinished(remoteFiles.smallVersion);
        ReleaseInternalRes(folder);
        ReleaseFiles(folder);
        await UpdateNecessaryFiles(folder, cancel);
        return FinishNecessary(inUse ?? LocalStorage.Install(remoteFiles), remoteFiles);
    }

    /// <summary>Looks at what there is on this computer.</summary>
    void InitLists()
    {
        packageFiles = LocalStorage.FilesIn(Content.Folder);
        localFiles = Content.Newer is { } folder ? LocalStorage.FilesIn(folder) : packageFiles;
        remoteFiles = LocalStorage.ReadLocalFileList() ?? new();    // the server may still have the same release
        appVersion = new(LoginHub.Version, packageFiles.smallVersion, "");
        localVersion = appVersion with { smallVersion = remoteFiles.smallVersion };
    }

    async Task<VersionDescriptor> RequestRemoteVersion(CancellationToken cancel)
    {
        using var request = new WebRequest(infoUrl, null);
        await request.reply.WaitAsync(patience, cancel);
        if (ServiceReply.Read(request.text, "Remote Config", out var data) != ServiceReply.Outcome.Success)
            throw new HttpRequestException("The server doesn't say what data it has");
        var number = Text("smallVersion");
        if (number != "" && !FileXmlParse.IsNumber(number)) throw new InvalidDataException($"\"{number}\" is no number of a release");
        UrlRewriter.SetCdnList(data.GetValueOrDefault("cdn") is List<object?> { Count: > 0 } servers
            ? [.. servers.Select(static server => server?.ToString() ?? "")] : [LoginHub.ServiceAddress]);
        return new(Text("bigVersion"), number, Text("downloadUrl"));

        string Text(string name) => data.GetValueOrDefault(name)?.ToString() ?? "";
    }

    /// <summary>Decides how to go on. The update is over at once if the server has nothing that this game can read.</summary>
    VersionState CompareVersions()
    {
        LoggerHelper.Info($"The server has {remoteVersion.VersionText}, the game is {appVersion.VersionText}, "
            + $"and its data is {localVersion.VersionText}");
        var (number, age) = (remoteVersion.smallVersion, Compare(remoteVersion.bigVersion, appVersion.bigVersion));
        if (number == "" || age < 0 || LocalStorage.IsRefused(number)) return VersionState.UPDATE_FINISH;
        if (age > 0) return VersionState.BIG_VERSION_UPDATE;
        return Compare(number, localVersion.smallVersion) < 0 ? VersionState.WAIT_SERVER_UPDATE : VersionState.GET_REMOTE_VERSION_DETAIL;
    }

    /// <summary>Fetches the list of the release from one server after the other, until one has it.</summary>
    async Task<FileXmlParse> RequestRemoteFileList(CancellationToken cancel)
    {
        var number = remoteVersion.smallVersion;
        for (var attempt = 0; ; attempt++)
        {
            var address = $"{UrlRewriter.CdnUrl(attempt % UrlRewriter.CdnCount)}/{number}/{FileXmlParse.fileName}";
            try
            {
                using var request = new WebRequest(address, null);
                var list = FileXmlParse.ReadBytes(await request.reply.WaitAsync(patience, cancel));
                return list.smallVersion == number ? list : throw new InvalidDataException($"This is release {list.smallVersion}");
            }
            catch (Exception e) when (attempt < triesForList * UrlRewriter.CdnCount - 1
                && e is HttpRequestException or TimeoutException or InvalidDataException)
            {
                LoggerHelper.Warning($"{address} did not come: {e.Message}");
                await Task.Delay(DownloadTask.pause, cancel);
            }
        }
    }

    /// <summary>Finds out which files lie here, since they came with the game or an earlier release, and which have to come.</summary>
    void ReleaseInternalRes(string folder)
    {
        CurrentState = VersionState.RELEASE_INTERNAL_RES;
        var space = remoteFiles.fileTotalSpace;
        if (UserFiles.FreeBytes(folder) < space) throw new IOException($"{space} bytes don't fit on the disk");
        var done = LocalStorage.FilesIn(folder);    // by an update that was broken off
        foreach (var old in done.files.Keys.Except(remoteFiles.files.Keys)) File.Delete(Path.Combine(folder, old));
        foreach (var (name, file) in remoteFiles.files)
        {
            var canBeOlder = !IsNecessary(name) && Content.Has(name);
            if (done.Has(name, file) || (canBeOlder && done.files.ContainsKey(name))) continue;
            if (packageFiles.Has(name, file)) releaseList.Add((name, Path.Combine(Content.Folder, name)));
            else if (localFiles.Has(name, file) || canBeOlder) releaseList.Add((name, Content.FullPath(name)));
            else necessaryFiles.Add(name);
        }
    }

    /// <summary>Takes over those that lie here.</summary>
    void ReleaseFiles(string folder)
    {
        CurrentState = VersionState.RELEASE_INTERNAL_RES_LOOP;
        foreach (var (name, source) in releaseList)
        {
            var path = Path.Combine(folder, name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, File.ReadAllBytes(source));    // a copy would take along that nobody may write to it
            releaseIndex++;
        }
    }

    async Task UpdateNecessaryFiles(string folder, CancellationToken cancel)
    {
        CurrentState = VersionState.DOWNLOAD_NECESSARY;
        downloads = GroupOf(necessaryFiles, folder);
        CurrentState = VersionState.DOWNLOAD_NECESSARY_LOOP;
        await downloads.LoadAsync(cancel);
    }

    /// <summary>Decides how to go on with a release, or with what came with the game.</summary>
    VersionState FinishNecessary(string? folder, FileXmlParse files)
    {
        release = folder;
        if (folder is null) LocalStorage.Retire();
        var needRestart = !AreSame(ReadWith(localFiles), ReadWith(files), IsRead);
        return needRestart ? VersionState.RESTART_APP : VersionState.UPDATE_FINISH;
    }

    /// <summary>All that the game reads with a release: its folders, and the others as they came with the game.</summary>
    FileXmlParse ReadWith(FileXmlParse release)
    {
        var all = new FileXmlParse();
        var folders = release.files.Keys.Select(FolderOf).ToHashSet();
        foreach (var (name, file) in release.files.Concat(packageFiles.files.Where(file => !folders.Contains(FolderOf(file.Key)))))
            all.files.Add(name, file);
        return all;

        static string FolderOf(string name) => name[..name.IndexOf('/')];
    }

    /// <summary>Fetches the rest while the player is at sea. Until then older files do. If it fails, the next start tries again.</summary>
    async Task UpdateRemainFiles(string folder, CancellationToken cancel)
    {
        var here = LocalStorage.FilesIn(folder);
        var remainFiles = remoteFiles.files.Where(file => !here.Has(file.Key, file.Value)).Select(static file => file.Key).ToList();
        if (remainFiles.Count == 0) return;
        CurrentState = VersionState.DOWNLOAD_FILE_FROM_GAME_LOOP;
        try { await GroupOf(remainFiles, folder).LoadAsync(cancel); }
        catch (Exception e) when (e is HttpRequestException or IOException or UnauthorizedAccessException)
        {
            LoggerHelper.Warning("Texts in other languages stay as they were: " + e.Message);
        }
        CurrentState = VersionState.UPDATE_FINISH;
    }

    DownloadGroup GroupOf(IEnumerable<string> names, string folder)
    {
        var cdns = new CdnChoice(UrlRewriter.CdnCount, static () => NetClock.Now);
        return new([.. names.Select(name => new DownloadTask(name, remoteFiles.files[name], folder, cdns))]);
    }

    /// <summary>Whether the game can't begin without a file.</summary>
    static bool IsNecessary(string name) => !LocalizationHelpers.IsForOthers(name);

    /// <summary>Whether the game has read a file before the update ends. It reads its tables after that.</summary>
    static bool IsRead(string name) => IsNecessary(name) && !name.StartsWith("tables/", StringComparison.Ordinal);

    /// <summary>Whether two lists have the same files, as far as they matter.</summary>
    static bool AreSame(FileXmlParse some, FileXmlParse others, Func<string, bool> matters) =>
        some.files.Keys.Count(matters) == others.files.Keys.Count(matters)
        && some.files.All(file => !matters(file.Key) || others.Has(file.Key, file.Value));

    /// <summary>Compares versions such as 1.9 and 1.10, number by number.</summary>
    internal static int Compare(string version, string other)
    {
        var (numbers, others) = (Numbers(version), Numbers(other));
        for (var i = 0; i < Math.Max(numbers.Length, others.Length); i++)
            if (numbers.ElementAtOrDefault(i).CompareTo(others.ElementAtOrDefault(i)) is var order and not 0) return order;
        return 0;

        static int[] Numbers(string version) => [.. version.Split('.')
            .Select(static part => int.TryParse(part, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0)];
    }
}
