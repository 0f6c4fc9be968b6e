using Varnhold.Net;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.UI;

namespace Tests.Net;

public sealed class GameCommandTests : NetTest
{
    readonly List<string> heard = [];

    public GameCommandTests()
    {
        SignIn();
        Until(() => Waits == 0);
        server.commands.Clear();
    }

    static int Waits => LoadingManager.Instance.Requests.Count;

    BattleStartCommand Command => new(5, [30, 10, 20])
    {
        callback = reply => heard.Add($"battle {reply.InstanceId}"),
        onFailure = error => heard.Add($"failure {error?.Code}"),
    };

    static Response Battle(string name, Request request) => PlayServer.Success(request, new BattleStartResponse { InstanceId = 99 });

    [Fact]
    public void What_a_film_has_brought_is_asked_for_after_a_new_sign_in()
    {
        const int gems = 2, doubledSpoils = 8;
        server.reply = static (_, request) => PlayServer.Refusal(request, GetAdvertPushInfoCommand.notKnownYet);
        DataManager.Instance.ApplyInit(new()
        {
            Uid = 70, ServerTime = 1_900_000_000_000, BattleTokenInfo = new(),
            AdvertInfo = new() { Advert = { new AdvertInfo { Id = doubledSpoils }, new AdvertInfo { Id = gems } } },
        });
        Until(() => server.commands.Count > 0 && Waits == 0);
        Assert.Equal(gems, Assert.Single(server.commands).request.Param.Unpack<GetAdvertPushInfo>().AdId);
        Assert.Empty(tips);
    }

    [Fact]
    public void What_a_skipped_battle_brings_is_nobodys_before_it_is_taken()
    {
        const int ribbon = 11;
        var spoils = new Reward { Type = ERewardType.ItemType, Item = new() { ConfigId = ribbon }, RewardCount = 2 };
        server.reply = (_, request) => PlayServer.Success(request, new LookAdvertInfo
        {
            Info = new() { Advert = new() { Id = (int)Proto.Film.SkippedBattle }, RewardList = new() { Reward = { spoils } } },
        });
        complaints.Clear();
        new GetAdvertPushInfoCommand(Proto.Film.SkippedBattle, 0)
        {
            callback = gift => heard.Add($"{gift.Info.RewardList.Reward.Count} kind"),
        }.Send();
        Until(() => heard.Count > 0);
        Assert.Equal(["1 kind"], heard);
        Assert.Empty(complaints);
    }

    [Fact]
    public void A_reply_reaches_who_has_asked_also_in_a_pause()
    {
        server.reply = Battle;
        TimeManager.SetTimeScale(this, 0);
        Frames(3);
        Command.Send();
        Assert.Equal(1, Waits);
        Until(() => heard.Count > 0);
        TimeManager.ClearTimeScale(this);
        Assert.Equal(["battle 99"], heard);
        Assert.Equal(0, Waits);
        var asked = Assert.Single(server.commands).request.Param.Unpack<BattleStartRequest>();
        Assert.Equal((5, "30 10 20"), (asked.StoryId, string.Join(" ", asked.HeroUuid)));
    }

    /// <summary>For each case the server's answer, what the sender hears and what the player is told.</summary>
    static readonly Dictionary<string, (Func<string, Request, Response?> reply, string heard, string? tip)> failures = new()
    {
        ["refuses"] = ((_, request) => PlayServer.Refusal(request, 8), "failure 8", "Error/8"),
        ["has an error"] = ((_, request) => PlayServer.Refusal(request, 5002), "failure 5002", null),
        ["gives no reason"] = ((_, request) => new() { SeqId = request.SeqId }, "failure ", null),
        ["answers something else"] = ((_, request) => PlayServer.Success(request, new Login()), "failure ", "Error/TIPS/Network"),
        ["answers nothing"] = ((_, request) => new() { SeqId = request.SeqId, Status = true }, "failure ", "Error/TIPS/Network"),
        ["is silent"] = ((_, _) => null, "failure ", "Error/TIPS/Network"),
    };

