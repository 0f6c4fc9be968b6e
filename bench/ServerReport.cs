using System.Diagnostics;
using System.Text.Json.Nodes;
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.Server;

namespace Bench;

/// <summary>
/// What the game server does in a second, and how long a player waits. Players are connected within the process and share the processor
/// with it: for one core run it as <c>taskset -c 0 dotnet run -c Release --project bench server</c>.
/// </summary>
static class ServerReport
{
    const int commands = 20_000;

    /// <summary>Number of players who ask at the same time.</summary>
    const int atOnce = 32;

    public static void Write()
    {
        var folder = Directory.CreateTempSubdirectory("skerrywar");
        try
        {
            var start = Stopwatch.GetTimestamp();
            using (var server = Start(folder, 0))
            {
                new Guest(server).SignIn();
                var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
                Console.WriteLine($"From the start of the server to the first player signed in: {time:0} ms");
            }
            Measure(folder, 50, print: false);      // until everything is compiled at its best
            Console.WriteLine("players   commands/s   one at a time: median, 99 % ms   32 at once: median, 99 % ms   KB a player");
            foreach (var players in (int[])[1, 100, 10_000]) Measure(folder, players, print: true);
        }
        finally { folder.Delete(recursive: true); }
    }

    static GameServer Start(DirectoryInfo folder, int number) =>
        new(new ServerSettings { database = Path.Combine(folder.FullName, $"{number}.db") }, Console.WriteLine);

    static void Measure(DirectoryInfo folder, int count, bool print)
    {
        using var server = Start(folder, count);
        var before = GC.GetTotalMemory(forceFullCollection: true);
        var players = new Guest[count];
        for (var i = 0; i < count; i++) (players[i] = new Guest(server)).SignIn();
        var memory = (GC.GetTotalMemory(forceFullCollection: true) - before) / 1024.0 / count;

        var alone = new double[Math.Min(commands, 5000)];
        for (var i = 0; i < alone.Length; i++) alone[i] = players[i % count].Next();

        var drivers = Math.Min(atOnce, count);
        var times = new double[commands];
        var start = Stopwatch.GetTimestamp();
        Task.WaitAll([.. Enumerable.Range(0, drivers).Select(driver => Task.Factory.StartNew(() =>
        {
            // No two drivers share a player.
            var mine = players.Where((_, player) => player % drivers == driver).ToArray();
            for (var i = driver; i < commands; i += drivers) times[i] = mine[i / drivers % mine.Length].Next();
        }, TaskCreationOptions.LongRunning))]);
        var seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        if (print)
            Console.WriteLine($"{count,7}{commands / seconds,13:0}{Part(alone, 50),18:0.000}{Part(alone, 99),9:0.000}"
                + $"{Part(times, 50),22:0.000}{Part(times, 99),9:0.000}{memory,19:0.0}");
    }

    static double Part(double[] times, int percent) => times.Order().ElementAt(times.Length * percent / 100);

    /// <summary>A player who fights, reports, improves his heroes and fights again.</summary>
    sealed class Guest(GameServer server)
    {
        readonly ServerLine line = server.Connect();
        Init player = null!;
        BattleStartResponse battle = null!;
        int number;

        public void SignIn()
        {
            var account = JsonNode.Parse(server.AskAsync("/account/login?",
                [new("deviceid", Guid.NewGuid().ToString("N")), new("accounttype", "Anonymous")]).Result)!["responseData"]!;
            var login = new Login { Aid = (long)account["aid"]!, Token = (string)account["token"]!, ServerId = 1 };
            line.Send(new Packet(PacketKind.Login, "home", login.ToByteArray()));
            Read();
            player = Init.Parser.ParseFrom(Read().bytes.Span);
        }

        /// <summary>Sends the next command. Returns the milliseconds until the reply is there.</summary>
        public double Next()
        {
            var heroes = player.Hero.Select(static hero => hero.Uuid);
            var (name, request) = (number % 8) switch
            {
                0 => ("battle.start", (IMessage?)new BattleStartRequest { StoryId = 1, HeroUuid = { heroes } }),
                < 4 => ("battle.update", new BattleUpdateRequest { InstanceId = battle.InstanceId, Hero = { Squads() } }),
                4 => ("battle.end", new BattleEndRequest
                {
                    StoryId = 1, InstanceId = battle.InstanceId, IsWin = true, Hero = { Squads() },
                }),
                5 => ("battle.acceptReward", null),
                6 => ("story.info", null),
                _ => ("hero.upgradeHp", new UpgradeHpRequest { HeroUuid = player.Hero[0].Uuid }),
            };
            var envelope = new Request { SeqId = ++number, Param = request is null ? null : Any.Pack(request) };
            var start = Stopwatch.GetTimestamp();
            line.Send(new Packet(PacketKind.Message, name, envelope.ToByteArray()));
            Packet packet;
            do packet = Read(); while (packet.name != name);
            var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            if (name == "battle.start") battle = Response.Parser.ParseFrom(packet.bytes.Span).Detail.Unpack<BattleStartResponse>();
            return time;
        }

        IEnumerable<BattleUpdate> Squads() =>
            player.Hero.Select(hero => new BattleUpdate { HeroUuid = hero.Uuid, Survive = true, Deaths = number % 3 });

        Packet Read()
        {
            Packet packet;
            while (!line.TryReceive(out packet)) line.WaitAsync(default).AsTask().Wait();
            return packet;
        }
    }
}
