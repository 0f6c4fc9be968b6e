using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.Server;

namespace Tests.Server;

/// <summary>Tests with a server of their own, whose clock they set.</summary>
public abstract class ServerTest : IDisposable
{
    protected readonly string folder = Directory.CreateTempSubdirectory("skerrywar").FullName;
    protected readonly Clock clock = new();
    protected readonly ServerLog log = [];

    private protected ServerSettings settings { get; }
    private protected GameServer server { get; private set; }

    protected ServerTest()
    {
        settings = new ServerSettings { database = Path.Combine(folder, "players.db"), giftWords = { ["HERRING"] = 20050 } };
        server = new GameServer(settings, log.Add, clock);
    }

    /// <summary>What a game reports after two minutes of fighting.</summary>
    private protected BattleEndRequest Won(BattleStartResponse start, int coins, int kills, int island = 1)
    {
        clock.now += TimeSpan.FromMinutes(2);
        return Battle.Won(start, coins, kills, island);
    }

    /// <summary>Stops the server and starts it again.</summary>
    private protected void Restart()
    {
        server.Dispose();
        server = new GameServer(settings, log.Add, clock);
    }

    public void Dispose()
    {
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
