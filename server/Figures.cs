namespace Varnhold.Skerrywar.Server;

/// <summary>Counts what the log tells of each minute.</summary>
sealed class Figures
{
    int commands, refusals, payments;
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

    public void Paid(int count) => Interlocked.Add(ref payments, count);

    /// <summary>Writes a line, unless nothing has happened, and begins to count anew.</summary>
    public void Write(Action<string> log, int players)
    {
        lock (this)
        {
            if (players + commands + payments > 0)
                log($"Players: {players}, commands: {commands}, refused: {refusals}, payments: {payments}, slowest answer: {slowest} ms");
            (commands, refusals, payments, slowest) = (0, 0, 0, 0);
        }
    }
}
