namespace Varnhold.Skerrywar;

/// <summary>What the start of the game knows of this run, and the functions by which others let it speak with the player.</summary>
/// <remarks>A function that nobody has set does nothing.</remarks>
public static class LoginHub
{
    public enum GameState { NOT_ACTIIVE, LAUNCHING, GAMING }

    public enum MessageBoxLayout { OK_Only, OK_Cross, Left_Right, Left_Right_Cross }

    public enum MessageBoxResult { OK, Right, Cross }

    public delegate void MessageBox(
        string message, MessageBoxLayout layout, Action<MessageBoxResult>? onAnswer,
        string? title = null, string? left = null, string? right = null);

    /// <param name="onDone">Called when the player has had time to read.</param>
    public delegate void Tip(string text, Action? onDone = null);

    public static int ApplicationId { get; set; }

    /// <summary>Address of the account server's services, such as "https://accounts.example".</summary>
    public static string ServiceAddress { get; set; } = "";

    /// <summary>Whether the game plays on the server inside it.</summary>
    public static bool isServerOwn => ServiceAddress == Protocol.NearServer.Origin;

    /// <summary>Address at which players sign in.</summary>
    public static string AccountAddress { get; set; } = "";

    public static string DeviceType { get; set; } = "";

    /// <summary>The game's version, from version.txt.</summary>
    public static string Version { get; set; } = "";

    /// <summary>The version of the game's data; empty as long as it is the one that the game came with.</summary>
    public static string VersionCode { get; set; } = "";

    /// <summary>How far the start is; GAMING once the server has sent the player.</summary>
    public static GameState gameState;

    /// <summary>Shows a line that goes by itself.</summary>
    public static Tip? ShowTipText;

    /// <summary>Shows a text by its key, over whatever is open and beside others.</summary>
    public static Action<string, NoticeStyle>? ShowNotice;

    public static MessageBox? ShowMessageBox;

    /// <summary>Shows a line about what has to be done before the player can sail. The empty text takes it away.</summary>
    public static Action<string>? ShowLoadingStatus;

    /// <summary>Shows how much of that is done, from 0 to 1.</summary>
    public static Action<float>? SetLoadingProgress;

    /// <summary>Called when the player doesn't want to wait for it.</summary>
    public static Action? LeaveLoading;

    /// <summary>Called when the player's account was linked with another one, or exchanged for it.</summary>
    public static Action? AccountUpdated;

    /// <summary>Lets the player sign in anew.</summary>
    public static Action? RestartLogin;
}
