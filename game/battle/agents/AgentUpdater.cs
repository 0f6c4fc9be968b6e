using System.Runtime.InteropServices;

namespace Varnhold.Skerrywar;

/// <summary>
/// Leads all agents through each frame of a battle. While the rest of the frame goes on,
/// another thread works out how they push each other apart.
/// </summary>
/// <remarks>What the other thread finds takes effect at the beginning of the next frame.</remarks>
public sealed class AgentUpdater : Component, IslandGameplayManager.IAwake,
    IslandGameplayManager.ISetupIsland, IslandGameplayManager.IWipeIsland
{
    const float longestStep = 0.1f;

    readonly PhysicsFrame physicsFrame = new();

    public void OnAwake(IslandGameplayManager manager) => Enabled = false;

    public void OnSetup(Island island) => BeginThread();

    public void OnWipe(Island island) => EndThread();

    /// <summary>Begins to lead the agents through the frames, with the help of another thread.</summary>
    public void BeginThread() => Enabled = true;

    /// <summary>Stops doing so, and waits until the other thread is done, so that no agent is left in its hands.</summary>
    public void EndThread()
    {
        Enabled = false;
        physicsFrame.Finish();
        physicsFrame.Clear();
    }

    protected override void OnUpdate()
    {
        if (LevelPauser.Instance.paused) return;
        physicsFrame.Finish();
        Apply();
        Agent.UpdateAllAgents(Math.Min(Time.Delta, longestStep), MathF.Pow(Time.Delta * 60, 0.25f) / 60);
        if (!Enabled) return;   // what an agent did has just ended the battle
        physicsFrame.Prepare();
        physicsFrame.Begin();
    }

    void Apply()
    {
        foreach (ref var seen in CollectionsMarshal.AsSpan(physicsFrame.agents))
            if (!seen.agent.IsDestroyed) seen.agent.push = seen.push;
    }

    protected override void OnDestroy() => EndThread();
}
