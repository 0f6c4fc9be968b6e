namespace Varnhold.Skerrywar;

/// <summary>Takes the player off an island, or back to the beginning of the battle there, behind closed fog.</summary>
public sealed class LevelLeaver : Component, IslandGameplayManager.IAwake
{
    const float budgetMs = 20, openingSeconds = 1.5f;

    IslandGameplayManager manager = null!;
    Routine? leaving;

    public void OnAwake(IslandGameplayManager manager) => this.manager = manager;

    /// <summary>The same battle once more.</summary>
    public void RestartLevel() => Begin(Restart());

    /// <summary>Gives the battle up.</summary>
    public void QuitToMap() => Begin(Leave());

    /// <summary>After the end of a battle.</summary>
    public void ContinueAfterLevel() => Begin(Leave());

    /// <summary>Who is on the way already does not start once more.</summary>
    void Begin(IEnumerator steps)
    {
        if (leaving is { Done: false } || manager.currentIsland.Target is null) return;
        leaving = StartRoutine(steps, whileOff: true);
    }

    IEnumerator Restart()
    {
        yield return FogVeil.Instance.Close();
        yield return SequenceSlicer.Slice(budgetMs, manager.RestartSequence());
        manager.EnterDeployState();
        while (manager.islandStateTree.deployState.IsActive) yield return null;
        yield return FogVeil.Instance.Open(openingSeconds);
    }

    IEnumerator Leave()
    {
        yield return FogVeil.Instance.Close();
        yield return SequenceSlicer.Slice(budgetMs, manager.LeaveSequence(reset: true));
        Stack.Instance.campaignState.Activate();
    }
}
