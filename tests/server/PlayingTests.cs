using Varnhold.Skerrywar.Protocol;

namespace Tests.Server;

/// <summary>What a player lives through who begins, fights and learns.</summary>
public sealed class PlayingTests : ServerTest
{
    [Fact]
    public void A_new_player_can_play_at_once()
    {
        using var client = new ServerClient(server);
        var init = client.SignIn();
        Assert.True(init.Uid > 0);
        Assert.Equal(3, init.Hero.Count);
        Assert.Equal([1], init.StoryInfo.Select(static story => story.StoryId));
        Assert.Equal([0L, 50, 60, 0, 0], init.Resources.Select(static resource => resource.Count));
        Assert.NotNull(init.AdvertInfo);
        Assert.NotNull(init.BattleTokenInfo);
        Assert.Equal(clock.now.ToUnixTimeMilliseconds(), init.ServerTime);

        var start = client.Ask<BattleStartResponse>("battle.start", Battle.Start(init));
        Assert.Equal(1000, start.AttackAddition);
        Assert.Equal(init.Hero.Select(static hero => hero.Uuid), start.Hero.Select(static hero => hero.HeroUuid));
        Assert.Equal([1], start.Monster.Select(static raider => raider.Type));
    }

    [Fact]
    public void A_victory_opens_the_next_island_and_its_spoils_are_given_once()
    {
        using var client = new ServerClient(server);
        var init = client.SignIn();
        var start = client.Ask<BattleStartResponse>("battle.start", Battle.Start(init));
        var end = client.Ask<BattleEndResponse>("battle.end", Won(start, coins: 20, kills: 12));
        Assert.Equal([1, 1, 1], end.StoryInfo[0].Star);
        Assert.Equal((2, false), (end.StoryInfo[1].StoryId, end.StoryInfo[1].IsWin));
        Assert.Equal(3, end.Hero.Count);

        var coins = end.Reward.Reward.Where(static reward => reward.Resource?.ConfigId == 1).Sum(static reward => reward.RewardCount);
        Assert.Equal(coins, Total(client.Ask<BattleAcceptRewardResponse>("battle.acceptReward").Reward, resource: 1));
        Assert.Empty(client.Ask<BattleAcceptRewardResponse>("battle.acceptReward").Reward.Reward);

        var tasks = client.pushes.Select(static push => push.message).OfType<TaskInfoPush>();
        Assert.Equal(12, tasks.First(static push => push.TaskInfo.TaskIndex == 2).TaskInfo.TaskValue);
        var again = client.SignIn();
        Assert.Equal(coins, again.Resources[0].Count);
        Assert.Equal(12, again.KillRecord.Sum(static record => record.HeroKillMonsterInfo.Sum(static kill => kill.Count)));
        Assert.Equal(12, again.BattleTokenInfo.Exp);
    }

    [Fact]
    public void Spoils_that_nobody_took_come_with_the_next_battle()
    {
        using var client = new ServerClient(server);
        var init = client.SignIn();
        for (var battle = 0; battle < 2; battle++)
        {
            var start = client.Ask<BattleStartResponse>("battle.start", Battle.Start(init));
            client.Ask<BattleEndResponse>("battle.end", Won(start, coins: 20, kills: 12));
        }
        client.Ask<GetTaskInfoResponse>("task.info");       // what was pushed after the second start has come by then
        var told = client.pushes.Select(static push => push.message).OfType<Init>().Single();
        Assert.InRange(told.Resources[0].Count, 20, 200);
        Assert.Equal(client.Connect()!.Resources[2].Count, told.Resources[2].Count);    // without the bread for that battle
    }

    static long Total(RewardList list, int resource) => list.Reward.Last(reward => reward.Resource?.ConfigId == resource).TotalCount;

    [Fact]
    public void The_game_cannot_say_more_than_was_possible()
    {
        using var client = new ServerClient(server);
        var init = client.SignIn();
        Assert.Equal(3, client.Refusal("battle.start", new BattleStartRequest { StoryId = 2, HeroUuid = { init.Hero[0].Uuid } }));
        Assert.Equal(2, client.Refusal("battle.start", new BattleStartRequest { StoryId = 1, HeroUuid = { 999 } }));
        var twice = new BattleStartRequest { StoryId = 1, HeroUuid = { init.Hero[0].Uuid, init.Hero[0].Uuid } };
        Assert.Equal(1, client.Refusal("battle.start", twice));

        var start = client.Ask<BattleStartResponse>("battle.start", Battle.Start(init));
        Assert.Equal(1, client.Refusal("battle.end", Battle.Won(start, coins: 0, kills: 0)));        // after no time at all
        var end = Won(start, coins: 1_000_000, kills: 1_000_000);
        (end.House[0].Type, end.House[0].RemainCount) = (3, 12);
        end.House.Add(new House { Type = 1, RemainCount = 12 });
        end.Hero[0].Monster.Add(new MonsterInfo { Type = 8, KillCount = 5 });
        end.InstanceId++;
        Assert.Equal(1, client.Refusal("battle.end", end));
        end.InstanceId--;
        var reply = client.Ask<BattleEndResponse>("battle.end", end);
        Assert.InRange(reply.Reward.Reward[0].RewardCount, 1, 100);
        Assert.Equal(1, client.Refusal("battle.end", end));

        var kills = client.SignIn().KillRecord[0].HeroKillMonsterInfo;
        Assert.Equal([1], kills.Select(static kill => kill.EnemyId));
        Assert.Equal(50, kills[0].Count);
        Assert.Equal([1, 0, 2], client.Ask<GetStoryInfoResponse>("story.info").HouseInfo.Select(static house => house.Count));
    }

