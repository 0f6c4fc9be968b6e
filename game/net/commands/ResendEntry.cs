namespace Varnhold.Net;

/// <summary>A command that waits to be sent again: at once for the first time, then with pauses.</summary>
sealed class ResendEntry(GameCommand command)
{
    const double pauseSeconds = 5;

    double lastAttempt = double.NegativeInfinity;

    public readonly GameCommand command = command;

    public void TryResend()
    {
        if (NetClock.Now - lastAttempt < pauseSeconds) return;
        lastAttempt = NetClock.Now;
        LoggerHelper.Info("Resend command name: " + command.name);
        command.Resend();
    }
}
