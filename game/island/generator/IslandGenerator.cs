namespace Varnhold.Skerrywar;

/// <summary>Makes islands: lays them out on worker threads and builds them here, a little every frame.</summary>
public sealed class IslandGenerator : Component
{
    /// <summary>Milliseconds of building in a frame: beside what else goes on, and while the player waits for the island.</summary>
    const float quietBudgetMs = 2.5f, urgentBudgetMs = 14;

    static readonly DebugChannelGroup debugChannel = new("IslandGenerator", firstAutoChannel: 1000);
    static readonly List<object> buildBlockers = [], generationBlockers = [];

    /// <summary>The game's only generator.</summary>
    public static IslandGenerator? instance { get; private set; }

    /// <summary>The object below which islands hang.</summary>
    public Transform islandContainer = null!;

    readonly IslandGenerationQueue queue = new();

    IEnumerator? buildRoutine;
    IslandProxy? currentProxy;

    /// <summary>Whether somebody still waits for an island.</summary>
    public bool isBusy => queue.HasPending || currentProxy is not null;

    // Battles and menus may hold the generator up, also before there is one

    public static bool IsBuildingBlocked => HasLiving(buildBlockers);

    /// <param name="build">No island is built as long as it blocks.</param>
    /// <param name="generation">No island is laid out as long as it blocks.</param>
    public static void AddBlockers(object? build, object? generation)
    {
        if (build is not null && !buildBlockers.Contains(build)) buildBlockers.Add(build);
        if (generation is not null && !generationBlockers.Contains(generation)) generationBlockers.Add(generation);
        instance?.ApplyBlockers();
    }

    public static void RemoveBlockers(object? build, object? generation)
    {
        if (build is not null) buildBlockers.Remove(build);
        if (generation is not null) generationBlockers.Remove(generation);
        instance?.ApplyBlockers();
    }

    static bool HasLiving(List<object> blockers)
    {
        for (var i = blockers.Count - 1; i >= 0; i--)
            if (!blockers[i].IsAlive()) blockers.RemoveAt(i);
        return blockers.Count > 0;
    }

    void ApplyBlockers()
    {
        if (HasLiving(generationBlockers) == queue.running)
        {
            if (queue.running) queue.Pause();
            else queue.Resume();
        }
        if (currentProxy?.island.Alive() is { } half) half.Object.Active = !IsBuildingBlocked;
    }

    protected override void OnCreate()
    {
        instance = this;
        ApplyBlockers();
        buildRoutine = SequenceSlicer.Slice(Budget, Build());
        if (Stack.HasInstance) Stack.Instance.noCampaignState.Activated += ResetGenerator;
    }

    protected override void OnUpdate()
    {
        if (!HasLiving(generationBlockers)) queue.Step();
        if (!IsBuildingBlocked) buildRoutine?.MoveNext();
    }

    protected override void OnQuit() => Stop();

    protected override void OnDestroy()
    {
        Stop();
        if (instance == this) instance = null;
    }

    void Stop()
    {
        buildRoutine = null;
        currentProxy = null;
        queue.StopAll();
    }

    public void Enqueue(IslandProxy proxy) => queue.Enqueue(proxy);

    /// <summary>Forgets all islands and starts afresh.</summary>
    public void ResetGenerator()
    {
        Stop();
        islandContainer.Object.DestroyChildren();
        buildRoutine = SequenceSlicer.Slice(Budget, Build());
    }

    /// <summary>
    /// Forgets all islands, without making anybody wait. Nothing is built from then on until <see cref="ResetGenerator"/>.
    /// </summary>
    public IEnumerator ClearAll()
    {
        AddBlockers(this, this);
        try
        {
            buildRoutine = null;
            currentProxy = null;
            for (var steps = queue.StopAllSequence(); steps.MoveNext();) yield return null;
            islandContainer.Object.DestroyChildren();
        }
        finally { RemoveBlockers(this, this); }
    }

    /// <summary>The steps of one worker thread.</summary>
    public static IEnumerator<GenInfo> GenerateLayout(DominoSolver layout)
    {
        if (!layout.solved)
            foreach (var _ in layout.Setup()) yield return new("Setup");
        for (var steps = layout.Solve(); steps.MoveNext();) yield return steps.Current;
    }

    /// <summary>
    /// Milliseconds for this frame. Where drawing is slow, an island that the player waits for gets as much time as the drawing.
    /// </summary>
    float Budget() => currentProxy is { requested: true } || queue.isAwaited
        ? Math.Max(urgentBudgetMs, Time.RealDelta * 1000 / 2) : quietBudgetMs;

    IEnumerator<GenInfo> Build()
    {
        while (true)
        {
            if (queue.TakeNextToBuild() is not { } proxy)
            {
                yield return new("Nothing", GenInfo.InterruptMode.forceInterrupt);
                continue;
            }
            currentProxy = proxy;
            proxy.SetState(IslandProxy.ProxyState.Building);
            using var steps = BuildIsland(proxy);
            while (Advance(steps, out var step))
            {
                if (!step.isBroken)
                {
                    yield return step;
                    continue;
                }
                proxy.DestroyIsland();
                proxy.StartAnew(step.text ?? "");
                break;
            }
            currentProxy = null;
            yield return new("Island Done", GenInfo.InterruptMode.forceInterrupt);
        }
    }

    IEnumerator<GenInfo> BuildIsland(IslandProxy proxy)
    {
        var island = proxy.CreateIsland(islandContainer);
        yield return new("Instantiate Island", GenInfo.InterruptMode.forceInterrupt);
        using var steps = island.Process(proxy.levelNode, proxy.layout!);
        while (steps.MoveNext()) yield return steps.Current;
        proxy.FinishBuild();
        var level = proxy.levelNode.levelState;
        OnScreenDebug.Show(debugChannel, debugChannel.AutoChannel, 8, DebugVerbosity.Quiet,
            $"{proxy.levelNode.Name} is ready. Houses {level.houses.Length}, seeds {level.seed1} and {level.seed2}");
    }

    /// <summary>Takes one step. An island on which a step fails counts as broken.</summary>
    static bool Advance(IEnumerator<GenInfo> steps, out GenInfo step)
    {
        try
        {
            var goesOn = steps.MoveNext();
            step = steps.Current;
            return goesOn;
        }
        catch (Exception e)
        {
            Log.Exception(e, "Building an island");
            OnScreenDebug.ShowException(debugChannel, debugChannel.AutoChannel, 20, DebugVerbosity.Quiet, e, "A step has failed");
            step = new(e.Message, GenInfo.InterruptMode.broken);
            return true;
        }
    }
}
