namespace Varnhold.Skerrywar.UI;

/// <summary>Which buttons a message has.</summary>
public enum MessageBoxButtons { ONE = 0, TWO = 1, Diamond = 2, WatchAd = 3 }

/// <summary>
/// A message with up to two answers. A new one takes the place of the last; only those that the game waits for come one after another.
/// </summary>
public sealed class MessageBoxManagerUIMenu : UIScreen
{
    const float width = 1000, height = 460, inset = Panels.largeInset;

    // One button for each kind of answer, of which at most two are seen

    UIClickable m_MidBtn = null!, m_LeftBtn = null!, m_RightBtn = null!, m_GoBtn = null!, m_SureBtn = null!;
    Label m_Content = null!, leftWords = null!;
    Action? confirmAction, cancelAction;
    int requests;

    /// <summary>Each shows a message that has come by <see cref="ShowLayout"/> and was not answered yet.</summary>
    readonly Queue<Action> unanswered = [];

    public static SceneObject Build()
    {
        var menu = new MessageBoxManagerUIMenu { _wantsBackButton = false, beginsAtLamp = true, _keepInFocus = true };
        menu.m_Content = Lettering.Story(default, colour: Palette.ink);
        menu.m_Content.Alignment = TextAlignment.MiddleCentre;
        (menu.m_Content.BestFit, menu.m_Content.SmallestSize) = (true, 28);
        menu.m_MidBtn = menu.Answer("Middle", 0, "UI/COMMON/OK", menu.Confirm, leads: true);
        menu.m_LeftBtn = menu.Answer("Left", -1, default, menu.Cancel);
        menu.leftWords = menu.m_LeftBtn.GetBelow<Label>(inactive: true)!;
        menu.m_RightBtn = menu.Answer("Right", 1, "UI/COMMON/OK", menu.Confirm, leads: true);
        menu.m_GoBtn = menu.Answer("Go", 1, "DIALOG/GO_TO_MARKET", menu.GoToShop, leads: true);
        menu.m_SureBtn = menu.Answer("Sure", 1, "DIALOG/WATCH_FILM", menu.Confirm, leads: true);
        menu.m_SureBtn.Object.WithFilm();
        return Screens.Dialog("Message", menu, new(width, height),
            new SceneObject("Text", Place.AcrossTop(inset, 56, 200)) { menu.m_Content },
            menu.m_MidBtn.Object, menu.m_LeftBtn.Object, menu.m_RightBtn.Object, menu.m_GoBtn.Object, menu.m_SureBtn.Object);
    }

    public override void OnGameAwake()
    {
        base.OnGameAwake();
        LoginHub.ShowMessageBox = ShowLayout;
    }

    /// <summary>The purses stay as they are below the message: at the title there are none.</summary>
    public override void OpenMenu()
    {
        if (!isOpen)
        {
            var below = UIManager.Instance.topMenu;
            (TopResource, onlyBread) = (below is { TopResource: true }, below is { onlyBread: true });
        }
        base.OpenMenu();
    }

    /// <summary>Goes on with what the game waits for, also if another message or the end of a pause has taken that away.</summary>
    public override void CloseMenu()
    {
        base.CloseMenu();
        if (unanswered.TryPeek(out var ask)) ask();
    }

    protected override void OnDestroy()
    {
        if (LoginHub.ShowMessageBox?.Target == this) LoginHub.ShowMessageBox = null;
        base.OnDestroy();
    }

    /// <param name="side">The side of the button: −1 is the left, 1 the right.</param>
    UIClickable Answer(string name, int side, Words words, Action press, bool leads = false)
    {
        const float gap = 24, answer = (width - 2 * inset - gap) / 2, below = 104;
        var place = new RectTransform
        {
            AnchorMin = new(0.5f, 0), AnchorMax = new(0.5f, 0), SizeDelta = new(answer, below),
            AnchoredPosition = new(side * (answer + gap) / 2, inset + below / 2),
        };
        var control = Controls.Button(name, place, words, press, leads, size: 46).Get<UIClickable>()!;
        control.ignoresHaste = true;
        return control;
    }

