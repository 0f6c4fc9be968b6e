using System.Globalization;

namespace Varnhold.Skerrywar;

/// <summary>The time that counts for the player's records: the server's, in milliseconds since 1970.</summary>
public static class ServerClock
{
    public static long NowMs => DataManager.TryGetServerNow(out var now) ? now : DeviceNowMs;

    public static long DeviceNowMs => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    /// <summary>The number of a day. All begin at midnight UTC.</summary>
    public static long DayOf(long time) => time / 86_400_000;

    /// <summary>Milliseconds until a time; below 0 once it has passed.</summary>
    public static long MsUntil(long time) => time - NowMs;

    /// <summary>Whole seconds, 0 only once the time has come: what is said to be free must be free at the server, too.</summary>
    public static int SecondsUntil(long time) => (int)Math.Clamp((MsUntil(time) + 999) / 1000, 0, int.MaxValue);

    /// <summary>A time as people tell it, in the player's language: "3 d", "7 h" or "12 min".</summary>
    public static string Roughly(long milliseconds)
    {
        var minutes = Math.Max(1, (milliseconds + 30_000) / 60_000);
        var hours = (minutes + 30) / 60;
        var (unit, count) = hours >= 24 ? Days((hours + 12) / 24)
            : minutes >= 60 ? ("TIME/HOURS", hours) : ("TIME/MINUTES", minutes);
        return new Words(unit).With("Count", count.ToString(CultureInfo.InvariantCulture)).ToString();

        // Arabic has another word for three to ten of them
        static (string unit, long count) Days(long count) => (count is >= 3 and <= 10 ? "TIME/FEW_DAYS" : "TIME/DAYS", count);
    }

    public static string FormatHourMinSec(int seconds) => $"{seconds / 3600:00}:{seconds % 3600 / 60:00}:{seconds % 60:00}";
}
