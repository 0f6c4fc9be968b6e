using System.Globalization;
using System.Net.Http;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>
/// Brings the game's data to the release with which its server plays. It works beside the game, which looks at the state now and then.
/// </summary>
/// <param name="infoUrl">Where the server says which release that is.</param>
public sealed class VersionManager(string infoUrl) : IDisposable
{
    const int MaxParallelDownloads = 5, triesForList = 5;

    static readonly TimeSpan patience = TimeSpan.FromSeconds(10);

    readonly CancellationTokenSource ending = new();
    readonly List<DownloadTask> tasks = [];
    VersionDescriptor remoteVersion;

    /// <summary>The folder of the release to go on with; null for what came with the game.</summary>
    string? release;

    public VersionState CurrentState { get; private set; } = VersionState.INIT;

    public VersionError CurrentError { get; private set; } = VersionError.NOT_ERROR;

    /// <summary>The web page with the newest game; empty if the server names none.</summary>
    public string RemoteDownloadUrl => remoteVersion.downloadUrl;

    /// <summary>Bytes that have to come.</summary>
    public long TotalBytes { get; private set; }

    public long DownloadedBytes
    {
        get
        {
            lock (tasks) return tasks.Sum(static task => task.DownloadedBytes);
        }
    }

    /// <summary>Begins. A second try takes a new manager.</summary>
    public void StartCheck()
    {
        (CurrentError, CurrentState) = (VersionError.NOT_ERROR, VersionState.INIT_WAIT);
        _ = Task.Run(CheckAsync);
    }

    /// <summary>Lets the game read the new data. To be called when the update has finished, unless the player has left it.</summary>
    public Task UseRelease()
    {
        Content.Newer = release;
        return Task.Run(() => LocalStorage.KeepOnly(release));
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
            CurrentState = VersionState.ERROR;
        }
    }

    /// <returns>The state in which it ends.</returns>
    async Task<VersionState> UpdateAsync(CancellationToken cancel)
    {
        CurrentState = VersionState.GET_REMOTE_VERSION;
        remoteVersion = await RequestRemoteVersion(cancel);
        var number = remoteVersion.smallVersion;
        var age = Compare(remoteVersion.bigVersion, LoginHub.Version);

        // A server that is older than the game has data that this game can't read.
        if (number == "" || age < 0 || LocalStorage.IsRefused(number)) return Use(null, HashesIn(Content.Folder));
        if (age > 0) return VersionState.BIG_VERSION_UPDATE;

        if (LocalStorage.Installed is var (folder, list))
        {
            var difference = Compare(number, list.smallVersion);
            if (difference < 0) return VersionState.WAIT_SERVER_UPDATE;
            if (difference == 0 && AreSame(HashesIn(folder), HashesOf(list))) return Use(folder, HashesOf(list));
        }
        CurrentState = VersionState.GET_REMOTE_VERSION_DETAIL;
        list = await RequestRemoteFileList(number, cancel);
        CurrentState = VersionState.DOWNLOAD_NECESSARY;
        return Use(await UpdateNecessaryFiles(list, cancel), HashesOf(list));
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

    /// <summary>Fetches the list of a release from one server after the other, until one has it.</summary>
    static async Task<FileXmlParse> RequestRemoteFileList(string number, CancellationToken cancel)
    {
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
                LoggerHelper.Warning($"{address}: {e.Message}");
                await Task.Delay(DownloadTask.pause, cancel);
            }
        }
    }

    /// <summary>Puts a release together of what is there already and what has to come.</summary>
    /// <returns>Its folder.</returns>
    async Task<string> UpdateNecessaryFiles(FileXmlParse list, CancellationToken cancel)
    {
        var folder = LocalStorage.Unfinished(list.smallVersion);
        if (UserFiles.FreeBytes(folder) < list.fileTotalSpace) throw new IOException($"{list.fileTotalSpace} bytes don't fit on the disk");
        var cdns = new CdnChoice(UrlRewriter.CdnCount, static () => NetClock.Now);
        var missing = new List<(DownloadTask task, string path)>();
        var there = HashesIn(folder);
        foreach (var old in there.Keys.Except(list.files.Keys)) File.Delete(Path.Combine(folder, old));
        var known = new[] { Content.Newer, Content.Folder }.OfType<string>().Select(static root => (root, files: HashesIn(root))).ToArray();
        foreach (var (name, file) in list.files)
        {
            if (there.GetValueOrDefault(name) == file.version) continue;
            var path = Path.Combine(folder, name);
            if (Array.Find(known, place => place.files.GetValueOrDefault(name) == file.version).root is { } root)
            {
                Directory.CreateDirectory(Path.GetDirectoryName(path)!);
                File.Copy(Path.Combine(root, name), path, overwrite: true);
            }
            else
            {
                missing.Add((new(name, file, cdns), path));
                TotalBytes += file.size;
            }
        }
        lock (tasks) tasks.AddRange(missing.Select(static file => file.task));
        CurrentState = VersionState.DOWNLOAD_NECESSARY_LOOP;
        var pace = new ParallelOptions { MaxDegreeOfParallelism = MaxParallelDownloads, CancellationToken = cancel };
        await Parallel.ForEachAsync(missing, pace, static async (file, cancel) => await file.task.LoadAsync(file.path, cancel));
        return LocalStorage.Install(list);
    }

    /// <summary>Decides how to go on with a release, or with what came with the game.</summary>
    VersionState Use(string? folder, Dictionary<string, string> files)
    {
        release = folder;
        if (folder is null) LocalStorage.Retire();

        // Only the tables have not been read yet.
        var isRead = !AreSame(WithoutTables(HashesIn(Content.Newer ?? Content.Folder)), WithoutTables(files));
        return isRead ? VersionState.RESTART_APP : VersionState.UPDATE_FINISH;

        static Dictionary<string, string> WithoutTables(Dictionary<string, string> files) =>
            new(files.Where(static file => !file.Key.StartsWith("tables/", StringComparison.Ordinal)));
    }

    static bool AreSame(Dictionary<string, string> some, Dictionary<string, string> others) =>
        some.Count == others.Count && some.All(file => others.GetValueOrDefault(file.Key) == file.Value);

    static Dictionary<string, string> HashesOf(FileXmlParse list) =>
        list.files.ToDictionary(static file => file.Key, static file => file.Value.version);

    /// <summary>All data below a folder, with its hashes.</summary>
    static Dictionary<string, string> HashesIn(string root) =>
        FileXmlParse.folders.Select(folder => Path.Combine(root, folder)).Where(Directory.Exists)
            .SelectMany(static folder => Directory.GetFiles(folder, "*", SearchOption.AllDirectories))
            .Select(path => (path, name: Path.GetRelativePath(root, path).Replace('\\', '/')))
            .Where(static file => FileXmlParse.IsData(file.name))
            .ToDictionary(static file => file.name, static file => FileXmlParse.HashOf(File.ReadAllBytes(file.path)));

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
