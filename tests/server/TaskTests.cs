using Proto;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.Server;

namespace Tests.Server;

using Player = Varnhold.Skerrywar.Server.Player;

/// <summary>Tasks that change every day, and what the game hears when a day begins while somebody plays.</summary>
public sealed class TaskTests : ServerTest
{
    const int day = 86_400_000, firstPlace = 1;

    Turn turn = new(new Player { uid = 1 }, 2_000_000_000_000);

    public TaskTests()
    {
        Assert.True(server.ready.Result);       // the tables are there then
        Newcomers.Equip(turn);
    }

    int NewDay()
    {
        turn = new(turn.player, turn.now + day);
        Days.Begin(turn);
        return turn.player.tasks[firstPlace].task;
    }

    [Fact]
    public void Only_those_who_can_see_films_are_asked_to()
    {
        var player = turn.player;
        foreach (var hero in player.heroes) (hero.skill, hero.skillLevel, hero.equip, hero.equipLevel) = (2, 1, 0, 0);
        Assert.Equal(104, player.tasks[firstPlace].task);
        Assert.Equal(106, NewDay());        // without runes
        player.resources[(int)ResourceId.DivineEssence] = 15;
        Assert.Equal([104, 105, 106], [NewDay(), NewDay(), NewDay()]);
        player.films[3] = new();    // long ago: there may be no films any more
        Assert.Equal(104, NewDay());
        player.films[3].lastWatched = turn.now;
        Assert.Equal([105, 106, 101, 102], [NewDay(), NewDay(), NewDay(), NewDay()]);

        player.films.Clear();
        foreach (var hero in player.heroes)
            (hero.job, hero.classLevel, hero.hpLevel, hero.attackLevel, hero.skillLevel) = (HeroClass.ARCHERY, 9, 10, 10, 3);
        Assert.Equal([106, 106], [NewDay(), NewDay()]);    // nothing is left that coins could buy
    }

    [Fact]
    public void The_first_task_counts_its_currency_only()
    {
        var task = turn.player.tasks[firstPlace];
        var take = new ReceiveTaskRewardRequest { TaskIndex = firstPlace };
        turn.Give(Thing.Resource(ResourceId.Gold, 300));
        turn.Pay([Thing.Resource(ResourceId.Diamond, 40), Thing.Resource(ResourceId.Gold, 199)]);
        Assert.Equal(199, task.value);
        Assert.Throws<Refusal>(() => Tasks.Take(turn, take));
        turn.Pay([Thing.Resource(ResourceId.Gold, 90)]);
        Assert.Equal(200, task.value);
        Assert.Equal(5, Tasks.Take(turn, take).Reward.Reward[0].RewardCount);
        Assert.Throws<Refusal>(() => Tasks.Take(turn, take));

        NewDay();
        turn.Give(Thing.Resource(ResourceId.Gold, 60));
        Assert.Equal((106, 60), (task.task, task.value));
    }

    /// <summary>Also for somebody who looks at the board only now and then, or comes with less than he has won.</summary>
    [Fact]
    public void Who_has_all_stars_can_finish_all_tasks_for_them()
    {
        const int place = 3;
        var player = turn.player;
        foreach (var island in LevelInfo.Instance._table)
        {
            player.islands[island.number] = new() { stars = [1, 1, 1], isWon = true };
            Tasks.Advance(turn, TaskType.GetStar, 3);
        }
        player.tasks[place].value = 0;
        NewDay();
        while (!player.tasks[place].isTaken) Tasks.Take(turn, new() { TaskIndex = place });
        Assert.Equal(314, player.tasks[place].task);
    }

    [Fact]
    public void A_day_that_begins_while_somebody_plays_tells_all_that_is_new()
    {
        using var client = ServerClient.SignedIn(server);
        client.Ask<GetTaskInfoResponse>("task.info");
        client.pushes.Clear();
        clock.now += TimeSpan.FromHours(15);
        var tomorrow = client.Ask<GetTaskInfoResponse>("task.info").TaskInfo[0].Timer;
        client.Ask<SevenDayInfoResponse>("activity.sevenDayInfo");
        Assert.Equal("push.init", Assert.Single(client.pushes).name);
        Assert.Equal(new DateTimeOffset(2031, 5, 6, 0, 0, 0, TimeSpan.Zero).ToUnixTimeMilliseconds(), tomorrow);
    }
}
