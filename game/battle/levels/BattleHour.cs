using Varnhold.Skerrywar.WorldEnvironment;

namespace Varnhold.Skerrywar;

/// <summary>Lets the hours pass on the island while there is a fight.</summary>
public sealed class BattleHour : Component,
    IslandGameplayManager.IAwake, IslandGameplayManager.ISetupIsland, IslandGameplayManager.IWipeIsland
{
    EnvironmentManager environment = null!;

    public void OnAwake(IslandGameplayManager manager)
    {
        var states = manager.islandStateTree;
        environment = Get<EnvironmentManager>()!;
        environment.isFought =
            () => states.clockState.IsActive || (states.playState.IsActive && !states.tutorialState.IsActive);
    }

    public void OnSetup(Island island) => environment.Begin(island);

    public void OnWipe(Island island) => environment.End(island);
}
