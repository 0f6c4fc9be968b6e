namespace Varnhold.Skerrywar;

/// <summary>Everything through which the game and its server speak with each other.</summary>
static class ServerServices
{
    public static SceneObject Build() => new("Server")
    {
        new WWWLoader(), new AccountManager(), new GameTableManager(), new DataManager(), new RewardManager(),
        new SFSManager(), new CommandManager(), new PushManager(),
        new GameLauncher(),
    };
}
