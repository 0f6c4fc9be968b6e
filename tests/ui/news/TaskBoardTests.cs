using Tests.Player;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

public sealed class TaskBoardTests : PlayerTest
{
    [Fact]
    public void A_film_is_offered_only_where_another_task_can_follow()
    {
        const int monthCard = 8;
        scene.Add(new SceneObject("Films") { new ADManager() });
        DataManager.Instance.SyncRechargeData([new() { RechargeId = monthCard, ExpireTime = ServerClock.NowMs + 60_000 }]);
        (int place, int task)[] done = [(1, 101), (2, 201), (3, 314)];
        foreach (var (place, task) in done) Player.UpdateTask(new TaskInfo { TaskIndex = place, TaskId = task, IsFinish = true });
        var board = TaskContainerUI.Build(out var tasks);
        scene.Add(new SceneObject("Canvas", new RectTransform()) { new Canvas(), board });
        tasks.Show(Player);
        Assert.Equal([true, true, false], board.AllBelow<TaskTypeContentInfo>().Select(static task => task.Object.Child("Other")!.Active));
    }
}
