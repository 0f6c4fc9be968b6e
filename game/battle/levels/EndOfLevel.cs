namespace Varnhold.Skerrywar;

public enum LevelResult { None = 0, Won = 1, Wiped = 2, Fled = 3 }

/// <summary>Brings a battle that is decided to its end.</summary>
public sealed class EndOfLevel : Component, IslandGameplayManager.IAwake, IslandGameplayManager.ISetupIsland
{
    /// <summary>Before the state for the end of the level is on.</summary>
    public event Action<Island, LevelResult>? LevelEnded;

    IslandGameplayManager gameplayManager = null!;

    public LevelResult Result { get; private set; }

    public void OnAwake(IslandGameplayManager manager) => gameplayManager = manager;

    public void OnSetup(Island island) => Result = LevelResult.None;

    public void TriggerEndOfLevel(LevelResult result)
    {
        Result = result;
        LevelEnded?.Invoke(gameplayManager.currentIsland.Target!, result);
        gameplayManager.islandStateTree.endOfLevelState.Activate();
    }
}
