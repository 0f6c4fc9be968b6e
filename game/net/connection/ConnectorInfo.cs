namespace Varnhold.Skerrywar;

/// <summary>The zone of the game servers to log in to, and the addresses where they may be reached, tried one after the other.</summary>
public sealed class ConnectorInfo
{
    internal const int mostRefills = 3;

    readonly Queue<(string host, int port)> addresses = new();
    int passes;

    public string Zone { get; set; } = "";

    /// <summary>Whether there will be another round through the addresses.</summary>
    public bool CanRetry => passes < mostRefills;

    public void Restart()
    {
        passes = 0;
        Refill();
    }

    void Refill()
    {
        addresses.Clear();
        foreach (var server in ServerBook.Instance.GetServerConnectInfos())
            foreach (var port in server.Ports) addresses.Enqueue((server.Ip, port));
        if (addresses.Count == 0) LoggerHelper.Error("There is no address at which a game server could be reached");
    }

    /// <summary>The next address. Its host is empty when all have been tried often enough.</summary>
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
