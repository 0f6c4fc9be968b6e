namespace Varnhold.Skerrywar.UI;

/// <summary>A part of the battle's interface that knows the island in play.</summary>
public class IslandUIBase : Component, IslandUIManager.IAwake, IslandGameplayManager.ISetupIsland, IslandGameplayManager.IWipeIsland
{
    readonly WeakRef<Island> island = new();

    protected IslandUIManager manager { get; private set; } = null!;

    protected IslandGameplayManager gameplayManager { get; private set; } = null!;

    /// <summary>The island in play; none between two battles.</summary>
    public Island? Island => island.Target;

    public virtual void OnAwake(IslandUIManager manager) => (this.manager, gameplayManager) = (manager, manager.GameplayManager);

    public virtual void OnSetup(Island island) => this.island.Target = island;

    public virtual void OnWipe(Island island) => this.island.Target = null;
}
