namespace Varnhold.Skerrywar.Protocol;

/// <summary>
/// The server that runs inside the game. It needs no network, and is asked in the same words as one that is far away: its web addresses
/// begin with <see cref="Origin"/>, and its server list names <see cref="Host"/> as the place to connect to.
/// </summary>
public abstract class NearServer : IDisposable
{
    public const string Host = "server.inside";
    public const string Origin = "https://" + Host;

    static readonly Lock opening = new();
    static NearServer? open;

    /// <summary>Makes and starts such a server. The program sets it.</summary>
    public static Func<NearServer>? start { get; set; }

    /// <summary>
    /// Starts when it is first asked for, on whichever thread that is: a game that plays against a server elsewhere needs none.
    /// </summary>
    public static NearServer? current
    {
        get { lock (opening) return open ??= start?.Invoke(); }
        set { lock (opening) open = value; }
    }

    /// <summary>To be called before the program ends.</summary>
    public static void Stop()
    {
        lock (opening)
        {
            open?.Dispose();
            open = null;
        }
    }

    /// <summary>Whether it can be used, once that is known.</summary>
    public virtual Task<OpeningResult> OpeningAsync() => Task.FromResult(OpeningResult.Success);

    public abstract ServerLine Connect();

    /// <summary>Answers a web request on another thread: the path with its query, and the form for a POST.</summary>
    public abstract Task<string> AskAsync(string pathAndQuery, IReadOnlyList<KeyValuePair<string, string>>? form = null);

    public abstract void Dispose();
}
