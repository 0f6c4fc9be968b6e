namespace Varnhold.Skerrywar;

/// <summary>The time that counts for the player's records: the server's, in milliseconds since 1970.</summary>
public static class ServerClock
{
    public static long NowMs => DataManager.TryGetServerNow(out var now) ? now : DeviceNowMs;

    public static long DeviceNowMs => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    /// <summary>Milliseconds until a time; below 0 once it has passed.</summary>
    public static long MsUntil(long time) => time - NowMs;

    /// <summary>Whole seconds, 0 only once the time has come: what is said to be free must be free at the server, too.</summary>
    public static int SecondsUntil(long time) => (int)Math.Clamp((MsUntil(time) + 999) / 1000, 0, int.MaxValue);

    public static string FormatMinSec(int seconds) => $"{seconds / 60:00}:{seconds % 60:00}";

    public static string FormatHourMinSec(int seconds) => $"{seconds / 3600:00}:{seconds % 3600 / 60:00}:{seconds % 60:00}";
}
