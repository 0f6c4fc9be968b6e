using Proto;

namespace Varnhold.Skerrywar;

/// <summary>Tells how long the player has to wait until he can watch a film again.</summary>
public static class ADTimerManager
{
    /// <returns>Whole seconds; 0 if it can be watched now.</returns>
    public static int GetRemainingSeconds(Film film)
    {
        if (DataManager.Player is not { } player || AdInfo.Instance.Find(film) is not { } row) return 0;
        var cooldownMs = row.CD * 1000L;
        return (int)Math.Max(0, ServerClock.MsUntil(player.adverts.LastLookOf(film) + cooldownMs) / 1000);
    }
}
