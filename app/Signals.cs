using System.Runtime.InteropServices;
using Engine;

namespace Varnhold.Skerrywar.App;

/// <summary>
/// Ends the game when the system asks it to, as closing its window does: settings and log are written. Asked twice, it ends at once.
/// </summary>
sealed class Signals : IDisposable
{
    readonly PosixSignalRegistration[] registrations =
        [.. new[] { PosixSignal.SIGTERM, PosixSignal.SIGINT,
            PosixSignal.SIGHUP }.Select(static signal => PosixSignalRegistration.Create(signal, Quit))];

    static void Quit(PosixSignalContext signal)
    {
        signal.Cancel = !GameLoop.QuitAsked;
        GameLoop.QuitAsked = true;
    }

    public void Dispose()
    {
        foreach (var registration in registrations) registration.Dispose();
    }
}
