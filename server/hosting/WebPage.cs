using System.Globalization;
using System.Net;
using System.Text;

namespace Varnhold.Skerrywar.Server;

/// <summary>
/// Answers a web request on a connection: GET, or POST with the fields of a form. Who fetches files can go on and ask for the next one.
/// </summary>
static class WebPage
{
    const int longestHead = 8_192, longestForm = 16_384;
    const string close = "Connection: close";

    static readonly TimeSpan patience = TimeSpan.FromSeconds(10), patienceForFiles = TimeSpan.FromMinutes(5);

    /// <param name="findFile">Gives the file that an address stands for, or null if it is something to ask the server.</param>
    /// <param name="mayJoin">Whether another account may be made for this address.</param>
    public static async Task ServeAsync(Stream stream, GameServer server, Func<string, string?> findFile, Func<bool> mayJoin)
    {
        while (await AnswerAsync(stream, server, findFile, mayJoin).ConfigureAwait(false)) { }
    }

    /// <returns>Whether the connection stays open for more.</returns>
    static async Task<bool> AnswerAsync(Stream stream, GameServer server, Func<string, string?> findFile, Func<bool> mayJoin)
    {
        using var limit = new CancellationTokenSource(patience);
        var (head, rest) = await ReadHeadAsync(stream, limit.Token).ConfigureAwait(false);
        var lines = head.Split("\r\n");
        if (lines[0].Split(' ') is not [("GET" or "POST") and var method, var path, "HTTP/1.1" or "HTTP/1.0"] || !path.StartsWith('/'))
        {
            await ReplyAsync(stream, "400 Bad Request", "", limit.Token).ConfigureAwait(false);
            return false;
        }

        if (method == "GET" && findFile(path) is { } file)
        {
            limit.CancelAfter(patienceForFiles);
            var staysOpen = lines[0].EndsWith("1.1", StringComparison.Ordinal) && !lines.Contains(close, StringComparer.OrdinalIgnoreCase);
            await SendAsync(stream, file, staysOpen, limit.Token).ConfigureAwait(false);
            return staysOpen;
        }

        var length = method == "POST" ? LengthOf(lines) : 0;
        if (length is < 0 or > longestForm)
        {
            await ReplyAsync(stream, "413 Content Too Large", "", limit.Token).ConfigureAwait(false);
            return false;
        }
        var form = new byte[length];
        var have = Math.Min(length, rest.Length);
        rest.AsSpan(0, have).CopyTo(form);
        await stream.ReadExactlyAsync(form.AsMemory(have), limit.Token).ConfigureAwait(false);
        var answer = await server.AskAsync(path, [.. Fields(Encoding.UTF8.GetString(form))], mayJoin).ConfigureAwait(false);
        var status = ReferenceEquals(answer, WebAnswers.closed) ? "503 Service Unavailable" : "200 OK";     // balancers look at no more
        await ReplyAsync(stream, status, answer, limit.Token).ConfigureAwait(false);
        return false;
    }

    /// <summary>Reads up to the empty line after the headers. The rest is what has come after that already.</summary>
    static async Task<(string head, byte[] rest)> ReadHeadAsync(Stream stream, CancellationToken cancel)
    {
        var buffer = new byte[longestHead];
        for (var length = 0; length < buffer.Length;)
        {
            var read = await stream.ReadAsync(buffer.AsMemory(length), cancel).ConfigureAwait(false);
            if (read == 0) break;
            length += read;
            var end = buffer.AsSpan(0, length).IndexOf("\r\n\r\n"u8);
            if (end >= 0) return (Encoding.ASCII.GetString(buffer, 0, end), buffer[(end + 4)..length]);
        }
        throw new InvalidDataException("No web request.");
    }

    /// <summary>The length that the headers give for the body; −1 if it is missing or no number.</summary>
    static int LengthOf(string[] lines)
    {
        const string name = "Content-Length:";
        var line = Array.Find(lines, static line => line.StartsWith(name, StringComparison.OrdinalIgnoreCase));
        return int.TryParse(line?[name.Length..].Trim(), NumberStyles.None, CultureInfo.InvariantCulture, out var length) ? length : -1;
    }

    static IEnumerable<KeyValuePair<string, string>> Fields(string form) =>
        from field in form.Split('&', StringSplitOptions.RemoveEmptyEntries)
        let parts = field.Split('=', 2)
        select KeyValuePair.Create(WebUtility.UrlDecode(parts[0]), WebUtility.UrlDecode(parts.ElementAtOrDefault(1) ?? ""));

    static async Task SendAsync(Stream stream, string path, bool staysOpen, CancellationToken cancel)
    {
        await using var file = File.OpenRead(path);
        await stream.WriteAsync(Head("200 OK", "application/octet-stream", file.Length, staysOpen), cancel).ConfigureAwait(false);
        await file.CopyToAsync(stream, cancel).ConfigureAwait(false);
        await stream.FlushAsync(cancel).ConfigureAwait(false);
    }

    static byte[] Head(string status, string type, long length, bool staysOpen = false) => Encoding.ASCII.GetBytes(
        $"HTTP/1.1 {status}\r\nContent-Type: {type}\r\nContent-Length: {length}\r\n{(staysOpen ? "" : close + "\r\n")}\r\n");

    static async Task ReplyAsync(Stream stream, string status, string json, CancellationToken cancel)
    {
        var body = Encoding.UTF8.GetBytes(json);
        await stream.WriteAsync((byte[])[.. Head(status, "application/json", body.Length), .. body], cancel).ConfigureAwait(false);
        await stream.FlushAsync(cancel).ConfigureAwait(false);
    }
}
