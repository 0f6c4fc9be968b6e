using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.Server;

namespace Tests.Net;

/// <summary>The game and its real server, with a line between them that breaks when a battle's reply is on its way.</summary>
public sealed class LostReplyTests : NetTest
{
    sealed class BreakingServer(GameServer behind) : NearServer
    {
        public bool hasBroken;

        public override Task<string> AskAsync(string pathAndQuery, IReadOnlyList<KeyValuePair<string, string>>? form = null) =>
            behind.AskAsync(pathAndQuery, form);

        public override ServerLine Connect()
        {
            var (game, near) = ServerLine.Pair();
            var far = behind.Connect();
            _ = PassAsync(near, far, lost: null);
            _ = PassAsync(far, near, hasBroken ? null : "battle.end");
            return game;
        }

        async Task PassAsync(ServerLine from, ServerLine to, string? lost)
        {
            var isWhole = true;
            while (isWhole && await from.WaitAsync(default))
                while (from.TryReceive(out var packet))
                    if (packet.name == lost) (isWhole, hasBroken) = (false, true);
                    else to.Send(packet);
            from.Dispose();
            to.Dispose();
        }

        public override void Dispose() => behind.Dispose();
    }

    readonly string folder = Directory.CreateTempSubdirectory("skerrywar").FullName;
    readonly BreakingServer breaking;

    public LostReplyTests()
    {
        var settings = new ServerSettings { database = Path.Combine(folder, "players.db"), isAtHome = true };
        NearServer.current = breaking = new(new GameServer(settings, static _ => { }));
    }

    [Fact]
    public void A_battle_whose_reply_comes_twice_counts_once()
    {
        const int raiders = 3, stars = 3, killingTask = 2, starTask = 3;
        SignIn();
        var player = DataManager.Player!;
        Until(() => player.GetTask(killingTask) is not null);
        BattleStartResponse? battle = null;
        new BattleStartCommand(1, [player.GetHarbingersSorted()[0].Uuid]) { callback = reply => battle = reply }.Send();
        Until(() => battle is not null);

        var isOver = false;
        var squad = new BattleUpdate
        {
            HeroUuid = battle!.Hero[0].HeroUuid, Survive = true, Monster = { new MonsterInfo { Type = 1, KillCount = raiders } },
        };
        new BattleEndCommand(new() { StoryId = 1, InstanceId = battle.InstanceId, IsWin = true, Hero = { squad } })
        {
            callback = _ => isOver = true,
        }.Send();
        Until(() => isOver);
        Assert.True(breaking.hasBroken);
        Until(() => (player.warTokenExp, Progress(killingTask), Progress(starTask)) == (raiders, raiders, stars));
        Assert.Equal(stars, player.GetTotalStars());

        int Progress(int task) => player.GetTask(task)!.Progress;
    }

    public override void Dispose()
    {
        base.Dispose();
        breaking.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
