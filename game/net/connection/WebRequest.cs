using System.Text;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>A request to a web service, and its answer.</summary>
/// <remarks>It is only sent to services that prove who they are, or to those on this machine.</remarks>
public sealed class WebRequest : IDisposable
{
    /// <summary>The most bytes that anybody may answer: somewhat more than the largest file of the game.</summary>
    const long largestReply = 52 << 20;

    /// <summary>Only tests have another one, for a server whose certificate nobody vouches for.</summary>
    internal static Lazy<HttpClient> client { get; set; } = new(static () => new() { Timeout = System.Threading.Timeout.InfiniteTimeSpan });

    readonly CancellationTokenSource gaveUp = new();
    long received;

    /// <param name="form">The fields to send. Without them the request is a GET.</param>
    public WebRequest(string url, WebForm? form)
    {
        this.url = url;
        reply = Task.Run(() => Ask(form));
    }

    public string url { get; }

    public Task<byte[]> reply { get; }

    /// <summary>Bytes of the answer that have come.</summary>
    public long receivedBytes => Volatile.Read(ref received);

    public bool isDone => reply.IsCompleted;

    /// <summary>Why there is no answer; null while it may still come.</summary>
    public string? error => reply.IsFaulted ? reply.Exception.GetBaseException().Message : reply.IsCanceled ? "given up" : null;

    public string text => reply.IsCompletedSuccessfully ? Encoding.UTF8.GetString(reply.Result) : "";

    internal static NearServer serverInside =>
        NearServer.current ?? throw new InvalidOperationException("No server runs inside the game");

    async Task<byte[]> Ask(WebForm? form)
    {
        gaveUp.Token.ThrowIfCancellationRequested();    // otherwise a game that has ended would start its server again
        var address = new Uri(url);
        if (address.Host == NearServer.Host)
            return Encoding.UTF8.GetBytes(await serverInside.AskAsync(address.PathAndQuery, form));
        if (address.Scheme != Uri.UriSchemeHttps && !address.IsLoopback)
            throw new InvalidOperationException("The address is not secure: it has to begin with https");
        using var content = form is null ? null : new FormUrlEncodedContent(form);
        using var request = new HttpRequestMessage(form is null ? HttpMethod.Get : HttpMethod.Post, address) { Content = content };
        using var response = await client.Value.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, gaveUp.Token);
        response.EnsureSuccessStatusCode();
        try
        {
            await using var stream = await response.Content.ReadAsStreamAsync(gaveUp.Token);
            using var answer = new MemoryStream();
            var buffer = new byte[16 << 10];
            while (await stream.ReadAsync(buffer, gaveUp.Token) is var count and > 0)
            {
                if (Interlocked.Add(ref received, count) > largestReply) throw new InvalidDataException("The answer is too long");
                answer.Write(buffer, 0, count);
            }
            return answer.ToArray();
        }
        catch (IOException e) { throw new HttpRequestException("The answer breaks off: " + e.Message, e); }    // and not the disk's fault
    }

    public void Dispose() => gaveUp.Cancel();
}
