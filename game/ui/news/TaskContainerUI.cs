using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>The tasks: three of them, and when there are new ones.</summary>
public sealed class TaskContainerUI : Component
{
    public const float width = 804;
    const float top = 124;

    readonly TaskTypeContentInfo[] taskInfo = new TaskTypeContentInfo[3];
    readonly Label timer = Lettering.Plain(default, Lettering.note, Palette.softInk, TextAlignment.MiddleRight);

    public static SceneObject Build(out TaskContainerUI tasks)
    {
        var made = tasks = new();
        made.timer.BestFit = false;
        var panel = new SceneObject("Tasks", new RectTransform { SizeDelta = new(width, MailBoxUI.height) })
        {
            made, Panels.Sheet(Panels.largeRadius), new UIVisibilityScaleFade(), new CanvasGroup(),
            Panels.Title("TASKS/TITLE", 340),
            new SceneObject("New", Place.AtRight(44, 30, 360, 80))
            {
                new RowLayout { Spacing = 14, Alignment = new(1, 0.5f) },
                Marks.Mark(new RectTransform { SizeDelta = new(38) }, "clock", Palette.softInk),
                new SceneObject("Timer", new RectTransform()) { made.timer },
            },
        };
        var list = new SceneObject("List", Place.Within(40, top, 40, 24));
        for (var i = 0; i < made.taskInfo.Length; i++)
        {
            var down = 1 - (i + 0.5f) / made.taskInfo.Length;
            RectTransform place = new() { AnchorMin = new(0, down), AnchorMax = new(1, down), SizeDelta = new(0, 112) };
            list.Add(TaskTypeContentInfo.Build(place, i + 1, out made.taskInfo[i]));
        }
        panel.Add(list);
        return panel;
    }

    /// <summary>The first task whose gifts can be taken.</summary>
    public TaskTypeContentInfo? Finished => Array.Find(taskInfo, static task => task.canTake);

    /// <summary>Lets the button of one task have the lamp's colour.</summary>
    public void Lead(TaskTypeContentInfo? leading)
    {
        foreach (var task in taskInfo) task.leads = task == leading;
    }

    public void Show(PlayerData player)
    {
        foreach (var task in taskInfo) task.Show(player);
        if (player.GetTask(1) is { } first)
            timer.words = new Words("UI/Task/Tip/RefreshTimer").With("Timer", ServerClock.Roughly(ServerClock.MsUntil(first.Timer)));
    }
}
