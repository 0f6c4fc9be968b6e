using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.RegularExpressions;

namespace Varnhold.Skerrywar.Server;

/// <summary>How a server is set up. One that runs on its own reads this from server.json.</summary>
public sealed partial class ServerSettings
{
    internal const int keyLength = 32;

    /// <summary>The file in which the players are kept, or a PostgreSQL database (Host=…) that any number of servers share.</summary>
    public string database = "players.db";

    /// <summary>
    /// Whether the server runs inside the game, where nobody looks after it: damage is mended as well as possible, and the log is quiet.
    /// </summary>
    [JsonIgnore] public bool isAtHome;

    /// <summary>The folder that holds the tables.</summary>
    public string content = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>This server's number in the list of servers.</summary>
    public int id = 1;

    /// <summary>All servers that share accounts, this one among them. Nothing but the key has to be the same on each.</summary>
    public List<ListedServer> servers = [new()];

    /// <summary>
    /// 32 random bytes as hexadecimal digits, the same for all servers of the list. Without it those who share a database make one.
    /// </summary>
    public string? tokenKey;

    /// <summary>The port for accounts and the list of servers.</summary>
    public int webPort = 8443;

    /// <summary>Certificate and private key as PEM files. Without them the server listens to this machine only.</summary>
    public string? certificate, privateKey;

    public int mostConnections = 20_000;

    /// <summary>Many players may have one address: mobile networks have few, and a balancer has one.</summary>
    public int mostConnectionsFromOneAddress = 500;

    /// <summary>
    /// The store's public key (PEM), or a file that holds it. The store signs with it what was paid, and which films were seen. Without it
    /// nothing can be bought.
    /// </summary>
    public string? storeKey;

    /// <summary>The newest release of the game's data, such as "releases/3". Players' games fetch what differs from their own.</summary>
    public string? release;

    /// <summary>Where games fetch releases, such as "https://files.example". Without any, this server hands them out.</summary>
    public List<string> releaseAddresses = [];

    /// <summary>The web page that has the newest game, for players whose own is too old for the release.</summary>
    public string? newestGame;

    /// <summary>Words that players can type in once each, and the row of ProduceInfo that each gives.</summary>
    public Dictionary<string, int> giftWords = [];

    internal bool IsDatabaseShared => SettingWord().IsMatch(database);

    /// <summary>A line for PostgreSQL begins with a word and "=". A file that is named so needs its folder before it.</summary>
    [GeneratedRegex("^[A-Za-z ]+=")]
    private static partial Regex SettingWord();

    /// <summary>The keys as the server uses them, once they have been checked.</summary>
    internal byte[]? TokenKey { get; private set; }
    internal string? StoreKey { get; private set; }
    internal Release? Release { get; private set; }

    /// <summary>Reads a file. Other files that it names lie beside it, unless it says where.</summary>
    /// <exception cref="InvalidDataException">The file says something that can't be understood.</exception>
    public static ServerSettings Read(string path)
    {
        try
        {
            var settings = JsonSerializer.Deserialize(File.ReadAllText(path), ServerSettingsJson.Default.ServerSettings) ?? new();
            if (!settings.IsDatabaseShared) settings.database = Beside(settings.database)!;
            settings.content = Beside(settings.content)!;
            (settings.certificate, settings.privateKey) = (Beside(settings.certificate), Beside(settings.privateKey));
            (settings.storeKey, settings.release) = (Beside(settings.storeKey), Beside(settings.release));
            return settings;
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"{path}, line {error.LineNumber + 1}: {error.Message}", error);
        }

        string? Beside(string? file) => file is null ? null : Path.Combine(Path.GetDirectoryName(Path.GetFullPath(path))!, file);
    }

    static bool IsSecure(string address) => Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme == Uri.UriSchemeHttps;

    /// <summary>Reads the keys, and makes sure of what would go wrong only later. To be called when the tables are there.</summary>
    /// <exception cref="InvalidDataException">Something makes no sense.</exception>
    internal void Check()
    {
        if (tokenKey is not null)
        {
            if (tokenKey.Length != 2 * keyLength || !tokenKey.All(char.IsAsciiHexDigit))
                throw new InvalidDataException($"tokenKey has to be {2 * keyLength} hexadecimal digits.");
            TokenKey = Convert.FromHexString(tokenKey);
        }
        if (storeKey is not null)
        {
            try
            {
                StoreKey = storeKey.StartsWith("-----", StringComparison.Ordinal) ? storeKey : File.ReadAllText(storeKey);
                using var key = RSA.Create();
                key.ImportFromPem(StoreKey);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException
                or ArgumentException or CryptographicException)
            {
                throw new InvalidDataException($"storeKey has to be a PEM file with a public key: {error.Message}", error);
            }
        }
        if (release is not null) Release = new Release(release, content);
        if (release is not null && newestGame is null)
            throw new InvalidDataException("newestGame is missing: a release leads players with an older game to that page.");
        if (releaseAddresses.Concat(newestGame is null ? [] : [newestGame]).FirstOrDefault(static text => !IsSecure(text)) is { } address)
            throw new InvalidDataException($"releaseAddresses, newestGame: {address} has to begin with https://.");
        if (releaseAddresses.Find(static text => new Uri(text).PathAndQuery.TrimEnd('/') is not ("" or "/cdn")) is { } longer)
            throw new InvalidDataException($"releaseAddresses: {longer} has to end with the host, where games ask for /cdn.");
        if (mostConnections < 1 || mostConnectionsFromOneAddress < 1)
            throw new InvalidDataException("mostConnections, mostConnectionsFromOneAddress: nobody could connect.");
        if (!servers.Exists(server => server.id == id)) throw new InvalidDataException($"servers lacks this one, {id}.");
        foreach (var (word, parcel) in giftWords)
        {
            if (word != word.Trim().ToUpperInvariant()) throw new InvalidDataException($"giftWords: {word} has to be in capitals.");
            if (ProduceInfo.Instance.Find(parcel) is null)
                throw new InvalidDataException($"giftWords: {word} gives {parcel}, which is no row of ProduceInfo.");
        }
    }
}

/// <summary>A line in the list of servers.</summary>
public sealed class ListedServer
{
    public int id = 1;
    public string name = "Home";
    public string zone = "home";
    public string host = NearServer.Host;
    public int port = 8444;
}

[JsonSourceGenerationOptions(
    IncludeFields = true, ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true,
    UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow, RespectNullableAnnotations = true)]
[JsonSerializable(typeof(ServerSettings))]
sealed partial class ServerSettingsJson : JsonSerializerContext;
