namespace Varnhold.Skerrywar;

/// <summary>Sends the heroes of a voyage who are rested into each battle. It stands on the state in which heroes are chosen.</summary>
public sealed class RestedHeroes : Component, IslandGameplayManager.IAwake
{
    IslandGameplayManager manager = null!;

    public void OnAwake(IslandGameplayManager manager) => this.manager = manager;

    protected override void OnEnable()
    {
        if (manager.currentIsland.Target is { levelNode: { campaign.save.isVoyage: true } level })
            manager.StartVoyageBattle(VoyageTurns.Landing(level));
    }
}
