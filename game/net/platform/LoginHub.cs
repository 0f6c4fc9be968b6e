namespace Varnhold.Skerrywar;

/// <summary>What start-up knows of this run, and what others lend it to speak with the player.</summary>
/// <remarks>A hook that nobody has installed does nothing.</remarks>
public static class LoginHub
{
    public enum GameState { NOT_ACTIIVE, LAUNCHING, GAMING }

    public enum MessageBoxLayout { OK_Only, OK_Cross, Left_Right, Left_Right_Cross }

    public enum MessageBoxResult { OK, Right, Cross }

    public delegate void MessageBox(
        string message, MessageBoxLayout layout, Action<MessageBoxResult>? onAnswer,
        string? title = null, string? left = null, string? right = null);

    public static int ApplicationId { get; set; }

    /// <summary>Where the account server's services are, such as "https://accounts.example".</summary>
    public static string ServiceAddress { get; set; } = "";

    /// <summary>Where players sign in.</summary>
    public static string AccountAddress { get; set; } = "";

    public static string DeviceType { get; set; } = "";

    /// <summary>The text of version.txt.</summary>
    public static string Version { get; set; } = "";

    /// <summary>GAMING once the server has sent the player.</summary>
    public static GameState gameState;

    /// <summary>Shows a line that goes by itself.</summary>
    public static Action<string>? ShowTipText;

    public static MessageBox? ShowMessageBox;

    /// <summary>The player's account is now linked with another one, or has been exchanged.</summary>
    public static Action? AccountUpdated;

    /// <summary>Signs in anew.</summary>
    public static Action? RestartLogin;
}
