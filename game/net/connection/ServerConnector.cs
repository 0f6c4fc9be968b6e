using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Calls game servers, one address after the other.</summary>
public sealed class ServerConnector(ConnectorInfo info)
{
    CancellationTokenSource gaveUp = new();

    public ConnectorInfo Info => info;

    public bool CanRetry => info.CanRetry;

    public void Restart() => info.Restart();

    /// <summary>Calls the next address, and gives up the one before.</summary>
    /// <returns>The line, once a server answers; nothing if no address is left.</returns>
    public Task<ServerLine>? ConnectNext()
    {
        gaveUp.Cancel();
        var (host, port) = info.NextAddress();
        if (host.Length == 0) return null;
        LoggerHelper.Info($"sfs connect to:{host}_{port}");
        if (host == NearServer.Host) return Task.Run(static () => WebRequest.serverInside.Connect());
        gaveUp = new();
        // A server on this machine may do without a certificate; then its web services have none either.
        var isOpen = new Uri(LoginHub.ServiceAddress).Scheme == Uri.UriSchemeHttp && new UriBuilder("http", host).Uri.IsLoopback;
        return ServerLine.ConnectAsync(host, port, secure: !isOpen, gaveUp.Token);
    }
}
