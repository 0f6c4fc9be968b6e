namespace Varnhold.Skerrywar;

/// <summary>The time that counts for the player's records: the server's, in milliseconds since 1970.</summary>
public static class ServerClock
{
    public static long NowMs => DataManager.TryGetServerNow(out var now) ? now : DeviceNowMs;

    public static long DeviceNowMs => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    /// <summary>Milliseconds until a time; below 0 once it has passed.</summary>
    public static long MsUntil(long time) => time - NowMs;
}
