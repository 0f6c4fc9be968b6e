namespace Varnhold.Skerrywar;

/// <summary>
/// Keeps islands from being built while the player is on one. From the landing to the end of a battle none is planned either.
/// </summary>
public sealed class IslandStateGenerationBlocker : Component, IslandGameplayManager.IAwake
{
    public void OnAwake(IslandGameplayManager manager)
    {
        var states = manager.islandStateTree;
        states.islandState.Activated += () => IslandGenerator.AddBlockers(this, null);
        states.islandState.Deactivated += () => IslandGenerator.RemoveBlockers(this, this);
        states.deployState.Activated += () => IslandGenerator.AddBlockers(null, this);
        states.playState.Deactivated += () => IslandGenerator.RemoveBlockers(null, this);
    }
}
