using System.Net.NetworkInformation;

namespace Varnhold.Skerrywar;

/// <summary>Knows whether the device is connected, and writes each change into the log, which developers read.</summary>
public sealed class InternetVerifier : Singleton<InternetVerifier>
{
    volatile bool isOnline = NetworkInterface.GetIsNetworkAvailable();

    public bool IsOnline => isOnline;

    protected override void OnStart()
    {
        NetworkChange.NetworkAvailabilityChanged += Follow;
        StartRoutine(WaitForNetwork());
    }

    IEnumerator WaitForNetwork()
    {
        yield return Wait.EndOfFrame;    // by then the log knows whether a developer reads it
        while (!isOnline) yield return null;
        Log.Info("The computer is online");
    }

    protected override void OnDestroy()
    {
        NetworkChange.NetworkAvailabilityChanged -= Follow;
        base.OnDestroy();
    }

    void Follow(object? sender, NetworkAvailabilityEventArgs change)
    {
        isOnline = change.IsAvailable;
        Log.Info(isOnline ? "The computer is online" : "The computer is offline");
    }
}
