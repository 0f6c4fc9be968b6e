using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Money = Varnhold.Skerrywar.Protocol.Resource;

namespace Tests.Player;

public sealed class PlayerDataTests : PlayerTest
{
    readonly List<(PlayerChangeKind Kind, object? Value)> heard = [];

    public PlayerDataTests() => Player.AddChangeListener((_, kind, value, _) => heard.Add((kind, value)));

    [Fact]
    public void The_first_message_makes_the_player()
    {
        Assert.Equal((77, "Ylva", 120d, 50d, 0d),
            (Player.Uuid, Player.playerName, Player.GetGold().count, Player.GetDiamond().count, Player.GetProsperity().count));
        Assert.Equal([torvald, eira], Player.GetHarbingersSorted().Select(hero => hero.Id));    // the stronger one first
        Assert.Equal((2, false, "12"), (Player.GetTotalStars(), Player.IsFirstLevelUnbeaten(), Player.GetNextChapterUnlockStars()));
        Assert.Equal([(1, 30, 2, true), (2, 30, 0, false)],
            Player.GetChapters().Take(2).Select(c => (c.chapterId, c.maximumStars, c.earnedStars, c.unlocked)));
        Assert.Equal([(1, true, true), (3, true, false), (4, false, false)],
            Player.GetWarTokenLevels().Where(level => level.Level is 1 or 3 or 4)
                .Select(level => (level.Level, level.Reached, level.Received)));
    }

    [Fact]
    public void A_new_sign_in_keeps_the_record_and_who_listens_to_it()
    {
        var player = Player;
        var again = Start();
        (again.PlayerName, again.Hero[0].StageLevel) = ("Sif", 6);
        DataManager.Instance.ApplyInit(again);
        Assert.Same(player, Player);
        Assert.Equal(("Sif", 6, 1), (player.playerName, player.FindHarbinger(101)!.classLevel, player.claimedWarTokenRewards.Count));
        Assert.DoesNotContain(heard, change => change.Kind is PlayerChangeKind.Name or PlayerChangeKind.Gold);
    }

    [Fact]
    public void What_the_server_no_longer_knows_is_gone_after_a_new_sign_in()
    {
        const int key = 2;
        Assert.Equal(3, Player.CountItems(key));
        var again = Start();
        again.Item.Clear();
        again.Hero.RemoveAt(0);
        again.StoryInfo.RemoveAt(0);
        DataManager.Instance.ApplyInit(again);
        Assert.Equal(0, Player.CountItems(key));
        Assert.Equal([torvald], Player.GetHarbingersSorted().Select(hero => hero.Id));
        Assert.Equal([2], Player.GetLevelsSorted().Select(level => level.Id));
        Assert.False(GameLoop.RestartAsked);

        again.Uid++;
        DataManager.Instance.ApplyInit(again);
        Assert.True(GameLoop.RestartAsked);
    }

    [Fact]
    public void A_message_without_a_player_is_refused()
    {
        Assert.Null(PlayerData.Build(new Init()));
        Assert.Null(PlayerData.Build(null));
    }

    [Fact]
    public void Some_changes_of_currencies_are_told_and_others_are_not()
    {
        Player.SetAttribute(PlayerChangeKind.Gold, new ResourceData(1, 0) { count = 12.7 });
        Player.SetAttribute(PlayerChangeKind.Gold, new Money { Count = 500 });
        Player.SetAttribute(PlayerChangeKind.Diamond, new Money { Count = 700 });
        Player.SetAttribute(PlayerChangeKind.Physical, 30);
        Player.SetAttribute((PlayerChangeKind)7, 30);
        Player.SetAttribute(PlayerChangeKind.Gold, "much");
        Assert.Equal([(PlayerChangeKind.Gold, 12d), (PlayerChangeKind.Diamond, 700d)], heard);
        Assert.Equal((500d, 30d), (Player.GetGold().count, Player.GetPhysical().count));
    }

