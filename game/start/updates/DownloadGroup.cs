namespace Varnhold.Skerrywar;

/// <summary>Files of a release that are fetched together, a few of them at a time.</summary>
sealed class DownloadGroup(IReadOnlyCollection<DownloadTask> waitingQueue)
{
    const int MaxParallelDownloads = 5;

    readonly List<DownloadTask> activeDownloads = [];
    long completedBytes;
    int completedCount;

    /// <summary>Bytes that have to come.</summary>
    public long totalBytes { get; } = waitingQueue.Sum(static task => task.size);

    /// <summary>Those that have come so far.</summary>
    public long DownloadedBytes
    {
        get
        {
            lock (activeDownloads) return completedBytes + activeDownloads.Sum(static task => task.DownloadedBytesNow);
        }
    }

    /// <summary>Ends when all files are there, or as soon as one can't be had.</summary>
    public Task LoadAsync(CancellationToken cancel) => Parallel.ForEachAsync(
        waitingQueue, new ParallelOptions { MaxDegreeOfParallelism = MaxParallelDownloads, CancellationToken = cancel }, LoadAsync);

    async ValueTask LoadAsync(DownloadTask task, CancellationToken cancel)
    {
        lock (activeDownloads) activeDownloads.Add(task);
        await task.LoadAsync(cancel);
        lock (activeDownloads)
        {
            activeDownloads.Remove(task);
            completedBytes += task.size;
            completedCount++;
            ReportProgress(task);
        }
    }

    /// <summary>Tells the log which file has come, for whoever wonders why an update takes long.</summary>
    void ReportProgress(DownloadTask task) =>
        LoggerHelper.Info($"{task.name} is there: {completedCount} of {waitingQueue.Count} files, {completedBytes} of {totalBytes} bytes",
            isShowStack: false);
}