    public static TheoryData<string> Failures => [.. failures.Keys];

    [Theory, MemberData(nameof(Failures))]
    public void A_failure_reaches_who_has_asked(string what)
    {
        server.reply = failures[what].reply;
        Command.Send();
        Until(() => heard.Count > 0, hurry: 0.5);
        Frames(10);
        Assert.Equal([failures[what].heard], heard);
        Assert.Equal(failures[what].tip is { } tip ? [LocalizationHelpers.Translate(tip)] : [], tips);
        Assert.Equal(0, Waits);
        Assert.Equal(what.StartsWith("answers", StringComparison.Ordinal) ? 1 : 0, TakeExceptions().Count);    // for developers
    }

    static readonly Dictionary<string, Action<PlayServer>> losses = new()
    {
        ["The server hangs up"] = static server => server.HangUp(),
        ["Nothing more is heard of it"] = static _ => NetClock.skipped += 10,
        ["The device has slept"] = static _ => Scenes.First<SleepWatch>()!.lastFrame -= TimeSpan.FromHours(1),
        ["Its clock has run on meanwhile"] = static _ => NetClock.skipped += 3600,
    };

    public static TheoryData<string> Losses => [.. losses.Keys];

    [Theory, MemberData(nameof(Losses))]
    public void What_a_lost_connection_has_swallowed_is_sent_again_under_its_old_number(string how)
    {
        server.reply = (_, _) => null;
        BattleStartCommand first = Command, second = Command;
        second.Send();
        first.Send();
        Until(() => server.commands.Count == 2);

        server.reply = Battle;
        losses[how](server);
        Until(static () => SFSManager.Instance.connection.IsConnectingAnew);
        Assert.Equal(2, Waits);    // whoever has asked still sees that he waits
        Until(() => heard.Count == 2);
        Assert.Equal((0, false), (Waits, SFSManager.Instance.connection.IsConnectingAnew));
        Assert.Equal([second.seqId, first.seqId, first.seqId, second.seqId], server.commands.Select(command => command.request.SeqId));
        Assert.Equal(["battle 99", "battle 99"], heard);
        Assert.Equal(2, server.logins.Count);
        Assert.Empty(messages);
    }

    [Fact]
    public void Without_a_server_the_player_waits_no_longer_than_for_a_late_reply()
    {
        server.isDeaf = true;
        server.HangUp();
        Until(() => SFSManager.Instance.State != ServerState.SERVER_CONNECTED);
        Command.Send();
        Until(() => heard.Count > 0, hurry: 0.5);
        Assert.Equal(["failure "], heard);
        Assert.Equal(0, Waits);

        server.isDeaf = false;
        server.reply = Battle;
        Until(() => SFSManager.Instance.State == ServerState.SERVER_CONNECTED, hurry: 0.05);
        Command.Send();
        Until(() => heard.Count == 2);
        Assert.Equal("battle 99", heard[1]);
    }

    [Fact]
    public void A_sign_that_takes_no_input_tells_that_the_game_connects_anew()
    {
        var all = ConnectionSign.Build();
        var sign = all.Child("Sign")!;
        scene.Add(new("Canvas", new RectTransform()) { new Canvas(), all });
        Frames(3);
        Assert.False(sign.Active);
        server.isDeaf = true;
        server.HangUp();
        Until(() => sign.Active);
        Assert.Equal(0, Waits);
        server.isDeaf = false;
        Until(() => !sign.Active, hurry: 0.05);
        Assert.Equal(ServerState.SERVER_CONNECTED, SFSManager.Instance.State);
    }

    [Fact]
    public void A_player_who_is_no_longer_let_in_may_sign_in_again()
    {
        server.refuses = true;
        server.HangUp();
        Until(() => messages.Count > 0);
        Assert.Equal(ServerState.SERVER_CONNECT_FAIL, SFSManager.Instance.State);    // it rests until he has answered
        Assert.Equal(1, server.asked.Count(path => path == "/account/login"));

        server.refuses = false;
        answer!(LoginHub.MessageBoxResult.OK);
        Until(() => SFSManager.Instance.State == ServerState.SERVER_CONNECTED);
        Assert.Equal(2, server.asked.Count(path => path == "/account/login"));
    }

