namespace Varnhold.Skerrywar.Server;

/// <summary>Counts what the log tells of each minute.</summary>
sealed class Figures
{
    int commands, refusals, payments, turnedAway, missedCalls, missedFiles;
    long slowest;

    public void Answered(TimeSpan time, bool isRefusal)
    {
        lock (this)
        {
            commands++;
            if (isRefusal) refusals++;
            slowest = Math.Max(slowest, (long)time.TotalMilliseconds);
        }
    }

    /// <summary>Somebody could not connect, since he or all together had too many connections.</summary>
    public void TurnedAway()
    {
        lock (this) turnedAway++;
    }

    public void Paid(int count)
    {
        lock (this) payments += count;
    }

    /// <summary>Games tell by web of what they have called in vain: the server itself, or a file of a release.</summary>
    public void Asked(string path)
    {
        lock (this)
        {
            if (path == "/log/login") missedCalls++;
            else if (path == "/log/cdn") missedFiles++;
        }
    }

    /// <summary>Writes a line, unless nothing has happened, and begins to count anew.</summary>
    public void Write(Action<string> log, int players)
    {
        lock (this)
        {
            if (players + commands + payments + turnedAway + missedCalls + missedFiles > 0)
                log($"Players: {players}, commands: {commands}, refused: {refusals}, payments: {payments}, slowest answer: {slowest} ms"
                    + (turnedAway > 0 ? $", connections turned away: {turnedAway}" : "")
                    + (missedCalls > 0 ? $", connections that failed: {missedCalls}" : "")
                    + (missedFiles > 0 ? $", downloads that failed: {missedFiles}" : ""));
            (commands, refusals, payments, slowest, turnedAway, missedCalls, missedFiles) = (0, 0, 0, 0, 0, 0, 0);
        }
    }
}