    /// <summary>Asks or tells, in the player's language.</summary>
    /// <param name="onConfirm">Called by the only button, or by the right one.</param>
    /// <param name="onCancel">Called by the left button.</param>
    public void Show(MessageBoxButtons layout, Words words, Action? onConfirm = null, Action? onCancel = null)
    {
        Open(words, onConfirm, onCancel);
        switch (layout)
        {
            case MessageBoxButtons.ONE: ShowOnly(m_MidBtn); break;
            case MessageBoxButtons.TWO: ShowOnly(m_LeftBtn, m_RightBtn); break;
            case MessageBoxButtons.WatchAd:
                ShowOnly(m_LeftBtn, m_SureBtn);
                leftWords.words = "BATTLE/BEFORE/START";
                break;
        }
    }

    public void Show(MessageBoxButtons layout, string term, string paramName, string paramValue, Action? onConfirm, Action? onCancel) =>
        Show(layout, new Words(term).With(paramName, paramValue), onConfirm, onCancel);

    /// <summary>Shows a message whose words are translated already.</summary>
    public void ShowText(MessageBoxButtons layout, string text, Action? onConfirm = null, Action? onCancel = null) =>
        Show(layout, Words.Plain(text), onConfirm, onCancel);

    /// <summary>Says that the player lacks something, and leads to the shop.</summary>
    public void ShowGoToShop(string term)
    {
        Open(term, null, null);
        ShowOnly(m_LeftBtn, m_GoBtn);
    }

    /// <summary>
    /// Shows a message of those who know no menus, such as the game's start. They go on only with the answer, so it waits until the one
    /// that is open has been answered, and comes again until it has been answered itself.
    /// </summary>
    /// <param name="title">Not shown, and neither are the words of the buttons: the message says it all.</param>
    public void ShowLayout(
        string message, LoginHub.MessageBoxLayout layout, Action<LoginHub.MessageBoxResult>? onResult,
        string? title = null, string? left = null, string? right = null)
    {
        if (!Enum.IsDefined(layout)) return;
        var refused = layout switch
        {
            LoginHub.MessageBoxLayout.OK_Only => LoginHub.MessageBoxResult.OK,
            LoginHub.MessageBoxLayout.OK_Cross => LoginHub.MessageBoxResult.Cross,
            _ => LoginHub.MessageBoxResult.Right,
        };
        var buttons = layout == LoginHub.MessageBoxLayout.OK_Only ? MessageBoxButtons.ONE : MessageBoxButtons.TWO;
        unanswered.Enqueue(Ask);
        if (!isOpen) Ask();

        void Ask()
        {
            Settle();    // it comes by itself, perhaps in the middle of a battle
            ShowText(buttons, message, () => Take(LoginHub.MessageBoxResult.OK), () => Take(refused));
        }

        void Take(LoginHub.MessageBoxResult answer)
        {
            unanswered.Dequeue();
            onResult?.Invoke(answer);
        }
    }

    /// <summary>Says that the server does not answer.</summary>
    public void ShowNetworkError(Action<int>? onDone) => Show(MessageBoxButtons.ONE, "Error/TIPS/Network", () => onDone?.Invoke(0));

    void Open(Words words, Action? onConfirm, Action? onCancel)
    {
        requests++;
        (confirmAction, cancelAction, m_Content.words, leftWords.words) = (onConfirm, onCancel, words, "UI/COMMON/CANCEL");
        OpenMenu();
        becameTopStamp = FrameStamp.now;    // also if only its question is another one now
    }

    void ShowOnly(params ReadOnlySpan<UIClickable> buttons)
    {
        foreach (var button in (ReadOnlySpan<UIClickable>)[m_MidBtn, m_LeftBtn, m_RightBtn, m_GoBtn, m_SureBtn])
            button.Object.Active = buttons.Contains(button);
    }

    /// <summary>
    /// Takes the way back for the left answer, unless that begins a battle. A message without one can be left if nothing waits for its
    /// answer, though not before the player has seen it.
    /// </summary>
    public override bool OnBack()
    {
        if (!m_LeftBtn.Object.Active && (confirmAction is not null || hasJustCome)) return false;
        UiSounds.Post(UiSounds.back);
        if (m_SureBtn.Object.Active) CloseMenu();
        else Cancel();
        return true;
    }

    void Confirm() => Finish(confirmAction);

    void Cancel() => Finish(cancelAction);

    /// <summary>Closes the message, unless the answer has already led to the next question.</summary>
    void Finish(Action? answer)
    {
        var request = requests;
        confirmAction = cancelAction = null;
        answer?.Invoke();
        if (requests == request) CloseMenu();
    }

    void GoToShop()
    {
        CloseMenu();
        ShopRechargeDiamondsUIMenu.instance.OpenMenu();
    }
}
