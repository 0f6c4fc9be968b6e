using System.Globalization;
using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>One of the tasks: what is to be done, how far it is, and what it brings.</summary>
public sealed class TaskTypeContentInfo : Component
{
    const float cell = 100, prize = 48, right = 204, bar = 236, otherWidth = 244;

    readonly OneRequest request = new();
    readonly Label taskDesc = Lettering.Plain(default), taskTarget = Lettering.Plain(default, Lettering.note, Palette.softInk);
    readonly Label done = Lettering.Plain("UI/Task/Tip/Finished", Lettering.note, Palette.softInk, TextAlignment.MiddleRight);
    readonly ControlLook look = new();
    Image m_taskImage = null!;
    ScaleBar progress = null!;
    Prizes rewards = null!;
    UIClickable receiveBtn = null!, watchAdBtn = null!;
    SceneObject m_adIcon = null!;
    readonly RectTransform text = Place.Within(cell + 22, 4, right + 22, 52), otherWords = Place.Between(76, 22);
    int taskIndex;

    /// <summary>Whether the task is done, and its gifts wait.</summary>
    public bool canTake { get; private set; }

    /// <summary>The button that takes them.</summary>
    public IUINavigable? takes => receiveBtn.navigable;

    public bool leads { set => look.leads = value; }

    public static SceneObject Build(RectTransform place, int taskIndex, out TaskTypeContentInfo info)
    {
        var made = info = new() { taskIndex = taskIndex };
        var icon = Marks.Icon(Place.All(14), "star");
        made.m_taskImage = icon.Get<Image>()!;
        var scale = Marks.Bar(Place.At(cell + 22, 66, bar, 26), 0, 1);
        made.progress = scale.Get<ScaleBar>()!;
        var side = RectTransform.At(new(1, 0.5f), new(right, 104));
        var take = Controls.Control("Take", side, made.look, made.OnReceiveClick,
            new SceneObject("Words", Place.Between(30, 30)) { Lettering.Name("Receive", 46) });
        made.m_adIcon = Marks.Mark(RectTransform.At(new(0, 0.5f), new(44), new(22, 0)), "film");
        var other = Controls.Control("Other", RectTransform.At(new(1, 0.5f), new(otherWidth, 88)), new ControlLook(), OnWatchAdClick,
            new SceneObject("Words", made.otherWords) { Lettering.Name("TASKS/OTHER", 36) }, made.m_adIcon);
        (made.receiveBtn, made.watchAdBtn) = (take.Get<UIClickable>()!, other.Get<UIClickable>()!);
        var anywhere = new UIPointerReceiver();
        anywhere.click += (_, _) => made.SayWhyNot();
        return new("Task", place)
        {
            made, new EmptyGraphic(), anywhere, new SceneObject("Cell", Place.At(0, 6, cell, cell)) { Panels.Cell(), icon },
            new SceneObject("Text", made.text) { made.taskDesc },
            scale, new SceneObject("Target", Place.At(cell + bar + 38, 54, 120, 50)) { made.taskTarget },
            Prizes.Build(RectTransform.At(new(1, 0.5f), new(right, 112)), prize,
                new GridLayout { CellSize = new(right / 2, prize), Spacing = new(0, 6), Alignment = new(0.5f) }, out made.rewards),
            new SceneObject("Done", RectTransform.At(new(1, 0.5f), new(right, 60))) { made.done }, take, other,
        };
    }

    public void Show(PlayerData player)
    {
        Object.Active = player.GetTask(taskIndex) is not null;
        canTake = false;
        if (player.GetTask(taskIndex) is not { } task) return;
        m_taskImage.Sprite = Pictures.Named(PictureOf(task));
        m_taskImage.Colour = task.Type == TaskType.WatchAd ? Palette.ink : Colour.White;    // the film's mark has no colours of its own
        taskDesc.words = task.DescKey;
        var reached = Math.Min(task.Progress, task.Target);
        taskTarget.words = Words.Plain(string.Create(CultureInfo.InvariantCulture, $"{reached}/{task.Target}"));
        (progress.Amount, progress.Parts) = ((float)reached / task.Target, task.Target <= 10 ? task.Target : 10);
        rewards.Show(RewardManager.ThingsIn(task.Reward));

        canTake = task.State == TaskRecord.TaskState.OnReceive;
        var isDone = task.State == TaskRecord.TaskState.Complete;
        // The last of a place that doesn't change every day is followed by none, also after a film
        var canChange = isDone && Proto.TaskInfo.ChangesDaily(taskIndex)
            && ADManager.HasInstance && ADManager.Instance.IsAvailable(Film.NewTask);
        receiveBtn.Object.Active = canTake;
        watchAdBtn.Object.Active = canChange;
        taskTarget.Object.Active = !canChange;    // the button takes its place, and some of the text's
        text.OffsetMax = text.OffsetMax with { X = -(canChange ? otherWidth : right) - 22 };
        m_adIcon.Active = !PrivilegeManager.HasPrivilege(PrivilegeKind.SkipAD);
        otherWords.OffsetMin = otherWords.OffsetMin with { X = m_adIcon.Active ? 76 : 22 };
        done.Object.Active = isDone && !canChange;
        rewards.Object.Active = !canTake && !isDone;
    }

    static string PictureOf(TaskRecord task) => task.Type switch
    {
        TaskType.WatchAd => "film",
        TaskType.KillEnemy => Proto.MonsterInfo.Instance.Find(task.Param1)!.Small_Icon,
        TaskType.ResourceGet or TaskType.ResourceUse => ShowResData.Create([task.Param1, task.Param2, 0]).icon!,
        _ => "star",
    };

    protected override void OnUpdate() => receiveBtn.disabled = request.isUnderWay;

    /// <summary>Answers a press on the task itself, if there is nothing to take.</summary>
    void SayWhyNot()
    {
        var isDone = DataManager.Player?.GetTask(taskIndex)?.State == TaskRecord.TaskState.Complete;
        if (!canTake) TipsManagerUIMenu.Instance.ShowTip(isDone ? "UI/Task/Tip/OnComplete" : "UI/Task/Tip/NotComplete");
    }

    /// <summary>Asks for the gifts. If the server refuses, or its reply got lost, it is asked how the tasks are.</summary>
    void OnReceiveClick() => request.Send(new ReceiveTaskRewardCommand(taskIndex)
    {
        callback = static _ => UiSounds.Post("UI/Tasks/Done"), onFailure = static _ => DataManager.Player?.RequestTasks(),
    });

    static void OnWatchAdClick() => ADManager.Instance.PlayAd(Film.NewTask, "");
}
