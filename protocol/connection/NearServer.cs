namespace Varnhold.Skerrywar.Protocol;

/// <summary>
/// The server that runs inside the game. It needs no network, and is asked in the same words as one that is far away: its web addresses
/// begin with <see cref="Origin"/>, and its server list names <see cref="Host"/> as the place to connect to.
/// </summary>
public abstract class NearServer
{
    public const string Host = "server.inside";
    public const string Origin = "https://" + Host;

    /// <summary>None while the game plays against a server elsewhere.</summary>
    public static NearServer? current { get; set; }

    public abstract ServerLine Connect();

    /// <summary>
    /// What a web request would answer: the path with its query, and the form for a POST. Answers on another thread.
    /// </summary>
    public abstract Task<string> AskAsync(string pathAndQuery, IReadOnlyList<KeyValuePair<string, string>>? form = null);
}
