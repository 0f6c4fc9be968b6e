using Tests.Server;

namespace Bench.Servers;

/// <summary>What servers in processes of their own do in a second: one with a file, then one, two and four before PostgreSQL.</summary>
static class FleetReport
{
    const int players = 1000;
    const double secondsToWarmUp = 5;       // until everything is compiled at its best

    public static void Write(int seconds) => WriteAsync(seconds).GetAwaiter().GetResult();

    static async Task WriteAsync(int seconds)
    {
        Console.WriteLine($"{players} players                   commands/s   median, ms    99 %, ms");
        await MeasureAsync(1, null, seconds);
        if (!Postgres.IsInstalled)
        {
            Console.WriteLine("PostgreSQL is not installed on this machine.");
            return;
        }
        using var postgres = new Postgres();
        foreach (var servers in (int[])[1, 2, 4]) await MeasureAsync(servers, postgres.Place, seconds);
    }

    static async Task MeasureAsync(int servers, string? database, int seconds)
    {
        using var fleet = new Fleet(servers, database, players, players);
        var place = $"{servers} {(database is null ? "SQLite" : "PostgreSQL")}";
        foreach (var (who, devices) in ((string, string[])[])[("newcomers", fleet.newcomers), ("all islands", fleet.veterans)])
        {
            var visitors = await Crowd.GatherAsync(devices, fleet.Visitor);
            await Crowd.MeasureAsync(visitors, secondsToWarmUp);
            Console.WriteLine($"{place,-12} {who,-12}    {await Crowd.MeasureAsync(visitors, seconds)}");
        }
    }
}
