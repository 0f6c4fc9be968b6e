namespace Varnhold.Skerrywar;

/// <summary>Notes when the game is started, and tells the social network.</summary>
public static class AnalyticsEvents
{
    const string firstLaunch = "App First Launches", laterLaunch = "App Launches", firstLaunchTime = "App First Launches Time";

    /// <summary>Settings with this beginning name events that happen once on a computer, and have.</summary>
    const string noted = "app_event_log_";

    /// <summary>To be called once in each run.</summary>
    public static void LogLaunch()
    {
        var isFirst = !Settings.Has(noted + firstLaunch);
        SocialSdk.LogEvent(isFirst ? firstLaunch : laterLaunch);
        if (!isFirst) return;
        Settings.Set(noted + firstLaunch, "1");
        Settings.Set(firstLaunchTime, (int)DateTimeOffset.UtcNow.ToUnixTimeSeconds());
    }
}
