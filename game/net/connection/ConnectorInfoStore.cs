namespace Varnhold.Skerrywar;

/// <summary>The addresses to which the game connects, once a server has been chosen.</summary>
public static class ConnectorInfoStore
{
    static ConnectorInfo? stored;

    /// <summary>The present addresses; none until the zone is known.</summary>
    public static ConnectorInfo? Current => stored is { Zone.Length: > 0 } ? stored : null;

    public static void SetZone(string zone) => (stored ??= new()).Zone = zone;

    internal static void Reset() => stored = null;
}
