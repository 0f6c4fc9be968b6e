namespace Varnhold.Skerrywar;

/// <summary>
/// Asks for the tasks when a day ends. The server begins the next one with the player's next command, and then tells all that is new.
/// </summary>
public sealed class NewDay : Component
{
    long today;

    protected override void OnUpdate()
    {
        if (DataManager.Player is not { } player) return;
        var before = today;
        today = ServerClock.DayOf(ServerClock.NowMs);
        if (before > 0 && today > before) player.RequestTasks(showLoading: false);    // he may be in a battle
    }
}
