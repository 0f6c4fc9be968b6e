namespace Varnhold.Skerrywar;

/// <summary>The levels whose islands are wanted. Several are laid out at once on worker threads, the most urgent first.</summary>
public sealed class IslandGenerationQueue
{
    /// <summary>So many starts may fail in a frame; the next frame tries again.</summary>
    const int failuresPerStep = 4;

    static readonly DebugChannelGroup debugChannel = new("IslandGenerationQueue");

    /// <summary>The most threads that work at once. Two processors are left to the game.</summary>
    public static int maxThreads { get; } = Math.Clamp(Environment.ProcessorCount - 2, 1, 7);

    readonly List<IslandProxy> generateQueue = new(16), activeWorkers = new(maxThreads), buildQueue = new(16);

    /// <summary>Whether the workers may work.</summary>
    public bool running { get; private set; }

    public IslandGenerationQueue() =>
        Log.Info($"Logical cores available: {Environment.ProcessorCount}, allowing {maxThreads} threads for island generation");

    public int Count => generateQueue.Count + activeWorkers.Count + buildQueue.Count;

    public bool HasPending => Count > 0;

    public void Enqueue(IslandProxy proxy)
    {
        if (proxy.state == IslandProxy.ProxyState.Ready || generateQueue.Contains(proxy)
            || activeWorkers.Contains(proxy) || buildQueue.Contains(proxy)) return;
        generateQueue.Add(proxy);
        proxy.SetState(IslandProxy.ProxyState.GenerateQueue);
        generateQueue.Sort();
    }

    /// <summary>Whether the player waits for an island whose turn has not come.</summary>
    public bool isAwaited => buildQueue.Exists(static proxy => proxy.requested);

    public IslandProxy? TakeNextToBuild()
    {
        if (buildQueue.Count == 0) return null;
        var next = buildQueue[0];
        buildQueue.RemoveAt(0);
        return next;
    }

    /// <summary>Takes what the workers have finished, and gives them more. To be called once a frame.</summary>
    public void Step()
    {
        if (CollectFinished())
        {
            generateQueue.Sort();
            buildQueue.Sort();
        }
        for (var failures = 0; failures < failuresPerStep && activeWorkers.Count < maxThreads && generateQueue.Count > 0;)
            if (!TryStartNext()) failures++;
        if (HasPending)
            OnScreenDebug.Show(debugChannel, 0, 1, DebugVerbosity.Quiet,
                $"waiting {generateQueue.Count}, being laid out {activeWorkers.Count}, waiting to be built {buildQueue.Count}");
    }

    bool CollectFinished()
    {
        var any = false;
        for (var i = activeWorkers.Count - 1; i >= 0; i--)
        {
            var proxy = activeWorkers[i];
            if (!proxy.worker!.IsFinished) continue;
            any = true;
            activeWorkers.RemoveAt(i);
            if (proxy.worker.exception is { } exception) proxy.StartAnew(exception.Message);
            else if (!proxy.layout!.solved) proxy.StartAnew(proxy.layout.message);
            else
            {
                proxy.SetState(IslandProxy.ProxyState.BuildQueue);
                buildQueue.Add(proxy);
            }
        }
        return any;
    }

    bool TryStartNext()
    {
        var proxy = generateQueue[0];
        generateQueue.RemoveAt(0);
        proxy.SetState(IslandProxy.ProxyState.Generating);
        try
        {
            proxy.worker!.Start(IslandGenerator.GenerateLayout(proxy.layout!), proxy.layout!.name);
            activeWorkers.Add(proxy);
            return true;
        }
        catch (Exception e)
        {
            proxy.SetState(IslandProxy.ProxyState.None);
            generateQueue.Add(proxy);
            Log.Exception(e, proxy);
            return false;
        }
    }

    public void Pause()
    {
        running = false;
        foreach (var proxy in activeWorkers) proxy.worker!.Pause();
    }

    public void Resume()
    {
        running = true;
        foreach (var proxy in activeWorkers) proxy.worker!.Resume();
    }

    public void StopAll()
    {
        foreach (var proxy in activeWorkers) proxy.StopWorker();
        foreach (var proxy in activeWorkers) proxy.worker!.Stop(wait: true);
        Clear();
    }

    /// <summary>Stops all workers as StopAll does, but over frames instead of waiting for them.</summary>
    public IEnumerator StopAllSequence()
    {
        foreach (var proxy in activeWorkers) proxy.StopWorker();
        do yield return null;
        while (activeWorkers.Exists(proxy => !proxy.worker!.IsFinished));
        Clear();
    }

    void Clear()
    {
        generateQueue.Clear();
        activeWorkers.Clear();
        buildQueue.Clear();
    }
}
