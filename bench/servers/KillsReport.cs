using Tests.Server;
using Varnhold.Skerrywar.Protocol;

namespace Bench.Servers;

/// <summary>
/// Kills servers, and now and then their database, while players earn and spend. Each player writes down for himself what he was told, and
/// compares when he comes back: nothing may be lost, and nothing done twice.
/// </summary>
static class KillsReport
{
    const int servers = 4, players = 100, databaseEach = 5;

    static int wrong, compared, commands;

    public static void Write(int kills) => WriteAsync(kills).GetAwaiter().GetResult();

    static async Task WriteAsync(int kills)
    {
        using var postgres = new Postgres();
        using var fleet = new Fleet(servers, postgres.Place, players / 2, players / 2);
        var visitors = await Crowd.GatherAsync([.. fleet.newcomers, .. fleet.veterans], fleet.Visitor);
        using var ending = new CancellationTokenSource();
        var living = visitors.Select(visitor => Task.Run(() => LiveAsync(visitor, ending.Token))).ToList();

        var chance = new Random(7);
        var ofDatabase = 0;
        for (var kill = 1; kill <= kills; kill++)
        {
            await Task.Delay(chance.Next(200, 1500));
            if (kill % 10 == 0) Console.WriteLine($"{kill} kills, {commands} commands, {compared} comparisons, {wrong} wrong");
            if (kill % databaseEach == 0)
            {
                postgres.Kill();
                postgres.Start();
                ofDatabase++;
                continue;
            }
            var server = fleet.servers[chance.Next(servers)];
            server.Kill();
            await server.EndAsync();
            await RestartAsync(server);
        }
        ending.Cancel();
        await Task.WhenAll(living);
        Console.WriteLine($"{kills - ofDatabase} kills of a server, {ofDatabase} of the database, {players} players on {servers} servers: "
            + $"{commands} commands, {compared} comparisons, {wrong} wrong");
    }

    /// <summary>Starts a server as a supervisor does: it ends again while the database is not back yet.</summary>
    static async Task RestartAsync(ServerProcess server)
    {
        const int mostTries = 20;
        for (var tries = 1; ; tries++)
            try
            {
                server.Start();
                return;
            }
            catch (IOException) when (tries < mostTries) { await Task.Delay(500); }
    }

    /// <summary>Takes gifts that come once, and learns for them.</summary>
    static async Task LiveAsync(Visitor visitor, CancellationToken ending)
    {
        int coins = 0, level = visitor.player.Hero[0].HpLevel, calls = visitor.calls;
        for (var word = 0; !ending.IsCancellationRequested && word < Fleet.words; word++)
        {
            var gift = await visitor.AskAsync("giftCode.receiveReward", new ReceiveRewardRequest { Code = "COINS" + word });
            if (!gift.Status) Complain($"gift {word} was refused");
            coins += 100;
            Interlocked.Increment(ref commands);
            if (Prices.OfAttribute(visitor.player.Hero[0].ConfigId, level) is [var price, { count: 0 }] && price.count <= coins)
            {
                var lesson = await visitor.AskAsync("hero.upgradeHp", new UpgradeHpRequest { HeroUuid = visitor.player.Hero[0].Uuid });
                if (!lesson.Status) Complain($"level {level} was refused");
                (coins, level) = (coins - (int)price.count, level + 1);
                Interlocked.Increment(ref commands);
            }
            if (calls != visitor.calls) await CompareAsync();
        }
        await CompareAsync();

        async Task CompareAsync()
        {
            await visitor.CallAsync();
            calls = visitor.calls;
            Interlocked.Increment(ref compared);
            var (told, hp) = (visitor.player.Resources[0].Count, visitor.player.Hero[0].HpLevel);
            if ((told, hp) != (coins, level)) Complain($"has {told} coins and level {hp}, expected {coins} and {level}");
        }

        void Complain(string what)
        {
            Interlocked.Increment(ref wrong);
            Console.WriteLine($"Player {visitor.player.Uid}: {what}");
        }
    }
}