    /// <summary>On the first island all raiders can have landed after 81 seconds. They carry 32 coins.</summary>
    [Theory]
    [InlineData(0, false, 0, 55, 0)]
    [InlineData(40, false, 0, 55, 24)]          // given up
    [InlineData(60, false, 23, 60, 37)]         // lost before the last ship came
    [InlineData(81, false, 32, 60, 50)]
    [InlineData(80, true, 0, 55, 0)]            // nobody wins before the last ship has landed
    [InlineData(81, true, 62, 55, 50)]
    [InlineData(-2, true, 0, 55, 0)]            // ended at a server whose clock is behind the other's
    public void A_battle_brings_what_can_have_landed_by_then(int seconds, bool isWon, int coins, int bread, int kills)
    {
        using var client = new ServerClient(server);
        var end = Battle.Won(client.Ask<BattleStartResponse>("battle.start", Battle.Start(client.SignIn())), coins: 1000, kills: 1000);
        end.IsWin = isWon;
        clock.now += TimeSpan.FromSeconds(seconds);
        var reward = client.Refusal("battle.end", end) == 0 && isWon
            ? client.Ask<BattleAcceptRewardResponse>("battle.acceptReward").Reward.Reward[0].RewardCount : 0;
        var now = client.Connect()!;
        Assert.Equal((coins, bread, kills), (isWon ? reward : now.Resources[0].Count, now.Resources[2].Count, now.BattleTokenInfo.Exp));
    }

    /// <summary>Whoever closes the game in the middle of a battle has lost it. Its last report says how long he has fought.</summary>
    [Theory]
    [InlineData(10, 55)]
    [InlineData(60, 60)]
    public void A_battle_that_was_left_gives_the_bread_back_if_it_was_fought(int seconds, int bread)
    {
        using var client = new ServerClient(server);
        var start = client.Ask<BattleStartResponse>("battle.start", Battle.Start(client.SignIn()));
        clock.now += TimeSpan.FromSeconds(seconds);
        client.Ask<Google.Protobuf.WellKnownTypes.Empty>("battle.update", new BattleUpdateRequest { InstanceId = start.InstanceId });
        clock.now += TimeSpan.FromMinutes(3);
        Assert.Equal(bread, client.SignIn().Resources[2].Count);
    }

    [Fact]
    public void A_battle_can_be_won_although_the_clock_is_put_back_meanwhile()
    {
        using var client = new ServerClient(server);
        var start = client.Ask<BattleStartResponse>("battle.start", Battle.Start(client.SignIn()));
        clock.now += TimeSpan.FromSeconds(75);
        client.Ask<Google.Protobuf.WellKnownTypes.Empty>("battle.update", new BattleUpdateRequest { InstanceId = start.InstanceId });
        clock.now -= TimeSpan.FromHours(1);
        Assert.Equal(0, client.Refusal("battle.end", Battle.Won(start, coins: 20, kills: 12)));
    }

    /// <summary>The answer was lost, and the game has told the player that it can't begin.</summary>
    [Fact]
    public void A_battle_of_which_the_game_has_never_heard_costs_no_bread_and_brings_nothing()
    {
        using var client = new ServerClient(server);
        var start = Battle.Start(client.SignIn());
        var unheard = client.Ask<BattleStartResponse>("battle.start", start);
        clock.now += TimeSpan.FromMinutes(2);
        client.Ask<BattleStartResponse>("battle.start", start);
        Assert.Equal(55, client.Connect()!.Resources[2].Count);
        Assert.Equal(1, client.Refusal("battle.end", Battle.Won(unheard, coins: 20, kills: 12)));
        var now = client.SignIn();
        Assert.Equal((60, 0, 0), (now.Resources[2].Count, now.Resources[0].Count, now.BattleTokenInfo.Exp));
    }

