namespace Varnhold.Skerrywar;

/// <summary>Notes when the game is started, and tells whoever counts that.</summary>
public static class AnalyticsEvents
{
    const string firstLaunch = "App First Launches", laterLaunch = "App Launches", firstLaunchTime = "App First Launches Time";

    /// <summary>Settings with this beginning name events that happen once on a computer, and have.</summary>
    const string noted = "app_event_log_";

    /// <summary>The service that counts events before the social network hears of them. By itself it is a line in the log.</summary>
    public static Action<string> SendToAnalytics { get; set; } = static name => LoggerHelper.Info($"No service counts \"{name}\"");

    /// <summary>To be called once in each run. The first start is the first one also if no network hears of it.</summary>
    public static void LogLaunch()
    {
        var isFirst = !Settings.Has(noted + firstLaunch);
        SendToAnalytics(isFirst ? firstLaunch : laterLaunch);
        SocialSdk.LogEvent(isFirst ? firstLaunch : laterLaunch);
        if (!isFirst) return;
        Settings.Set(noted + firstLaunch, "1");
        Settings.Set(firstLaunchTime, (int)DateTimeOffset.UtcNow.ToUnixTimeSeconds());
    }
}