    [Fact]
    public void What_the_game_says_by_itself_during_a_battle_shows_no_wait()
    {
        server.reply = (_, _) => null;
        new BattleUpdateCommand([new() { HeroUuid = 1 }], 99).Send();
        ServerBook.SetServerTime(ServerClock.NowMs + 86_400_000);
        Until(() => server.commands.Count == 2);
        Assert.Equal("task.info", server.commands[1].name);
        Assert.Equal(0, Waits);
    }

    [Fact]
    public void What_a_new_day_should_have_brought_is_asked_for_again_after_the_next_sign_in()
    {
        var tomorrow = new Init { Uid = 70, ServerTime = 1_900_000_000_000 + 86_400_000, BattleTokenInfo = new() };
        server.reply = static (_, _) => null;
        DataManager.Instance.ApplyInit(tomorrow);
        Until(() => server.commands.Exists(static command => command.name == "shop.allShopInfo"));
        CommandManager.Instance.EndAll();    // the server has forgotten who asked
        server.commands.Clear();
        DataManager.Instance.ApplyInit(tomorrow);
        Until(() => server.commands.Exists(static command => command.name == "shop.allShopInfo"));
        Assert.Single(server.logins);    // at another one it would be yesterday
    }

    [Fact]
    public void The_end_of_a_battle_counts_kills_stars_and_tired_heroes()
    {
        server.Push("push.init", new Init
        {
            Uid = 70, AdvertInfo = new(), BattleTokenInfo = new(),
            Hero = { new Hero { Uuid = 1, ConfigId = 1, Morale = 100, StageType = 1, StageLevel = 1, HpLevel = 1, AttackLevel = 1 } },
            StoryInfo = { Story(1, 1, 0, 0) },
        });
        var player = DataManager.Player!;
        Until(() => player.FindHarbinger(1) is not null);

        var usual = server.reply;
        server.reply = (name, request) => name != "battle.end" ? usual(name, request) : PlayServer.Success(request, new BattleEndResponse
        {
            Hero = { new BattleUpdate { HeroUuid = 1, Morale = 60 }, new BattleUpdate { HeroUuid = 404 } },
            StoryInfo = { Story(1, 1, 1, 1), Story(2, 0, 0, 0) },
        });
        var monsters = new[] { new MonsterInfo { Type = 2, KillCount = 3 }, new MonsterInfo { Type = 8, KillCount = 1 } };
        var isOver = false;
        var squad = new BattleUpdate { HeroUuid = 1, Monster = { monsters } };
        var report = new BattleEndRequest { StoryId = 1, IsWin = true, Hero = { squad } };
        new BattleEndCommand(report) { callback = _ => isOver = true }.Send();
        Until(() => isOver);

        Assert.Equal(["2: 3", "8: 1"], player.GetKillRecord(1)!.Select(kill => $"{kill.EnemyId}: {kill.Count}"));
        Assert.Equal(4, player.warTokenExp);
        Assert.Equal(3, player.GetTotalStars());
        Assert.Equal(3, player.FindChapter(1)!.earnedStars);
        Assert.NotNull(player.FindLevelProgress(2));
        Until(() => Waits == 0);
    }

    static StoryInfo Story(int id, params int[] stars) => new() { StoryId = id, IsWin = stars.Contains(1), Star = { stars } };

    [Fact]
    public void What_was_spent_is_told_by_the_server()
    {
        server.Push("push.costList", new PushCostList
        {
            CostList = new()
            {
                Cost =
                {
                    new Cost { Type = ERewardType.HeroType, Id = 1, Count = 5 },
                    new Cost { Type = ERewardType.ResourceType, Id = 2, CostCount = 10, Count = 40 },
                },
            },
        });
        Until(() => DataManager.Player!.GetDiamond().count == 40);
        Assert.Equal(0, DataManager.Player!.GetGold().count);
    }
}