    [Fact]
    public void Nobody_gets_rich_by_losing_all_day()
    {
        clock.now = new(clock.now.UtcDateTime.Date.AddDays(1), TimeSpan.Zero);
        using var client = new ServerClient(server);
        var init = client.SignIn();
        var coins = Enumerable.Range(0, 600).Select(_ => Lose()).TakeWhile(static coins => coins > 0).Sum();
        Assert.Equal(15_000, coins);
        clock.now += TimeSpan.FromDays(1);
        Assert.Equal(32, Lose());

        long Lose()
        {
            var end = Won(client.Ask<BattleStartResponse>("battle.start", Battle.Start(init)), coins: 1000, kills: 0);
            end.IsWin = false;
            return client.Ask<BattleEndResponse>("battle.end", end).Reward.Reward[0].RewardCount;
        }
    }

    [Fact]
    public void A_lost_battle_costs_mood_and_gives_the_bread_back()
    {
        using var client = new ServerClient(server);
        var init = client.SignIn();
        var start = client.Ask<BattleStartResponse>("battle.start", Battle.Start(init));
        var end = Won(start, coins: 20, kills: 3);
        end.IsWin = false;
        foreach (var squad in end.Hero) (squad.Survive, squad.Deaths) = (false, 9);
        var reply = client.Ask<BattleEndResponse>("battle.end", end);
        Assert.All(reply.Hero, static hero => Assert.Equal(100 - 9 - 10, hero.Morale, 0.1));
        Assert.Equal(20, Total(reply.Reward, resource: 1));
        Assert.False(reply.StoryInfo[0].IsWin);

        clock.now += TimeSpan.FromMinutes(5);
        var again = client.SignIn();
        Assert.Equal(91, again.Hero[0].Morale, 0.1);
        Assert.Equal(60, again.Resources[2].Count);
    }

    [Fact]
    public void Who_loses_again_and_again_fights_no_worse()
    {
        using var client = new ServerClient(server);
        var init = client.SignIn();
        for (var battle = 0; battle < 5; battle++)
        {
            var end = Won(client.Ask<BattleStartResponse>("battle.start", Battle.Start(init)), coins: 20, kills: 3);
            end.IsWin = false;
            foreach (var squad in end.Hero) (squad.Survive, squad.Deaths) = (false, 9);
            var reply = client.Ask<BattleEndResponse>("battle.end", end);
            Assert.All(reply.Hero, static hero => Assert.Equal(Proto.VitalityInfo.Of(100), Proto.VitalityInfo.Of(hero.Morale)));
        }
    }

    [Fact]
    public void A_clock_that_went_wrong_leaves_nothing_behind()
    {
        clock.now += TimeSpan.FromDays(900);
        using var client = ServerClient.SignedIn(server);
        var chest = new DrawCardRequest { CardPoolId = 2, Count = 1 };
        client.Ask<DrawCardResponse>("draw.drawCard", chest);
        var end = Won(client.Ask<BattleStartResponse>("battle.start", Battle.Start(client.SignIn())), coins: 0, kills: 0);
        end.Hero[0].Deaths = 9;
        client.Ask<BattleEndResponse>("battle.end", end);
        clock.now -= TimeSpan.FromDays(900);
        var init = client.SignIn();
        Assert.InRange(init.NextRefreshTime, init.ServerTime, init.ServerTime + 300_000);
        Assert.All(init.Hero, static hero => Assert.Equal(100, hero.Morale));
        Assert.InRange(client.Ask<GetDrawInfoResponse>("draw.drawInfo").DrawCardInfo[1].NextFreeTime, 1, init.ServerTime);
        Assert.Equal(2, client.Ask<DrawCardResponse>("draw.drawCard", chest).DrawCardInfo.FreeCount);
        clock.now += TimeSpan.FromDays(1);
        Assert.NotEqual(101, client.Ask<GetTaskInfoResponse>("task.info").TaskInfo[0].TaskId);
    }

    [Fact]
    public void A_battle_that_is_never_ended_is_lost()
    {
        using var client = new ServerClient(server);
        var init = client.SignIn();
        var start = client.Ask<BattleStartResponse>("battle.start", Battle.Start(init));
        client.Ask<Google.Protobuf.WellKnownTypes.Empty>("battle.update", new BattleUpdateRequest
        {
            InstanceId = start.InstanceId,
            Hero = { new BattleUpdate { HeroUuid = init.Hero[0].Uuid, Survive = true, Deaths = 5 } },
        });
        Assert.NotNull(client.Connect());
        client.Ask<BattleEndResponse>("battle.end", Won(start, 0, 0));      // a broken line does not end it

        start = client.Ask<BattleStartResponse>("battle.start", Battle.Start(init));
        client.Ask<Google.Protobuf.WellKnownTypes.Empty>("battle.update", new BattleUpdateRequest
        {
            InstanceId = start.InstanceId,
            Hero = { new BattleUpdate { HeroUuid = init.Hero[0].Uuid, Survive = true, Deaths = 5 } },
        });
        Assert.Equal(95, client.SignIn().Hero[0].Morale, 0.1);
        Assert.Equal(1, client.Refusal("battle.end", Won(start, 0, 0)));
    }
}
