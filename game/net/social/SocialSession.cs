namespace Varnhold.Skerrywar;

/// <summary>What a player does at the social network: sign in, share the game, ask friends to join him.</summary>
public static class SocialSession
{
    static readonly string[] readPermissions = ["public_profile", "email"];

    static bool? isSwitchedOff;

    static SocialNetwork Network => SocialSdk.network;

    /// <summary>
    /// Whether players are offered the network at all. What the configuration says at the first question holds for the run.
    /// </summary>
    public static bool IsEnabled => SocialSdk.IsReady && !(isSwitchedOff ??= Setting(ClientConstants.CONFIG_OF_FACEBOOK_CLOSE) == "1");

    internal static void Reset() => isSwitchedOff = null;

    static string Setting(string key) => ConfigReader.Instance.GetValue(ClientConstants.SETTING, key);

    /// <param name="onDone">Told whether the player has signed in, and the proof of it.</param>
    public static void Login(Action<bool, string> onDone)
    {
        if (!SocialSdk.IsReady)
        {
            onDone(false, "");
            return;
        }
        Network.LogIn(readPermissions, () =>
        {
            if (Network.pass is not { } pass) LoggerHelper.Info("User cancelled login");
            else LoggerHelper.Info($"token user id: {pass.userId}, {string.Join(", ", pass.permissions)}");
            onDone(Network.pass is not null, Network.pass?.token ?? "");
        });
    }

    /// <summary>Lets the player show others where they find the game. Who hasn't signed in does so first.</summary>
    public static void ShareLink(string picture, Action<bool> onDone, string title, string description) => AsPlayer(isKnown =>
    {
        if (!isKnown)
        {
            onDone(false);
            return;
        }
        Network.ShareLink(Setting(ClientConstants.CONFIG_OF_STORE_PAGE), title, description, picture, problem =>
        {
            LoggerHelper.Info(problem is null ? "ShareLink success!" : "ShareLink Error: " + problem);
            onDone(problem is null);
        });
    });

    /// <param name="onDone">Told whom the player has asked; empty if nobody.</param>
    public static void AppRequest(string message, Action<string> onDone) => AsPlayer(isKnown =>
    {
        if (isKnown) Network.AskFriends(message, reply => onDone(ReadAsked(reply)));
        else onDone("");
    });

    static void AsPlayer(Action<bool> go)
    {
        if (SocialSdk.IsReady && Network.pass is not null) go(true);
        else Login((success, _) => go(success));
    }

    static string ReadAsked(string? reply) =>
        reply is { Length: > 0 } && ServiceReply.TryParse(reply, "App Request", out var data)
            ? data.GetValueOrDefault("to") as string ?? "" : "";
}
