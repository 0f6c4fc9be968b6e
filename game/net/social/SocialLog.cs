namespace Varnhold.Skerrywar;

/// <summary>Stands in where there is no social network. What it is told goes into the log and never leaves the computer.</summary>
public sealed class SocialLog : SocialNetwork
{
    public override void Init(string applicationId, Action onDone)
    {
        isInitialised = true;
        onDone();
    }

    public override void LogEvent(string name, IReadOnlyDictionary<string, object>? parameters) =>
        LoggerHelper.Info(string.Join(' ',
            [$"No social network hears of \"{name}\".", .. parameters?.Select(pair => $"{pair.Key}={pair.Value}") ?? []]),
            isShowStack: false);

    public override void ShareLink(string address, string title, string description, string picture, Action<string?> onDone) =>
        onDone("nobody is there");

    public override void AskFriends(string message, Action<string?> onDone) => onDone(null);
}
