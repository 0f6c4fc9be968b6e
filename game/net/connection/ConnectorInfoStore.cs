namespace Varnhold.Skerrywar;

/// <summary>Where the game connects to, once a server has been chosen.</summary>
public static class ConnectorInfoStore
{
    static ConnectorInfo? stored;

    /// <summary>None until the zone is known.</summary>
    public static ConnectorInfo? Current => stored is { Zone.Length: > 0 } ? stored : null;

    public static void SetZone(string zone) => (stored ??= new()).Zone = zone;

    internal static void Reset() => stored = null;
}
