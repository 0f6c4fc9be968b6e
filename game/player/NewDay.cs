namespace Varnhold.Skerrywar;

/// <summary>
/// Asks for the tasks when a day ends. The server begins the next one with the player's next command, and then tells all that is new.
/// </summary>
public sealed class NewDay : Component
{
    /// <summary>
    /// Milliseconds after midnight at which the game asks once more. Its clock may have become a little fast since the server has told the
    /// time, and a question before the server's midnight is answered with the old day.
    /// </summary>
    const long drift = 10_000;

    /// <summary>Grows at midnight, and again after the drift.</summary>
    long days;

    protected override void OnUpdate()
    {
        if (DataManager.Player is not { } player) return;
        var (before, now) = (days, ServerClock.NowMs);
        days = ServerClock.DayOf(now) + ServerClock.DayOf(now - drift);
        if (before > 0 && days > before) player.RequestTasks(showLoading: false);    // he may be in a battle
    }
}
