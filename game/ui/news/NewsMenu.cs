using Proto;
using Qel.UISystem;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>What awaits a player who comes back: letters, and once he has won some islands also tasks and the season's trail.</summary>
public sealed class NewsMenu : PlayerScreen
{
    const float gap = 24, topRow = 184, edge = 48;

    MailBoxUI letters = null!;
    TaskContainerUI tasks = null!;
    WarTokenUI trail = null!;
    readonly LayoutElement board = new() { MinSize = new(WarTokenUI.width, MailBoxUI.height) };
    double nextMinute;

    public static SceneObject Build()
    {
        var menu = new NewsMenu { TopResource = true };
        var board = new SceneObject("Board", new RectTransform())
        {
            menu.board, new RowLayout { Spacing = gap, Alignment = new(0.5f), StretchesHeight = true },
            MailBoxUI.Build(out menu.letters), TaskContainerUI.Build(out menu.tasks),
        };
        var screen = Screens.Full("News", menu, default, new SceneObject("All", Place.All())
        {
            new ColumnLayout { Spacing = gap, Alignment = new(0.5f) }, board, WarTokenUI.Build(out menu.trail),
        });
        menu.entrance = [.. screen.AllBelow<UIVisibilityScaleFade>(inactive: true).Skip(1)];    // the first one is the screen itself
        return screen;
    }

    public override void OpenMenu()
    {
        if (DataManager.Player is { } player && !isOpen) letters.OpenNewest(player.mail);
        ADManager.RequestAds(AdRequestTiming.TASK);
        base.OpenMenu();
        trail.GoToShip();
    }

    /// <summary>Opens the screen for its tasks, at which keys and gamepads then begin.</summary>
    public void OpenTasks()
    {
        OpenMenu();
        if (focus is not null && tasks.Object.AllBelow<UINavigable>().FirstOrDefault() is { } first) SetFocus(first);
    }

    protected override void Show(PlayerData player)
    {
        tasks.Object.Active = trail.Object.Active = SuperUpgradesManager.Instance.IsUnlocked(GameFunction.TasksAndTrail);
        letters.Show(player.mail);
        tasks.Show(player);
        trail.Show(player);

        // Of all that can be taken one thing shines
        var (task, stop) = tasks.Object.Active ? (tasks.Finished, trail.Reached) : default;
        letters.leads = letters.HasGifts && task is null;
        tasks.Lead(task);
        trail.Lead(letters.HasGifts || task is not null ? null : stop);
    }

    /// <summary>Lets the board use what a high screen has to spare, if there are letters for it.</summary>
    void FitToScreen()
    {
        var free = ((RectTransform)Transform).Size.Y - topRow - edge - WarTokenUI.height - gap - MailBoxUI.height;
        var growth = MailBoxUI.GrowthFor(DataManager.Player?.mail.Mails.Count ?? 0, free);
        board.MinSize = board.MinSize with { Y = MailBoxUI.height + growth };
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (isOpen) FitToScreen();
        if (!isOpen || Time.RealNow < nextMinute) return;
        nextMinute = Time.RealNow + 60;
        Refresh();
    }
}
