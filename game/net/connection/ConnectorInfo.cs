namespace Varnhold.Skerrywar;

/// <summary>Which part of the game servers to log in to, and the places where they may be reached, each tried in its turn.</summary>
public sealed class ConnectorInfo
{
    const int mostRefills = 3;

    readonly Queue<(string host, int port)> addresses = new();
    int passes;

    public string Zone { get; set; } = "";

    /// <summary>False once the last round has begun.</summary>
    public bool CanRetry => passes < mostRefills;

    public void Restart()
    {
        passes = 0;
        Refill();
    }

    void Refill()
    {
        addresses.Clear();
        foreach (var server in DataManager.Instance.GetServerConnectInfos())
            foreach (var port in server.Ports) addresses.Enqueue((server.Ip, port));
        if (addresses.Count == 0) LoggerHelper.Error("There is no address at which a game server could be reached");
    }

    /// <summary>An empty host when all have been tried often enough.</summary>
    public (string host, int port) NextAddress()
    {
        if (addresses.Count == 0 && CanRetry)
        {
            passes++;
            Refill();
        }
        return addresses.TryDequeue(out var next) ? next : ("", 0);
    }
}
