using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.Server;

namespace Tests.Server;

/// <summary>Tests with a server of their own, whose clock they set.</summary>
public abstract class ServerTest : IDisposable
{
    protected sealed class Clock : TimeProvider
    {
        public DateTimeOffset now = new(2031, 5, 4, 10, 0, 0, TimeSpan.Zero);

        public override DateTimeOffset GetUtcNow() => now;
    }

    protected readonly string folder = Directory.CreateTempSubdirectory("skerrywar").FullName;
    protected readonly Clock clock = new();
    protected readonly List<string> log = [];

    private protected ServerSettings settings { get; }
    private protected GameServer server { get; private set; }

    protected ServerTest()
    {
        settings = new ServerSettings { database = Path.Combine(folder, "players.db"), isAtHome = true, giftWords = { ["HERRING"] = 20050 } };
        server = new GameServer(settings, log.Add, clock);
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
