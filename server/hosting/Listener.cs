using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography.X509Certificates;

namespace Varnhold.Skerrywar.Server;

/// <summary>
/// Takes connections on a port. They are encrypted; without a certificate only this machine can connect. No address gets more than its
/// share of them, at the same time or in a second, and a connection that says nothing useful is closed.
/// </summary>
sealed class Listener : IDisposable
{
    static readonly TimeSpan patience = TimeSpan.FromSeconds(10);

    /// <summary>How long an address takes to get all connections that it may have.</summary>
    const int secondsToFill = 50;

    /// <summary>New accounts in a day for each connection that an address may have. They are kept for ever.</summary>
    const int accountsADay = 10;

    /// <summary>An address that is connected, or was a moment ago.</summary>
    sealed class Caller
    {
        public int connections, knocks, accounts;
        public long second, day = -1;
    }

    readonly TcpListener socket;
    readonly int longestWait;
    readonly ServerSettings settings;
    readonly SslStreamCertificateContext? certificate;
    readonly Func<Stream, Func<bool>, Task> serve;
    readonly Action<string> log;
    readonly Action turnAway;

    /// <summary>Only touched under its lock.</summary>
    readonly Dictionary<IPAddress, Caller> callers = [];
    int all;
    long lastSecond;

    /// <param name="port">0 takes any that is free.</param>
    /// <param name="longestWait">The most seconds that a connection waits to come in: fewer than those after which games hang up.</param>
    /// <param name="serve">
    /// Serves a connection. When this is done the connection is closed. It can ask whether the address may have another account.
    /// </param>
    /// <param name="turnAway">Called for each connection that is one too many.</param>
    public Listener(
        int port, int longestWait, ServerSettings settings, Func<Stream, Func<bool>, Task> serve, Action<string> log, Action turnAway)
    {
        (this.longestWait, this.settings, this.serve, this.log, this.turnAway) = (longestWait, settings, serve, log, turnAway);
        if (settings.certificate is { } file)
        {
            using var pem = X509Certificate2.CreateFromPemFile(file, settings.privateKey);

            // Windows can't use keys that come straight from a PEM file.
            var own = X509CertificateLoader.LoadPkcs12(pem.Export(X509ContentType.Pkcs12), null);

            // Players get all that the file holds. Whatever it lacks isn't fetched: nobody could connect until that has come.
            var chain = new X509Certificate2Collection();
            chain.ImportFromPemFile(file);
            certificate = SslStreamCertificateContext.Create(own, chain, offline: true);
        }
        try
        {
            var isBoth = certificate is not null && Socket.OSSupportsIPv6;      // some machines have only IPv4
            socket = new TcpListener(isBoth ? IPAddress.IPv6Any : certificate is null ? IPAddress.Loopback : IPAddress.Any, port);
            if (isBoth) socket.Server.DualMode = true;
            socket.Start();
        }
        catch (Exception error) when (error is SocketException or ArgumentOutOfRangeException)
        {
            throw new IOException($"Port {port} can't be used: {error.Message}", error);
        }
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
            catch (Exception error) when (error is ObjectDisposedException or InvalidOperationException
                or SocketException { SocketErrorCode: SocketError.OperationAborted } || !socket.Server.IsBound)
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
        var address = CallerAt(((IPEndPoint)client.Client.RemoteEndPoint!).Address);
        try
        {
            if (!Enter(address) || !await WaitAsync(address).ConfigureAwait(false))
            {
                turnAway();
                return;
            }
            client.NoDelay = true;
            client.Client.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
            var stream = await SecureAsync(client.GetStream()).ConfigureAwait(false);
            await serve(stream, () => MayJoin(address)).ConfigureAwait(false);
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
            Leave(address);
        }
    }

    /// <summary>
    /// Whoever has an IPv6 address has all others of his network, and often 256 networks that lie side by side. These count as one.
    /// </summary>
    internal static IPAddress CallerAt(IPAddress address)
    {
        if (address.AddressFamily != AddressFamily.InterNetworkV6 || address.IsIPv4MappedToIPv6) return address;
        var bytes = address.GetAddressBytes();
        Array.Clear(bytes, 7, 9);
        return new(bytes);
    }

    /// <summary>Counts a connection. False if there are too many.</summary>
    bool Enter(IPAddress address)
    {
        var present = Environment.TickCount64 / 1000;
        lock (callers)
        {
            if (present != lastSecond)
                foreach (var (gone, _) in callers.Where(caller => caller.Value.connections == 0 && caller.Value.second < present
                    && caller.Value.day < Today))
                    callers.Remove(gone);
            lastSecond = present;

            all++;
            if (!callers.TryGetValue(address, out var caller)) callers.Add(address, caller = new Caller());
            caller.connections++;
            return all <= settings.mostConnections && caller.connections <= settings.mostConnectionsFromOneAddress;
        }
    }

    /// <summary>
    /// Waits until the connection may come in. False if that takes so long that the game has hung up: places are for those who are there.
    /// </summary>
    async Task<bool> WaitAsync(IPAddress address)
    {
        for (var seconds = 0; !MayBeNew(address); seconds++)
        {
            if (seconds == longestWait) return false;
            await Task.Delay(1000).ConfigureAwait(false);
        }
        return true;
    }

    /// <summary>Counts a new connection, unless there are enough for this second.</summary>
    bool MayBeNew(IPAddress address)
    {
        lock (callers)
        {
            var (caller, present) = (callers[address], Environment.TickCount64 / 1000);
            if (caller.second < present) (caller.second, caller.knocks) = (present, 0);
            return ++caller.knocks <= Math.Max(1, settings.mostConnectionsFromOneAddress / secondsToFill);
        }
    }

    static long Today => Environment.TickCount64 / (24 * 3_600_000);

    /// <summary>Counts another account, unless there are enough for a day.</summary>
    bool MayJoin(IPAddress address)
    {
        lock (callers)
        {
            var caller = callers[address];
            if (caller.day < Today) (caller.day, caller.accounts) = (Today, 0);
            return ++caller.accounts <= accountsADay * (long)settings.mostConnectionsFromOneAddress;
        }
    }

    void Leave(IPAddress address)
    {
        lock (callers)
        {
            all--;
            callers[address].connections--;
        }
    }

    async Task<Stream> SecureAsync(Stream stream)
    {
        if (certificate is null) return stream;
        using var limit = new CancellationTokenSource(patience);
        var secure = new SslStream(stream);
        var options = new SslServerAuthenticationOptions { ServerCertificateContext = certificate };
        await secure.AuthenticateAsServerAsync(options, limit.Token).ConfigureAwait(false);
        return secure;
    }

    public void Dispose()
    {
        socket.Dispose();
        certificate?.TargetCertificate.Dispose();
    }
}
