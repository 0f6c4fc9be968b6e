using Tests.Server;
using Varnhold.Skerrywar.Protocol;

namespace Bench.Servers;

/// <summary>Servers in processes of their own, all before one PostgreSQL database or each with a file.</summary>
sealed class Fleet : IDisposable
{
    /// <summary>Gift words that bring 100 coins each, but only once.</summary>
    public const int words = 20_000;

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("skerrywar");
    readonly HttpClient web = new();
    readonly Random chance = new();

    public readonly ServerProcess[] servers;

    /// <summary>The devices of those who are there from the start.</summary>
    public readonly string[] newcomers, veterans;

    /// <param name="database">Null for a file, which only one server can use.</param>
    public Fleet(int count, string? database, int newcomers, int veterans)
    {
        database ??= Path.Combine(folder.FullName, "players.db");
        this.newcomers = Settlers.Settle(database, newcomers, haveAll: false);
        this.veterans = Settlers.Settle(database, veterans, haveAll: true);
        var gifts = Enumerable.Range(0, words).ToDictionary(static word => "COINS" + word, static _ => 10100);
        servers = [.. Enumerable.Range(0, count).Select(_ => new ServerProcess(folder.FullName, database, gifts))];
    }

    ServerProcess Any()
    {
        lock (chance) return servers[chance.Next(servers.Length)];
    }

    /// <summary>Somebody who comes to any of the servers, and to another one when his line breaks.</summary>
    public Visitor Visitor(string device) => new(
        device,
        async (path, form) =>
        {
            using var fields = new FormUrlEncodedContent(form);
            var answer = await web.PostAsync($"http://localhost:{Any().WebPort}{path}", fields);
            return await answer.Content.ReadAsStringAsync();
        },
        () => ServerLine.ConnectAsync("localhost", Any().GamePort, secure: false, default));

    public void Dispose()
    {
        foreach (var server in servers) server.Dispose();
        web.Dispose();
        folder.Delete(recursive: true);
    }
}
