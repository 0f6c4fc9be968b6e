namespace Varnhold.Skerrywar;

/// <summary>Decides when a battle is won or lost.</summary>
public sealed class IslandWinConditions : Component,
    IslandGameplayManager.IAwake, IslandGameplayManager.ISetupIsland, IslandGameplayManager.IWipeIsland
{
    readonly WeakRef<Island> island = new();
    IslandGameplayManager manager = null!;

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
        manager.keeper.Tell(present);
        if (IsDefeated(present.playerFaction)) manager.endOfLevel.ReportWiped();
        else if (HasFled(present.playerFaction)) manager.endOfLevel.ReportFled();
        else if (present.raid.LastWaveLanded && present.enemyFaction.agents.Count == 0) manager.endOfLevel.ReportWon();
        else if (present.village.houses.TrueForAll(static house => house.IsCollapsed)) manager.endOfLevel.ReportWiped();
    }

    /// <summary>Whether the defenders have lost. Soldiers without a hero don't fight on.</summary>
    static bool IsDefeated(Faction defenders) =>
        defenders.agents.Count == 0 || !defenders.squads.Exists(static squad => squad is EnglishSquad { HeroAgent: not null });

    /// <summary>Whether all heroes who live have left the island on a ship.</summary>
    static bool HasFled(Faction defenders) =>
        defenders.squads.Exists(static squad => squad is EnglishSquad { IsHeroAlive: true })
        && defenders.squads.TrueForAll(static squad => squad is EnglishSquad { IsHeroAlive: false } or EnglishSquad { HasLeft: true });
}
