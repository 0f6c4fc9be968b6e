using System.Runtime.InteropServices;
using static Proto.TaskInfo;

namespace Varnhold.Skerrywar.Server;

/// <summary>
/// The board of tasks. Each place goes through the tasks of its group in order: some change every day, others as soon as one is done.
/// </summary>
static class Tasks
{
    /// <summary>Who has seen no film for so long has no way to see one.</summary>
    const long filmsRemembered = 7 * 86_400_000L;

    public static GetTaskInfoResponse All(Turn turn) =>
        new() { TaskInfo = { turn.player.tasks.Keys.Select(place => ToMessage(turn, place)) } };

    /// <summary>Tells a game that may have counted wrong how each task stands.</summary>
    public static IEnumerable<(string name, IMessage message)> Tell(Turn turn) =>
        turn.player.tasks.Keys.Select(place => Push(turn, place));

    static (string name, IMessage message) Push(Turn turn, int place) =>
        ("push.taskInfo", new TaskInfoPush { TaskInfo = ToMessage(turn, place) });

    static Protocol.TaskInfo ToMessage(Turn turn, int place)
    {
        var task = turn.player.tasks[place];
        return new Protocol.TaskInfo
        {
            TaskIndex = place,
            TaskId = task.task,
            TaskValue = task.value,
            IsFinish = task.isTaken,
            ReceiveCount = task.taken,
            Timer = Days.Start(turn.player.today.day + 1),
        };
    }

    /// <summary>Hangs up new tasks, where they change every day and where there is none yet.</summary>
    public static void BeginDay(Turn turn)
    {
        foreach (var row in Proto.TaskInfo.Instance._table)
            if (!turn.player.tasks.TryGetValue(row.TaskGroupId, out var task) || ChangesDaily(row.TaskGroupId)
                || TaskStripInfo.Instance.Find(task.task) is null) Renew(turn, row.TaskGroupId);
            else CountStars(turn, row.TaskGroupId);
    }

    static List<int> Group(int place) =>
        TaskGroupInfo.Instance._table.FindAll(row => row.TaskGroup == place).ConvertAll(static row => row.TaskId);

    /// <summary>
    /// There are only just enough stars for all tasks that ask for them, so none is lost: what the tasks before one have not used up
    /// counts for it. Those that change every day count for themselves.
    /// </summary>
    static void CountStars(Turn turn, int place)
    {
        var task = turn.player.tasks[place];
        if (task.isTaken || TaskStripInfo.Instance.Find(task.task)?.Type != (int)TaskType.GetStar || ChangesDaily(place)) return;
        var used = Group(place).TakeWhile(id => id != task.task).Sum(static id => TaskStripInfo.Instance.Find(id)!.Param[^1]);
        task.value = turn.player.islands.Values.Sum(static island => island.stars.Sum()) - used;
    }

    /// <summary>Hangs up the next task of a place. False when its group has no further one.</summary>
    static bool Renew(Turn turn, int place)
    {
        var group = Group(place);
        var task = turn.player.tasks.GetOrAdd(place);

        var last = group.IndexOf(task.task);
        // The tables may lack his task. Where each comes once, those that he has taken tell how far he is.
        if (last < 0 && !ChangesDaily(place)) last = task.taken - 1;
        for (var step = 1; step <= group.Count; step++)
        {
            var next = last + step;
            if (next >= group.Count && !ChangesDaily(place)) return false;
            var id = group[next % group.Count];
            if (!CanBeDone(turn, id)) continue;
            (task.task, task.value, task.isTaken) = (id, 0, false);
            CountStars(turn, place);
            return true;
        }
        return false;
    }

    /// <summary>
    /// Whether the player can do a task. Nobody has to drive off raiders whom he has not met, to watch films where there are none, to save
    /// his runes for want of something to buy, or to spend coins when his heroes have learnt everything.
    /// </summary>
    static bool CanBeDone(Turn turn, int id)
    {
        var (player, row) = (turn.player, TaskStripInfo.Instance.Find(id)!);
        return (TaskType)row.Type switch
        {
            TaskType.WatchAd => turn.Has(PrivilegeKind.SkipAD)
                || player.films.Values.Any(film => turn.now - film.lastWatched < filmsRemembered),
            TaskType.KillEnemy => player.islands.Keys.Any(island =>
                LevelInfo.Instance.Find(island) is { } level && level.Enemies.Any(raider => raider!.list[0] == row.Param[0])),
            TaskType.ResourceUse when row.Param[1] == (int)ResourceId.DivineEssence => player.heroes.Exists(hero =>
                CanPayRunes(Heroes.PriceOfGear(hero)) || CanPayRunes(Prices.OfSkill(hero.skill, hero.skillLevel))),
            TaskType.ResourceUse when row.Param[1] == (int)ResourceId.Gold => player.heroes.Exists(static hero =>
                hero.job == HeroClass.MILITIA || hero.skill == 0 || (Prices.OfSkill(hero.skill, hero.skillLevel)
                    ?? Prices.OfClassLevel(hero.id, hero.job, hero.classLevel)
                    ?? Prices.OfAttribute(hero.id, Math.Min(hero.hpLevel, hero.attackLevel))) is not null),
            _ => true,
        };

        bool CanPayRunes(Thing[]? price) => price is not null && Array.Exists(price, thing =>
            thing is { kind: ERewardType.ResourceType, id: (int)ResourceId.DivineEssence }
                && thing.count <= turn.Amount(ResourceId.DivineEssence));
    }

    /// <param name="about">The kind of raider or the currency, for tasks that count one kind: what their parameters begin with.</param>
    public static void Advance(Turn turn, TaskType kind, long amount, params ReadOnlySpan<int> about)
    {
        foreach (var (place, task) in turn.player.tasks)
        {
            if (task.isTaken || TaskStripInfo.Instance.Find(task.task) is not { } row || row.Type != (int)kind
                || !CollectionsMarshal.AsSpan(row.Param)[..^1].SequenceEqual(about)) continue;
            task.value = (int)Math.Min(task.value + amount, row.Param[^1]);
            CountStars(turn, place);
            turn.pushes.RemoveAll(push => push.message is TaskInfoPush earlier && earlier.TaskInfo.TaskIndex == place);
            turn.pushes.Add(Push(turn, place));
        }
    }

    public static ReceiveTaskRewardResponse Take(Turn turn, ReceiveTaskRewardRequest request)
    {
        if (!turn.player.tasks.TryGetValue(request.TaskIndex, out var task)) throw new Refusal(Reason.Failed);
        if (task.isTaken) throw new Refusal(Reason.TakenAlready);
        var row = TaskStripInfo.Instance.Find(task.task) ?? throw new Refusal(Reason.Failed);
        if (task.value < row.Param[^1]) throw new Refusal(Reason.NothingToTake);

        (task.isTaken, task.taken) = (true, task.taken + 1);
        var reply = new ReceiveTaskRewardResponse { Reward = turn.Give(row.Reward) };
        if (!ChangesDaily(request.TaskIndex) && Renew(turn, request.TaskIndex)) reply.TaskInfo = ToMessage(turn, request.TaskIndex);
        return reply;
    }

    /// <summary>Hangs a new task wherever today's is done.</summary>
    public static void RenewDone(Turn turn)
    {
        foreach (var place in turn.player.tasks.Where(static place => place.Value.isTaken).Select(static place => place.Key).ToList())
            if (Renew(turn, place)) turn.pushes.Add(Push(turn, place));
    }
}
