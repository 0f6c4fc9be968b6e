using System.Text.Json;
using System.Text.Json.Serialization;

namespace Varnhold.Skerrywar.Server;

/// <summary>How a server is set up. One that runs on its own reads this from server.json.</summary>
public sealed class ServerSettings
{
    /// <summary>The file in which the players are kept.</summary>
    public string database = "players.db";

    /// <summary>The folder that holds the tables.</summary>
    public string content = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>This server's number in the list of servers.</summary>
    public int id = 1;

    /// <summary>All servers that players can choose, this one among them. Nothing but the key has to be the same on each.</summary>
    public List<ListedServer> servers = [new()];

    /// <summary>32 random bytes as hexadecimal digits, the same for all servers of the list. Without it the server makes its own.</summary>
    public string? tokenKey;

    /// <summary>The port for accounts and the list of servers.</summary>
    public int webPort = 8443;

    /// <summary>Certificate and private key as PEM files. Without them the server listens to this machine only.</summary>
    public string? certificate, privateKey;

    public int mostConnections = 20_000;
    public int mostConnectionsFromOneAddress = 50;

    /// <summary>The store's public key (PEM), with which it signs payments. Without it nothing can be bought.</summary>
    public string? storeKey;

    /// <summary>Words that players can type in once each, and the row of ProduceInfo that each gives.</summary>
    public Dictionary<string, int> giftWords = [];

    /// <exception cref="InvalidDataException">The file says something that can't be understood.</exception>
    public static ServerSettings Read(string path)
    {
        try
        {
            return JsonSerializer.Deserialize(File.ReadAllText(path), ServerSettingsJson.Default.ServerSettings) ?? new ServerSettings();
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"{path}: {error.Message}", error);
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
    UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow)]
[JsonSerializable(typeof(ServerSettings))]
sealed partial class ServerSettingsJson : JsonSerializerContext;
