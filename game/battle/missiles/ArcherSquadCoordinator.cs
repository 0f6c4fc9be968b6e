namespace Varnhold.Skerrywar;

/// <summary>Knows all archers of a squad. Now and then it lets one of the player's archers shoot almost without error.</summary>
public sealed class ArcherSquadCoordinator : SquadCoordinatorAgentTracker<Archery>
{
    const float luck = 0.4f, focusedSpread = 0.01f;

    /// <summary>One bow is heard for all that the squad bends within so many seconds.</summary>
    const float drawTime = 0.5f;

    double nextFocusTime, nextDrawTime;

    public List<Archery> TrackedArchers => tracked;

    /// <returns>How far off the next shot may go.</returns>
    public float AdjustSpread(float spread)
    {
        if (playerSquad is null || Time.Now <= nextFocusTime || Chance.Main.Float() >= luck) return spread;
        nextFocusTime = Time.Now + Chance.Main.Int(20, 30);
        return spread * focusedSpread;
    }

    /// <summary>Whether an archer who bends his bow now is the one who is heard for the squad.</summary>
    public bool TryHearDraw()
    {
        if (Time.Now < nextDrawTime) return false;
        nextDrawTime = Time.Now + drawTime;
        return true;
    }
}
