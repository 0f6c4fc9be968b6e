namespace Varnhold.Skerrywar;

/// <summary>Everything through which the game and its server speak with each other.</summary>
static class ServerServices
{
    public static SceneObject Build() => new("Server")
    {
        new WWWLoader(), new DataManager(), new AccountManager(),
        new SFSManager(), new CommandManager(), new PushManager(),
        new GameLauncher(),
    };
}
