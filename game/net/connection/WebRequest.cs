using System.Net.Http;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>A request to a web service, and its answer.</summary>
/// <remarks>It is only sent to services that prove who they are, or to those on this machine.</remarks>
public sealed class WebRequest : IDisposable
{
    const long largestReply = 16 << 20;

    static readonly Lazy<HttpClient> client = new(() =>
        new() { Timeout = Timeout.InfiniteTimeSpan, MaxResponseContentBufferSize = largestReply });

    readonly CancellationTokenSource gaveUp = new();
    readonly Task<string> reply;

    /// <param name="form">The fields to send. Without them the request is a GET.</param>
    public WebRequest(string url, WebForm? form)
    {
        this.url = url;
        reply = Task.Run(() => Ask(form));
    }

    public string url { get; }

    public bool isDone => reply.IsCompleted;

    /// <summary>Why there is no answer; null while it may still come.</summary>
    public string? error => reply.IsFaulted ? reply.Exception.GetBaseException().Message : reply.IsCanceled ? "given up" : null;

    public string text => reply.IsCompletedSuccessfully ? reply.Result : "";

    internal static NearServer serverInside =>
        NearServer.current ?? throw new InvalidOperationException("No server runs inside the game");

    async Task<string> Ask(WebForm? form)
    {
        gaveUp.Token.ThrowIfCancellationRequested();    // otherwise a game that has ended would start its server again
        var address = new Uri(url);
        if (address.Host == NearServer.Host) return await serverInside.AskAsync(address.PathAndQuery, form);
        if (address.Scheme != Uri.UriSchemeHttps && !address.IsLoopback)
            throw new InvalidOperationException("The address is not secure: it has to begin with https");
        using var content = form is null ? null : new FormUrlEncodedContent(form);
        using var request = new HttpRequestMessage(form is null ? HttpMethod.Get : HttpMethod.Post, address) { Content = content };
        using var response = await client.Value.SendAsync(request, gaveUp.Token);
        response.EnsureSuccessStatusCode();
        return await response.Content.ReadAsStringAsync(gaveUp.Token);
    }

    public void Dispose() => gaveUp.Cancel();
}
