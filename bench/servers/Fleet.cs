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

    public Fleet(int count, string? database)
    {
        var gifts = Enumerable.Range(0, words).ToDictionary(static word => "COINS" + word, static _ => 10100);
        servers = [.. Enumerable.Range(0, count).Select(i =>
            new ServerProcess(folder.FullName, database ?? Path.Combine(folder.FullName, $"{i}.db"), gifts))];
    }

    ServerProcess Any()
    {
        lock (chance) return servers[chance.Next(servers.Length)];
    }

    /// <summary>Somebody who comes to any of the servers, and to another one when his line breaks.</summary>
    public Visitor Visitor() => new(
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
