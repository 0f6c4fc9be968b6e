using System.Diagnostics;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Authentication;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Google.Protobuf;
using Tests.Server;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.Server;

namespace Bench.Servers;

/// <summary>
/// How long it takes until all are back who played when their server went down. They have one address, as in a mobile network or behind a
/// balancer, and all call at the same moment. Calls are encrypted.
/// </summary>
static class RestartReport
{
    const double longestWait = 60;

    public static void Write() => WriteAsync().GetAwaiter().GetResult();

    static async Task WriteAsync()
    {
        Console.WriteLine("players  connections allowed   half are back   99 %      all    calls");
        await MeasureAsync(1500, 20_000);       // as docs/server.md advises behind a balancer
        await MeasureAsync(300, new ServerSettings().mostConnectionsFromOneAddress);
    }

    static async Task MeasureAsync(int players, int mostFromOneAddress)
    {
        var folder = Directory.CreateTempSubdirectory("skerrywar");
        try
        {
            var (database, certificate) = (Path.Combine(folder.FullName, "players.db"), Path.Combine(folder.FullName, "server.pem"));
            WriteCertificate(certificate);
            var devices = Settlers.Settle(database, players, haveAll: false);
            Login[] logins;
            using (var before = new GameServer(new ServerSettings { database = database }, Console.WriteLine))
            {
                var visitors = await Crowd.GatherAsync(devices, device => ServerReport.Visitor(before, device));
                logins = Array.ConvertAll(visitors, static visitor => visitor.login);
            }

            using var server = new ServerProcess(folder.FullName, database, [], certificate, mostFromOneAddress);
            using var ending = new CancellationTokenSource(TimeSpan.FromSeconds(longestWait));
            var start = Stopwatch.GetTimestamp();
            var calls = 0;
            var times = await Task.WhenAll(logins.Select(login => Task.Run(async () =>
            {
                try { Interlocked.Add(ref calls, await ReturnAsync(server.GamePort, login, ending.Token)); }
                catch (OperationCanceledException) { return double.PositiveInfinity; }
                return Stopwatch.GetElapsedTime(start).TotalSeconds;
            })));
            Array.Sort(times);
            Console.WriteLine($"{players,7}{mostFromOneAddress,21}{times[players / 2],14:0.0} s{times[players * 99 / 100],7:0.0} s"
                + $"{times[^1],7:0.0} s{calls,9}");
        }
        finally { folder.Delete(recursive: true); }
    }

    /// <summary>Calls with the game's own patience until the server lets the player in.</summary>
    /// <returns>How many calls that took.</returns>
    static async Task<int> ReturnAsync(int port, Login login, CancellationToken ending)
    {
        for (var calls = 1; ; calls++)
        {
            if (await IsLetInAsync(port, login, ending)) return calls;
            if (calls % (1 + ConnectorInfo.mostRefills) == 0) await Task.Delay(TimeSpan.FromSeconds(SFSConnection.restSeconds), ending);
        }
    }

    static async Task<bool> IsLetInAsync(int port, Login login, CancellationToken ending)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(ending);
        patience.CancelAfter(TimeSpan.FromSeconds(SFSConnection.connectSeconds));
        var socket = new TcpClient { NoDelay = true };
        try
        {
            await socket.ConnectAsync("localhost", port, patience.Token);
            var secure = new SslStream(socket.GetStream(), false, static (_, _, _, _) => true);      // nobody vouches for the certificate
            await secure.AuthenticateAsClientAsync(new SslClientAuthenticationOptions { TargetHost = "localhost" }, patience.Token);
            patience.CancelAfter(TimeSpan.FromSeconds(SFSConnection.loginSeconds));
            var line = ServerLine.Over(secure, 1 << 20);        // stays open, as that of somebody who plays
            line.Send(new Packet(PacketKind.Login, "home", login.ToByteArray()));
            if (await line.WaitAsync(patience.Token) && line.TryReceive(out var result) && result.bytes.Span is [1]) return true;
        }
        catch (Exception error) when (error is IOException or SocketException or AuthenticationException
            || error is OperationCanceledException && !ending.IsCancellationRequested)
        { }
        socket.Dispose();
        return false;
    }

    static void WriteCertificate(string file)
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);      // as certbot makes them
        var request = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256);
        using var certificate = request.CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddDays(1));
        File.WriteAllText(file, certificate.ExportCertificatePem() + "\n" + key.ExportPkcs8PrivateKeyPem());
    }
}
