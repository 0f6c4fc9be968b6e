using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The news that await a player who comes back: letters, and once he has won some islands also tasks and the season's trail.
/// </summary>
public sealed class NewsMenu : PlayerScreen
{
    const float gap = 24, topRow = 184, edge = 48, tallWidth = 1288;
    const int minute = 60_000;

    MailBoxUI m_boxUI = null!;
    TaskContainerUI tasks = null!;
    WarTokenUI trail = null!;
    readonly LayoutElement board = new() { MinSize = new(WarTokenUI.width, MailBoxUI.height) };
    int minutes;
    bool isForTasks;

    public static SceneObject Build()
    {
        var menu = new NewsMenu
        {
            TopResource = true, tallBody = new(tallWidth, 2 * (MailBoxUI.height + gap) + WarTokenUI.height),
        };
        var board = new SceneObject("Board", new RectTransform())
        {
            menu.board, new RowLayout { Spacing = gap, Alignment = new(0.5f), StretchesHeight = true },
            MailBoxUI.Build(out menu.m_boxUI), TaskContainerUI.Build(out menu.tasks), new TallPlace(Place.All()),
        };
        var trail = WarTokenUI.Build(out menu.trail);
        Stand(menu.m_boxUI, Place.At(0, 0, tallWidth, MailBoxUI.height));
        Stand(menu.tasks, Place.At(0, MailBoxUI.height + gap, tallWidth, MailBoxUI.height));
        Stand(menu.trail, Place.AtBottom(0, 0, tallWidth, WarTokenUI.height));
        var screen = Screens.Full("News", menu, default, new SceneObject("All", Place.All())
        {
            new ColumnLayout { Spacing = gap, Alignment = new(0.5f) }, board, trail,
        });
        menu.entrance = [.. screen.AllBelow<UIVisibilityScaleFade>(inactive: true).Skip(1)];    // the first one is the screen itself
        return screen;

        static void Stand(Component part, RectTransform tall)
        {
            part.Object.Add(new LayoutElement());
            part.Object.Add(new TallPlace(tall));
        }
    }

    public override void OpenMenu()
    {
        if (DataManager.Player is { } player && !isOpen) m_boxUI.OpenNewest(player.mail);
        ADManager.RequestAds(AdRequestTiming.TASK);
        MailBoxUI.RequestMail(isQuiet: true);
        if (minutes == 0) minutes = TimeManager.Instance.AddTimer((_, _) => Refresh(), minute);    // times that are left are told
        base.OpenMenu();
        trail.GoToShip();
    }

    /// <summary>Opens the screen for its tasks, at which keys and gamepads then begin.</summary>
    public void OpenTasks()
    {
        isForTasks = true;
        OpenMenu();
    }

    public override void CloseMenu()
    {
        base.CloseMenu();
        isForTasks = false;
        StopClock();
    }

    protected override void OnDestroy()
    {
        StopClock();
        base.OnDestroy();
    }

    void StopClock()
    {
        if (minutes > 0 && TimeManager.HasInstance) TimeManager.Instance.RemoveTimer(minutes);
        minutes = 0;
    }

    /// <summary>Begins with what can be taken, and else at a letter. The first control is the bin, which throws letters away.</summary>
    protected override IUINavigable? beginsAt =>
        Array.Find([isForTasks ? null : m_boxUI.takes, tasks.Finished?.takes, trail.Reached?.takes],
            static gift => gift is { isNavigable: true }) ?? m_boxUI.line;

    /// <summary>After a gift, whoever presses on takes the next one, and doesn't throw letters away.</summary>
    protected override IUINavigable? GetDefaultFocus() =>
        focus is not { isNavigable: true } && m_boxUI.ThrowsAway(previousFocus) && beginsAt is { isNavigable: true } next
            ? next : base.GetDefaultFocus();

    protected override void Show(PlayerData player)
    {
        tasks.Object.Active = trail.Object.Active = SuperUpgradesManager.Instance.IsUnlocked(GameFunction.TasksAndTrail);
        m_boxUI.Show(player.mail);
        tasks.Show(player);
        trail.Show(player);

        // Of all that can be taken one thing shines
        var (task, stop) = tasks.Object.Active ? (tasks.Finished, trail.Reached) : default;
        m_boxUI.leads = m_boxUI.HasGifts && task is null;
        tasks.Lead(task);
        trail.Lead(m_boxUI.HasGifts || task is not null ? null : stop);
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
    }
}
