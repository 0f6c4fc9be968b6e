namespace Varnhold.Skerrywar;

/// <summary>The time by which everything in the player's records goes: the server's, in milliseconds since 1970.</summary>
public static class ServerClock
{
    public static long NowMs => DataManager.TryGetServerNow(out var now) ? now : DeviceNowMs;

    public static long DeviceNowMs => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    /// <summary>Below 0 once the time has passed.</summary>
    public static long MsUntil(long time) => time - NowMs;
}
