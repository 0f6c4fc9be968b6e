namespace Varnhold.Skerrywar;

/// <summary>
/// Takes the player off an island, or back to the beginning of the battle there, behind closed fog. This file leads the way, the other one
/// stores how the battle went.
/// </summary>
public sealed partial class LevelLeaver : Component, IslandGameplayManager.IAwake, IslandGameplayManager.ISetupIsland
{
    const float budgetMs = 20, openingSeconds = 1.5f;

    /// <summary>Least seconds for which the fog stays closed, so that it does not flicker.</summary>
    const float shortestPause = 0.25f;

    /// <summary>Leads on when the campaign has ended with the level. Set by the scene.</summary>
    public Action onGameOver = static () => { };

    /// <summary>Turns the view to an island whose battle begins anew, before the fog opens. Set by the scene.</summary>
    public Action onRestarted = static () => { };

    IslandGameplayManager manager = null!;
    Routine? leaving;

    /// <summary>Whether the result of the battle is stored already.</summary>
    bool isKept;

    /// <summary>Whether a way off the island, or back to its beginning, is under way. Until it ends there is no other.</summary>
    public bool isBusy => leaving is { Done: false };

    public void OnAwake(IslandGameplayManager manager) => this.manager = manager;

    public void OnSetup(Island island) => isKept = false;

    /// <summary>Starts the same battle once more.</summary>
    public void RestartLevel() => Begin(manager.RestartSequence, isLeaving: false);

    /// <summary>Gives the battle up. On a voyage, where nothing can be tried twice, the island is lost with it.</summary>
    public void QuitToMap()
    {
        var states = manager.islandStateTree;
        if (manager.currentIsland.Target is not null && manager.keeper.countsAtOnce && states.playState.IsActive)
        {
            manager.endOfLevel.MarkWiped();
            ContinueAfterLevel();
        }
        else Begin(() => manager.LeaveSequence(reset: !states.loadoutState.IsActive), isLeaving: true);
    }

    /// <summary>Clears a battle away that nobody plays: it has no result. The fog has to be closed.</summary>
    public IEnumerator LeaveForAttractMode()
    {
        if (manager.currentIsland.Target is not null)
            yield return SequenceSlicer.Guard(SequenceSlicer.Slice(budgetMs, manager.LeaveSequence(reset: true)));
    }

    /// <summary>Stores how the battle has ended, for a player who stays on the island.</summary>
    public void KeepResult()
    {
        if (!isKept) UpdateProfile(manager.currentIsland.Target!);
        isKept = true;
    }

    /// <summary>Leads on after the end of a battle.</summary>
    public void ContinueAfterLevel() => Begin(ContinueSequence, isLeaving: true);

    /// <summary>Starts a way off the island, unless one is under way already.</summary>
    void Begin(Func<IEnumerator<GenInfo>> steps, bool isLeaving)
    {
        if (isBusy || manager.currentIsland.Target is not { } island) return;
        if (manager.battleState is IslandGameplayManager.BattleState.PREPARING or IslandGameplayManager.BattleState.FIGHTING
            && !manager.endOfLevel.resultReported) manager.keeper.GiveUp(island);
        leaving = StartRoutine(Go(steps, isLeaving), whileOff: true);
    }

    IEnumerator Go(Func<IEnumerator<GenInfo>> steps, bool isLeaving)
    {
        yield return FogVeil.Instance.Close();
        var end = Time.RealNow + shortestPause;
        // if a step fails, the way leads to the map
        yield return SequenceSlicer.Guard(SequenceSlicer.Slice(budgetMs, steps()), () => isLeaving = true);
        while (Time.RealNow < end) yield return null;
        // the player may start something else while the fog opens
        if (!isLeaving)
        {
            onRestarted();
            StartRoutine(FogVeil.Instance.Open(openingSeconds), whileOff: true);
        }
        else if (CampaignManager.Instance.GetCampaign() is { save: { gameOver: true, isVoyage: false } }) onGameOver();
        else Stack.Instance.campaignState.Activate();
    }

    IEnumerator<GenInfo> ContinueSequence()
    {
        var island = manager.currentIsland.Target!;
        manager.coinDispenser.Finish();
        KeepResult();
        yield return default;
        using var steps = manager.LeaveSequence(reset: true);
        while (steps.MoveNext()) yield return steps.Current;
        PaintExtraSoot(island);    // after the reset, which takes away what this battle has left on the ground
    }
}