    [Fact]
    public void Costs_leave_what_the_server_says()
    {
        Player.ApplyCost(PlayerChangeKind.Diamond, 2, spent: 20, remaining: 30);
        Player.ApplyCost(PlayerChangeKind.Item, 2, spent: 2, remaining: 1);
        Assert.Equal((30d, 1L), (Player.GetDiamond().count, Player.CountItems(2)));
        Player.ApplyCost(PlayerChangeKind.Item, 2, spent: 1, remaining: 0);
        Player.ApplyCost(PlayerChangeKind.Item, 3, spent: 1, remaining: 5);     // the player has none of these items
        Assert.Equal((0L, 0L), (Player.CountItems(2), Player.CountItems(3)));
        Assert.Empty(Player.GetItemsSorted());
        Assert.Equal([PlayerChangeKind.Diamond, PlayerChangeKind.Item, PlayerChangeKind.Item],
            heard.Select(change => change.Kind).Where(kind => kind != PlayerChangeKind.Task));
    }

    [Fact]
    public void Things_come_grow_and_go()
    {
        Player.UpdateItem(new() { Uuid = 300, ConfigId = 11, Count = 4 });
        Player.UpdateItem(new() { Uuid = 301, ConfigId = 11, Count = 3 });
        Assert.Equal((7L, 0L, 4L), (Player.CountItems(11), Player.GetItem(12).count, Player.GetItem(11).count));
        Player.UpdateItem(new() { Uuid = 300, ConfigId = 11, Count = -1 });
        Player.UpdateItem(new() { Uuid = 0, ConfigId = 11, Count = 9 });
        Assert.Equal(3, Player.CountItems(11));
    }

    [Fact]
    public void Tasks_go_on_until_the_server_knows_better()
    {
        Player.UpdateTasks([new TaskInfo { TaskIndex = 2, TaskId = 201 }, new TaskInfo { TaskIndex = 1, TaskId = 9999 }]);
        var task = Player.GetTask(2)!;
        Assert.Null(Player.GetTask(1));
        Player.AddTaskProgress(TaskType.KillEnemy, 100, task.Param1 + 1);
        Assert.Equal(TaskRecord.TaskState.NotComplete, task.State);
        Player.AddTaskProgress(TaskType.KillEnemy, task.Target, task.Param1);
        Assert.Equal(TaskRecord.TaskState.OnReceive, task.State);
        Player.UpdateTask(new() { TaskIndex = 2, TaskId = 201, TaskValue = 3, IsFinish = true });
        Assert.Equal((TaskRecord.TaskState.Complete, 3), (task.State, task.Progress));
    }

    [Fact]
    public void The_pass_rises_by_one_level_at_a_time_once_enough_is_exceeded()
    {
        var next = Player.FindWarTokenLevel(4)!;
        Player.AddWarTokenExp(next.NeedExp - 30);
        Assert.Equal(3, Player.warTokenLevel);
        Player.AddWarTokenExp(5000);
        Assert.Equal((4, true), (Player.warTokenLevel, next.Reached));
        Player.ClaimWarTokenLevel(4);
        Player.ClaimWarTokenLevel(4);
        Assert.Equal([1, 4], Player.claimedWarTokenRewards);
        Assert.True(next.Received);
    }

    [Fact]
    public void Kills_are_counted_by_hero_and_raider()
    {
        Player.AddKills(101, 7, 2);
        Player.AddKills(101, 7, 2);
        Player.AddKills(101, 1, 1);
        Assert.Equal([(7, 4), (1, 1)], Player.GetKillRecord(101)!.Select(kills => (kills.EnemyId, kills.Count)));
        Assert.Null(Player.GetKillRecord(102));
    }

    [Fact]
    public void Who_listens_to_one_kind_hears_of_nothing_else()
    {
        var calls = 0;
        void Count(PlayerData player, PlayerChangeKind kind, object? value, object? extra) => calls++;
        Player.AddKindListener(PlayerChangeKind.Name, Count);
        Player.AddKindListener(PlayerChangeKind.Name, Count);
        Player.AddKindListener(PlayerChangeKind.ConnectorId, Count);
        Player.SetName("Runa");
        Player.NotifyChanged(PlayerChangeKind.ConnectorId, 0, 0);
        Assert.Equal(2, calls);
        Player.RemoveKindListener(PlayerChangeKind.Name, Count);
        Player.SetName("Tove");
        Assert.Equal(3, calls);
        Player.RemoveKindListener(PlayerChangeKind.Name, Count);
        Player.RemoveKindListener(PlayerChangeKind.Name, Count);
        Player.SetName("Alva");
        Assert.Equal(3, calls);
    }

