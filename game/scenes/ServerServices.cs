namespace Varnhold.Skerrywar;

/// <summary>All parts through which the game and its server speak with each other.</summary>
static class ServerServices
{
    public static SceneObject Build() => new("Server")
    {
        new GameTableManager { onLoaded = UpgradeTables.Prepare }, new WWWLoader(), new DataManager(),
        new RewardManager(), new AccountManager(),
        new SFSManager(), new CommandManager(), new PushManager(PlayerPushes.All), new ADManager(), new NewDay(),
        new InternetVerifier(),
        new GameLauncher(),
    };
}
