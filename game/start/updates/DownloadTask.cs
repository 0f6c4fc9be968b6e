using System.IO.Compression;
using System.Net;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Fetches one file of a release. What comes is only kept if it is the file that the list promises.</summary>
/// <param name="folder">Where the release lies or is put together.</param>
sealed class DownloadTask(string name, VersionFile file, string folder, CdnChoice cdns)
{
    /// <summary>How often a server may fail before another one is asked, or the player.</summary>
    const int triesPerServer = 6;

    static readonly TimeSpan longest = TimeSpan.FromMinutes(5), look = TimeSpan.FromMilliseconds(100);

    /// <summary>The wait after a failure.</summary>
    internal static TimeSpan pause { get; set; } = TimeSpan.FromSeconds(1);

    WebRequest? request;

    public string name { get; } = name;

    /// <summary>Bytes that have to come.</summary>
    public long size => file.size;

    /// <summary>Those that have come so far.</summary>
    public long DownloadedBytesNow => request is { } running ? Math.Min(running.receivedBytes, size) : 0;

    /// <exception cref="HttpRequestException">No server has the file, or none that is whole.</exception>
    /// <exception cref="IOException">It can't be written.</exception>
    public async Task LoadAsync(CancellationToken cancel)
    {
        for (var failCount = 0; ;)
        {
            var cdn = cdns.currentCdn;
            try
            {
                if (await AskAsync(cdn, cancel) is not { } archive) continue;    // another server is faster
                WholeFile.Write(Path.Combine(folder, name), Unpack(archive));
                return;
            }
            catch (Exception e) when (e is HttpRequestException or TimeoutException or InvalidDataException)
            {
                LoggerHelper.Warning($"{name} did not come from {UrlRewriter.CdnUrl(cdn)}: {e.Message}");
                Report(cdn, e.Message);
                if (++failCount >= triesPerServer * UrlRewriter.CdnCount)
                    throw new HttpRequestException($"{name} does not come: {e.Message}", e);
                if (failCount % triesPerServer == 0) cdns.Leave(cdn);
                await Task.Delay(pause, cancel);
            }
        }
    }

    /// <summary>Waits for the archive with the file; null if it is better to ask another server.</summary>
    async Task<byte[]?> AskAsync(int cdn, CancellationToken cancel)
    {
        var start = NetClock.Now;
        using var asked = request = new($"{UrlRewriter.ResourceUrl(cdn)}/{file.version}/{name}", null);
        while (!asked.isDone)
        {
            await Task.WhenAny(asked.reply, Task.Delay(look, cancel));
            cancel.ThrowIfCancellationRequested();
            var elapsed = NetClock.Now - start;
            if (elapsed > longest.TotalSeconds) throw new TimeoutException("It takes too long");
            if (!asked.isDone && cdns.FindsFaster(cdn, size, asked.receivedBytes, elapsed)) return null;
        }
        var archive = await asked.reply;
        cdns.Loaded(cdn, archive.Length, NetClock.Now - start);
        return archive;
    }

    /// <summary>Takes the one file out of its archive, whatever it is called there, and no more than the list says.</summary>
    byte[] Unpack(byte[] archive)
    {
        using var zip = new ZipArchive(new MemoryStream(archive));
        if (zip.Entries is not [var entry]) throw new InvalidDataException("The archive has to hold one file");
        var content = new byte[file.spaceSize];
        using var stream = entry.Open();
        if (stream.ReadAtLeast(content, content.Length, throwOnEndOfStream: false) < content.Length || stream.ReadByte() >= 0
            || FileXmlParse.HashOf(content) != file.version) throw new InvalidDataException("It is not the file that the list names");
        return content;
    }

    /// <summary>Tells those who run the servers, without waiting for an answer.</summary>
    static void Report(int cdn, string reason) => _ = Task.Run(async () =>
    {
        try
        {
            var addresses = await Dns.GetHostAddressesAsync(new Uri(UrlRewriter.CdnUrl(cdn)).Host);
            using var report = new WebRequest($"{LoginHub.ServiceAddress}/log/cdn?type={cdn}&reason={Uri.EscapeDataString(reason)}"
                + $"&param1=0&param={Uri.EscapeDataString(string.Concat(addresses.Select(static address => address + "|")))}", null);
            await report.reply.WaitAsync(longest);
        }
        catch (Exception e) { LoggerHelper.Info("A failed download could not be reported: " + e.Message); }
    });
}
