using System.Security.Cryptography;
using System.Text;
using Proto;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.Server;

namespace Bench.Servers;

using Player = Varnhold.Skerrywar.Server.Player;

/// <summary>Players who are there before the servers start. They have bread for all battles that a bench may want.</summary>
static class Settlers
{
    const int bread = 100_000_000;

    /// <param name="database">A file that no server uses yet, or a PostgreSQL database.</param>
    /// <param name="haveAll">Whether they have all islands, heroes and things, and not only what a newcomer has.</param>
    /// <returns>The devices by which they sign in.</returns>
    public static string[] Settle(string database, int count, bool haveAll)
    {
        string[] devices = [.. Enumerable.Range(0, count).Select(static _ => Accounts.NewDeviceId())];
        var connections = Database.Open(new ServerSettings { database = database }, Console.WriteLine);
        var state = Make(haveAll).Write();
        connections[0].Transact(() =>
        {
            foreach (var device in devices)
            {
                var hash = SHA256.HashData(Encoding.UTF8.GetBytes(device));
                var (aid, _) = Accounts.FindOrAdd(connections[0], device, isAtHome: false, static () => true);
                connections[0].Do("INSERT INTO players (aid, token, signedIn, state) VALUES ($1, $2, 0, $3)", aid, hash, state);
            }
            return true;
        });
        connections[0].Keep();
        foreach (var connection in connections) connection.Dispose();
        return devices;
    }

    static Player Make(bool hasAll)
    {
        var player = new Player();
        var turn = new Turn(player, DateTimeOffset.UtcNow.ToUnixTimeMilliseconds());
        Newcomers.Equip(turn);
        if (hasAll) GiveAll(turn);
        (player.resources[(int)ResourceId.Gold], player.resources[(int)ResourceId.Physical]) = (0, bread);
        return player;
    }

    static void GiveAll(Turn turn)
    {
        const int ribbons = 10, things = 3;
        var player = turn.player;
        var kinds = Proto.MonsterInfo.Instance._table.Count + 1;
        int[] kills = [.. Enumerable.Range(0, kinds).Select(static kind => 100 * kind)];
        foreach (var island in LevelInfo.Instance._table)
            player.islands[island.number] = new()
            {
                isWon = true, stars = [.. island.StarConditions.Select(static _ => 1)], houses = [island.Houses, 0],
                kills = [.. Enumerable.Range(0, kinds).Select(kind => island.Enemies.Any(raider => raider!.list[0] == kind) ? 9 : 0)],
            };
        player.chapter = ChapterInfo.Instance._table.Count;
        foreach (var hero in HeroInfo.Instance._table)
        {
            if (!player.heroes.Exists(known => known.id == hero.number)) Heroes.Join(turn, hero.number);
            turn.Give(new Thing(ERewardType.ItemType, ribbons + hero.number, ribbons));
        }
        foreach (var hero in player.heroes)
        {
            (hero.hpLevel, hero.attackLevel, hero.classLevel) = (5, 5, 5);
            (hero.equip, hero.equipLevel, hero.kills) = (1 + hero.id % 8, 2, kills);
        }
        foreach (var item in ItemInfo.Instance._table) turn.Give(new Thing(ERewardType.ItemType, item.number, things));
        for (var letter = 0; letter < things; letter++) Mail.Send(turn, "season", [new(ERewardType.ResourceType, 1, 100)]);
        foreach (var chest in TreasureBoxInfo.Instance._table) player.chests[chest.number] = new() { opened = 30, lastOpened = turn.now };
    }
}
