using System.Runtime.InteropServices;

namespace Varnhold.Skerrywar;

/// <summary>Leads all agents through each frame of a battle. While the rest of the frame goes on, another thread works out how they push each other apart.</summary>
/// <remarks>What it finds takes effect at the beginning of the next frame. Both sides hand the <see cref="PhysicsFrame"/> to each other and never touch it at once.</remarks>
public sealed class AgentUpdater : Component, IslandGameplayManager.IAwake, IslandGameplayManager.ISetupIsland, IslandGameplayManager.IWipeIsland
{
    const float longestStep = 0.1f;

    readonly PhysicsFrame physicsFrame = new();

    /// <summary>There is something to work out; it is done; the thread has left.</summary>
    readonly ManualResetEventSlim goSignal = new(), doneSignal = new(), endedSignal = new(initialState: true);

    LevelPauser? pauser;
    volatile bool running;

    public void OnAwake(IslandGameplayManager manager)
    {
        Enabled = false;
        pauser = manager.levelPauser;
    }

    public void OnSetup(Island island) => BeginThread();

    public void OnWipe(Island island) => EndThread();

    public void BeginThread()
    {
        EndThread();
        running = true;
        endedSignal.Reset();
        goSignal.Reset();
        doneSignal.Set();
        ThreadPool.QueueUserWorkItem(static updater => updater.WorkerLoop(), this, preferLocal: false);
        Enabled = true;
    }

    /// <summary>Comes back when the thread has left.</summary>
    public void EndThread()
    {
        Enabled = false;
        if (!running) return;
        running = false;
        goSignal.Set();
        endedSignal.Wait();
        physicsFrame.Clear();
    }

    void WorkerLoop()
    {
        goSignal.Wait();
        while (running)
        {
            goSignal.Reset();
            try { physicsFrame.SolveSeparation(); }
            catch (Exception e) { GameMaster.PostToMainThread(() => Log.Exception(e, this)); }
            doneSignal.Set();
            if (running) goSignal.Wait();   // else the signal to leave may have come before the reset above
        }
        endedSignal.Set();
    }

    protected override void OnUpdate()
    {
        if (pauser is { paused: true }) return;
        doneSignal.Wait();
        Apply();
        var time = Time.Delta;
        Agent.UpdateAllAgents(Math.Min(time, longestStep), MathF.Pow(time * 60, 0.25f) / 60);
        physicsFrame.Prepare();
        doneSignal.Reset();
        goSignal.Set();
    }

    void Apply()
    {
        foreach (ref var seen in CollectionsMarshal.AsSpan(physicsFrame.agents))
            if (!seen.agent.IsDestroyed) seen.agent.push = seen.push;
    }

    protected override void OnDestroy() => EndThread();
}
