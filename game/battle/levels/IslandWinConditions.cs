namespace Varnhold.Skerrywar;

/// <summary>Decides when a battle is won or lost, and tells the server now and then how it stands.</summary>
public sealed class IslandWinConditions : Component,
    IslandGameplayManager.IAwake, IslandGameplayManager.ISetupIsland, IslandGameplayManager.IWipeIsland
{
    /// <summary>Seconds between two reports to the server. Only time in which the player really plays counts.</summary>
    const float BattleUpdateInterval = 10;

    readonly WeakRef<Island> island = new();
    IslandGameplayManager manager = null!;
    float sinceReport;

    public void OnAwake(IslandGameplayManager manager) => this.manager = manager;

    public void OnSetup(Island island)
    {
        this.island.Target = island;
        manager.endOfLevel.resultReported = false;
    }

    public void OnWipe(Island island) => this.island.Target = null;

    protected override void OnUpdate()
    {
        if (!manager.islandStateTree.battleState.IsActive || manager.endOfLevel.resultReported || island.Target is not { } present) return;
        if (!present.levelNode.campaign!.save.isVoyage) Report(present.playerFaction);
        if (IsDefeated(present.playerFaction)) manager.endOfLevel.ReportWiped();
        else if (HasFled(present.playerFaction)) manager.endOfLevel.ReportFled();
        else if (present.raid.LastWaveLanded && present.enemyFaction.agents.Count == 0) manager.endOfLevel.ReportWon();
        else if (present.village.houses.TrueForAll(static house => house.IsCollapsed)) manager.endOfLevel.ReportWiped();
    }

    void Report(Faction defenders)
    {
        if (!manager.levelPauser.paused) sinceReport += Time.RealDelta;
        if (sinceReport <= BattleUpdateInterval) return;
        sinceReport = 0;
        new BattleUpdateCommand(defenders.squads.Select(static squad => squad.BuildBattleReport()),
            manager.battleInstance.instanceId).Send();
    }

    /// <summary>Whether the defenders have lost. Soldiers without a hero don't fight on.</summary>
    static bool IsDefeated(Faction defenders) =>
        defenders.agents.Count == 0 || !defenders.squads.Exists(static squad => squad is EnglishSquad { HeroAgent: not null });

    /// <summary>Whether all heroes who live have left the island on a ship.</summary>
    static bool HasFled(Faction defenders) =>
        defenders.squads.Exists(static squad => squad is EnglishSquad { IsHeroAlive: true })
        && defenders.squads.TrueForAll(static squad => squad is EnglishSquad { IsHeroAlive: false } or EnglishSquad { HasLeft: true });
}
