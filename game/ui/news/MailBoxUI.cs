using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>The letters: a list, and beside it the one that is open.</summary>
public sealed class MailBoxUI : Component
{
    public const float width = 1236, height = 544;
    const int usualRows = 4, mostRows = 8;
    const float row = 96, left = 28, list = 480, top = 126;

    static readonly Colour normalColor = Palette.ink, receivedColor = Palette.softInk;

    readonly OneRequest request = new();
    Rows<ListRow> rows = null!;
    MailDetailUI detail = null!;
    SceneObject none = null!;
    UIClickable bin = null!;
    long open;

    public static SceneObject Build(out MailBoxUI box)
    {
        var made = box = new();
        var letters = Panels.ScrollList(Place.Column(left, top, list, 24));
        made.rows = new(letters.Child("Rows")!, ListRow.Maker(row));
        made.none = new("None", Place.At(Panels.largeInset, top + 20, list, 200)) { Lettering.Story("LETTERS/NONE") };
        var delete = Controls.Disc("Bin", Place.At(left + list - 80, 30, 80, 80), "bin", made.DeleteAllMail);
        made.bin = delete.Get<UIClickable>()!;
        return new("Letters", new RectTransform { SizeDelta = new(width, height) })
        {
            made, Panels.Sheet(Panels.largeRadius), new UIVisibilityScaleFade(), new CanvasGroup(),
            Panels.Title("LETTERS/TITLE", 340), delete, letters, made.none,
            Panels.Divider(Place.Column(left + list + 28, 52, 2.5f, 52)),
            MailDetailUI.Build(
                Place.Column(left + list + 70, 0, width - left - list - 120, 0), made.ReceiveMail, made.DeleteMail, out made.detail),
        };
    }

    /// <summary>How much higher the list gets where there is room for more letters than usual.</summary>
    public static float GrowthFor(int letters, float room) =>
        Math.Clamp(Math.Min(letters, mostRows) - usualRows, 0, Math.Max(0, (int)(room / row))) * row;

    /// <summary>Whether the open letter holds something to take.</summary>
    public bool HasGifts => detail.mail is { IsReceive: false };

    /// <summary>The button that takes it. Later the same button throws the letter away.</summary>
    public IUINavigable? takes => HasGifts ? button : null;

    IUINavigable? button => detail.button.navigable;

    /// <summary>Whether a press on the control would cost the player letters.</summary>
    public bool ThrowsAway(IUINavigable? control) => control is not null && (control == bin.navigable || control == button && !HasGifts);

    /// <summary>The open letter in the list.</summary>
    public IUINavigable? line => rows.Of(open)?.button.navigable;

    public bool leads { set => detail.leads = value; }

    /// <summary>Opens the newest letter that is not read yet.</summary>
    public void OpenNewest(MailManager mail)
    {
        if ((mail.Mails.FirstOrDefault(static one => !one.IsReceive) ?? mail.Mails.FirstOrDefault()) is { } newest) OpenMail(newest);
    }

    /// <summary>Asks for all letters: some may have been taken or thrown away on another device.</summary>
    /// <param name="isQuiet">Whether the player can go on meanwhile.</param>
    public static void RequestMail(bool isQuiet = false) => new GetAllMailCommand { showLoading = !isQuiet }.Send();

    /// <summary>Opens a letter. One that brings no gifts is read by that.</summary>
    void OpenMail(PlayerMail mail)
    {
        open = mail.Uuid;
        if (!mail.IsReceive && mail.RewardList is not { Reward.Count: > 0 }) Send(new ReceiveMailCommand(open));
    }

    public void Show(MailManager mail)
    {
        if (mail.Mails.All(one => one.Uuid != open)) OpenNewest(mail);
        rows.Show(mail.Mails, static one => one.Uuid, (line, one) =>
        {
            line.mark.Sprite = Pictures.Named("mail");
            line.words.words = Words.Plain(MailDetailUI.InPlayersLanguage(one.Title));
            line.words.Colour = line.mark.Colour = one.IsReceive ? receivedColor : normalColor;
            line.note.words = Words.Plain(ServerClock.Roughly(-ServerClock.MsUntil(one.SendTime)));
            line.news.Active = !one.IsReceive;
            line.button.selected = one.Uuid == open;
            line.press = () => OpenMailDetaiUI(mail, one);
        });
        none.Active = mail.Mails.Count == 0;
        bin.Object.Active = mail.HasReceivedMail;
        detail.Show(mail.Mails.FirstOrDefault(one => one.Uuid == open));
    }

    void OpenMailDetaiUI(MailManager mail, PlayerMail chosen)
    {
        UiSounds.Post("UI/Letters/Open");
        OpenMail(chosen);
        Show(mail);
    }

    protected override void OnUpdate() => bin.disabled = detail.button.disabled = request.isUnderWay;

    void ReceiveMail(long uuid) => Send(new ReceiveMailCommand(uuid) { callback = static _ => UiSounds.Post("UI/Letters/Take") });

    void DeleteMail(long uuid) => Send(new DeleteMailCommand(uuid));

    void DeleteAllMail() => Send(new DeleteAllMailCommand());

    /// <summary>Asks the server. If it refuses, or its reply got lost, the list here may be wrong.</summary>
    void Send(GameCommand command)
    {
        command.onFailure = static _ => RequestMail();
        request.Send(command);
    }
}
