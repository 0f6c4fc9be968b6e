using System.Collections.Concurrent;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using Varnhold.Skerrywar.Server;
using WebRequest = Varnhold.Skerrywar.WebRequest;

namespace Tests.Start;

/// <summary>Hands out a release over TLS, as well or as badly as the test wants. Only this test trusts its certificate.</summary>
sealed class FileServer : IDisposable
{
    static readonly X509Certificate2 certificate = MakeCertificate();

    readonly TcpListener socket = new(IPAddress.Loopback, 0);
    readonly Lazy<HttpClient> usualClient = WebRequest.client;

    /// <summary>Ends with the server. Whoever gets no answer waits for it: a line that nobody held would close at any moment.</summary>
    readonly TaskCompletionSource closed = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>The folder with all releases.</summary>
    public string folder = "";

    public string bigVersion = "1.0", smallVersion = "1";

    /// <summary>The page that has the newest game.</summary>
    public string downloadUrl = "";

    /// <summary>Changes an answer, by its path. Null never answers.</summary>
    public Func<string, byte[], byte[]?> spoil = static (_, body) => body;

    /// <summary>Whether only half of each file comes.</summary>
    public bool isCutOff;

    public readonly ConcurrentQueue<string> asked = [];

    public FileServer()
    {
        WebRequest.client = new(static () => new(new HttpClientHandler
        {
            ServerCertificateCustomValidationCallback = static (_, theirs, _, _) => certificate.Equals(theirs),
        }));
        socket.Start();
        _ = Task.Run(AcceptAsync);
    }

    public string Address => $"https://localhost:{((IPEndPoint)socket.LocalEndpoint).Port}";

    static X509Certificate2 MakeCertificate()
    {
        using var key = RSA.Create(2048);
        var request = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
        using var made = request.CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddDays(1));
        return X509CertificateLoader.LoadPkcs12(made.Export(X509ContentType.Pkcs12), null);
    }

    async Task AcceptAsync()
    {
        try
        {
            while (true) _ = ServeAsync(await socket.AcceptTcpClientAsync());
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException or InvalidOperationException) { }
    }

    async Task ServeAsync(TcpClient client)
    {
        using var socket = client;
        try
        {
            await using var stream = new SslStream(client.GetStream());
            await stream.AuthenticateAsServerAsync(certificate);
            using var reader = new StreamReader(stream, leaveOpen: true);
            var path = (await reader.ReadLineAsync())!.Split(' ')[1].Split('?')[0];
            while (await reader.ReadLineAsync() is { Length: > 0 }) { }
            asked.Enqueue(path);
            if (spoil(path, Answer(path)) is not { } body)
            {
                await closed.Task;
                return;
            }
            var head = $"HTTP/1.1 200 OK\r\nContent-Length: {body.Length}\r\nConnection: close\r\n\r\n";
            await stream.WriteAsync(Encoding.ASCII.GetBytes(head));
            await stream.WriteAsync(isCutOff && path.StartsWith(Release.path, StringComparison.Ordinal) ? body[..(body.Length / 2)] : body);
        }
        catch (IOException) { }    // the game has hung up
    }

    byte[] Answer(string path) => path.StartsWith(Release.path, StringComparison.Ordinal)
        ? File.ReadAllBytes(Path.Combine(folder, path[Release.path.Length..]))
        : Encoding.UTF8.GetBytes($$$"""
            {"code":"SUCCESS","responseData":{"bigVersion":"{{{bigVersion}}}","smallVersion":"{{{smallVersion}}}","downloadUrl":"{{{downloadUrl}}}"}}
            """);

    public void Dispose()
    {
        socket.Dispose();
        closed.SetResult();
        WebRequest.client = usualClient;
    }
}
