namespace Varnhold.Skerrywar.UI;

/// <summary>The interface of a battle. All its parts stand below it and reach the battle through it.</summary>
public sealed class IslandUIManager : Component, IGameSetup
{
    /// <summary>Called once, before the first island, also on parts that are switched off.</summary>
    public interface IAwake
    {
        void OnAwake(IslandUIManager manager);
    }

    // Set by the scene
    public IslandGameplayManager _gameplayManager = null!;
    public IslandUINotificationManager _notificationManager = null!;
    public IslandViewfinder _islandViewfinder = null!;

    public BattleHudIconManager faces = null!;

    public static IslandUIManager Current { get; private set; } = null!;

    public IslandGameplayManager GameplayManager => _gameplayManager;

    public IslandUINotificationManager NotificationManager => _notificationManager;

    public IslandViewfinder IslandViewfinder => _islandViewfinder;

    public void OnGameAwake()
    {
        Current = this;
        foreach (var part in AllBelow<IAwake>(inactive: true)) part.OnAwake(this);
    }
}
