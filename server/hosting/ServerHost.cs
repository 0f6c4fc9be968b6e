namespace Varnhold.Skerrywar.Server;

/// <summary>A server on a machine of its own: the rules, and the two ports by which players reach them.</summary>
sealed class ServerHost : IDisposable
{
    /// <summary>The most bytes in a command. What a game says in one packet is a tenth of it.</summary>
    const int largestCommand = 16 << 10;

    /// <summary>The most commands of a player that wait in memory. A game rarely sends another one before it has its answer.</summary>
    const int mostUnread = 16;

    /// <summary>The most commands in a second. A player who taps as fast as he can comes to ten.</summary>
    const int commandsASecond = 50;

    /// <summary>
    /// Seconds for which a new connection may wait if too many come from its address. Games hang up after ten on the web, else after three,
    /// and a busy server needs some of that itself.
    /// </summary>
    const int longestWaitOnWeb = 8, longestWaitToPlay = 1;

    readonly GameServer server;
    readonly Listener web, game;

    public ServerHost(ServerSettings settings, Action<string> log)
    {
        server = new GameServer(settings, log);
        try
        {
            if (!server.ready.GetAwaiter().GetResult()) throw new IOException("See above.");
            var here = settings.servers.Find(listed => listed.id == settings.id)!;
            Task ServeWebAsync(Stream stream, Func<bool> mayJoin) =>
                WebPage.ServeAsync(stream, server, path => settings.Release?.FileAt(path), mayJoin);
            web = new Listener(settings.webPort, longestWaitOnWeb, settings, ServeWebAsync, log, server.figures.TurnedAway);
            game = new Listener(here.port, longestWaitToPlay, settings, (stream, _) => PlayAsync(stream), log, server.figures.TurnedAway);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    public int WebPort => web.Port;
    public int GamePort => game.Port;

    async Task PlayAsync(Stream stream)
    {
        var line = ServerLine.Over(stream, largestCommand, mostUnread);
        await server.ServeAsync(line, commandsASecond).ConfigureAwait(false);
        await line.Closed.ConfigureAwait(false);
    }

    public void Dispose()
    {
        web?.Dispose();
        game?.Dispose();
        server.Dispose();
    }
}
