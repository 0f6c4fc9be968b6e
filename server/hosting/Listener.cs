using System.Collections.Concurrent;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography.X509Certificates;

namespace Varnhold.Skerrywar.Server;

/// <summary>
/// Takes connections on a port. They are encrypted; without a certificate only this machine can connect. No address gets more than its
/// share of them, and a connection that says nothing useful is closed.
/// </summary>
sealed class Listener : IDisposable
{
    static readonly TimeSpan patience = TimeSpan.FromSeconds(10);

    readonly TcpListener socket;
    readonly ServerSettings settings;
    readonly X509Certificate2? certificate;
    readonly Func<Stream, Task> serve;
    readonly Action<string> log;
    readonly ConcurrentDictionary<IPAddress, int> connections = new();
    int all;

    /// <param name="port">0 takes any that is free.</param>
    /// <param name="serve">Serves a connection. When this is done the connection is closed.</param>
    public Listener(int port, ServerSettings settings, Func<Stream, Task> serve, Action<string> log)
    {
        (this.settings, this.serve, this.log) = (settings, serve, log);
        if (settings.certificate is { } file)
        {
            using var pem = X509Certificate2.CreateFromPemFile(file, settings.privateKey);

            // Windows can't use keys that come straight from a PEM file.
            certificate = X509CertificateLoader.LoadPkcs12(pem.Export(X509ContentType.Pkcs12), null);
        }
        socket = new TcpListener(certificate is null ? IPAddress.Loopback : IPAddress.IPv6Any, port);
        if (certificate is not null) socket.Server.DualMode = true;
        socket.Start();
        _ = AcceptAsync();
    }

    public int Port => ((IPEndPoint)socket.LocalEndpoint).Port;

    async Task AcceptAsync()
    {
        while (true)
        {
            try
            {
                _ = TakeAsync(await socket.AcceptTcpClientAsync().ConfigureAwait(false));
            }
            catch (Exception error) when (error is ObjectDisposedException or InvalidOperationException || !socket.Server.IsBound)
            {
                return;
            }
            catch (SocketException error)
            {
                log("A connection could not be taken: " + error.Message);
                await Task.Delay(100).ConfigureAwait(false);
            }
        }
    }

    async Task TakeAsync(TcpClient client)
    {
        var address = ((IPEndPoint)client.Client.RemoteEndPoint!).Address;
        try
        {
            if (Interlocked.Increment(ref all) > settings.mostConnections
                || connections.AddOrUpdate(address, 1, static (_, count) => count + 1) > settings.mostConnectionsFromOneAddress) return;
            client.NoDelay = true;
            client.Client.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
            await serve(await SecureAsync(client.GetStream()).ConfigureAwait(false)).ConfigureAwait(false);
        }
        catch (Exception error) when (error is IOException or OperationCanceledException or SocketException or ObjectDisposedException
            or System.Security.Authentication.AuthenticationException or InvalidDataException)
        {
            // A connection that fails here harms nobody else.
        }
        catch (Exception error)
        {
            log("A connection ended with an error: " + error);
        }
        finally
        {
            client.Dispose();
            Interlocked.Decrement(ref all);
            if (connections.AddOrUpdate(address, 0, static (_, count) => count - 1) <= 0) connections.TryRemove(new(address, 0));
        }
    }

    async Task<Stream> SecureAsync(Stream stream)
    {
        if (certificate is null) return stream;
        using var limit = new CancellationTokenSource(patience);
        var secure = new SslStream(stream);
        var options = new SslServerAuthenticationOptions { ServerCertificate = certificate };
        await secure.AuthenticateAsServerAsync(options, limit.Token).ConfigureAwait(false);
        return secure;
    }

    public void Dispose()
    {
        socket.Dispose();
        certificate?.Dispose();
    }
}