    /// <summary>One purchase brings itself up to date alone. Only a new sign-in replaces them all.</summary>
    [Fact]
    public void A_purchase_ends_no_other()
    {
        var data = DataManager.Instance;
        var tomorrow = ServerClock.NowMs + 86_400_000;
        data.SyncRechargeData([new RechargeInfo { RechargeId = 8, ExpireTime = tomorrow }, new RechargeInfo { RechargeId = 9998 }]);
        data.UpdateRechargeData(new() { RechargeId = 1, BuyCount = 1 });
        Assert.True(PrivilegeManager.HasPrivilege(Proto.PrivilegeKind.SkipBattle));
        Assert.True(PlayerData.HasSeniorPass);
        data.SyncRechargeData([new RechargeInfo { RechargeId = 8, ExpireTime = 1 }]);
        Assert.False(PrivilegeManager.HasPrivilege(Proto.PrivilegeKind.SkipBattle));
        Assert.False(PlayerData.HasSeniorPass);
    }

    [Fact]
    public void Rewards_bring_new_totals_and_tell_what_was_won()
    {
        RewardList list = new()
        {
            Reward =
            {
                new Reward { Type = ERewardType.ResourceType, Resource = new() { ConfigId = 1, Count = 1200 }, RewardCount = 200 },
                new Reward { Type = ERewardType.ItemType, Item = new() { Uuid = 201, ConfigId = 2, Count = 5 }, RewardCount = 2 },
                new Reward { Type = ERewardType.HeroType, Hero = Hero(103, 3, Proto.HeroClass.ARCHERY, 1) },
                new Reward { Type = ERewardType.RuneType, Rune = new() },
            },
        };
        var done = 0;
        RewardManager.Instance.ApplyRewards(list, showMenu: false, () => done++);
        RewardManager.Instance.ApplyRewards(new(), showMenu: true, () => done++);
        RewardManager.Instance.ApplyRewards(null, showMenu: true, () => done++);
        Assert.Equal(2, done);
        Assert.Equal((1200d, 5L, 3), (Player.GetGold().count, Player.CountItems(2), Player.GetHarbingersSorted().Count));
        Assert.Equal([InfoRecord.InfoKind.Hero, InfoRecord.InfoKind.Item, InfoRecord.InfoKind.Resource],
            RewardManager.ToRewardInfos(list.Reward, sort: true).Select(record => record.Kind));
        Assert.Equal(200, ((ResourceData)RewardManager.ToRewardInfo(list.Reward[0])!).count);
    }

    [Theory]
    [InlineData(0, 0, 7200)]
    [InlineData(3, 10000, 10000)]
    [InlineData(3, 5000, 7200)]
    public void Hours_of_the_villages_become_coins(int outputType, int least, int coins)
    {
        var interval = Proto.ConfigInfo.Of(Proto.Setting.HarvestTime)[0];
        Player.OnStoryInfo(new() { GetGold = 2 * interval, HouseInfo = { new HouseInfo { Type = 2, Count = 3 } }, SkipBattleCount = 5 });
        var row = new Proto.ProduceInfoItem
        {
            id = "1", OutputType = outputType, OutputParam = least, Product = [new() { list = [5, 3600, 0, 0] }],
        };
        Assert.Equal(coins, ((ResourceData)new RewardInfoRecord(row, 0).Inner!).count);
        Assert.Equal([Proto.ConfigInfo.Of(Proto.Setting.Harvest)[1] * 3 * (3600 / interval)], Player.storyData!.houseIncome);
        Assert.Equal(Proto.ConfigInfo.Of(Proto.Setting.SkippedBattles)[0] - 5, Player.skipBattleRemaining);
    }
}
