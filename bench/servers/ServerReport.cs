using System.Diagnostics;
using Varnhold.Skerrywar.Server;

namespace Bench.Servers;

/// <summary>
/// What the server within the game does in a second, and how long a player waits. The players share the processor with it: for one core run
/// it as <c>taskset -c 0 dotnet run -c Release --project bench server</c>.
/// </summary>
static class ServerReport
{
    const int starts = 10, seconds = 10;

    public static void Write() => WriteAsync().GetAwaiter().GetResult();

    static async Task WriteAsync()
    {
        var folder = Directory.CreateTempSubdirectory("skerrywar");
        try
        {
            var times = new List<double>();
            for (var i = 0; i < starts; i++)
            {
                var start = Stopwatch.GetTimestamp();
                using var server = Start(folder, i / 2);        // each file once new, once old
                await Visitor(server, Guid.NewGuid().ToString("N")).SignInAsync();
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
            Console.WriteLine($"From the start to the first player signed in: {times[0]:0} ms; when all is compiled {times.Min():0} ms");
            Console.WriteLine("players               commands/s   median, ms    99 %, ms");
            foreach (var players in (int[])[100, 1, 1_000, 10_000])        // the first ones until everything is compiled at its best
                foreach (var haveAll in (bool[])[false, true])
                {
                    var number = haveAll ? -players : -players - 1;
                    var devices = Settlers.Settle(Place(folder, number), players, haveAll);
                    using var server = Start(folder, number);
                    var visitors = await Crowd.GatherAsync(devices, device => Visitor(server, device));
                    var who = haveAll ? "all islands" : "newcomers";
                    Console.WriteLine($"{players,7} {who,-12}{await Crowd.MeasureAsync(visitors, seconds)}");
                }
        }
        finally { folder.Delete(recursive: true); }
    }

    static GameServer Start(DirectoryInfo folder, int number) =>
        new(new ServerSettings { database = Place(folder, number) }, Console.WriteLine);

    static string Place(DirectoryInfo folder, int number) => Path.Combine(folder.FullName, $"{number}.db");

    public static Visitor Visitor(GameServer server, string device) =>
        new(device, (path, form) => server.AskAsync(path, form), () => Task.FromResult(server.Connect()));
}
