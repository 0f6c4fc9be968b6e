namespace Varnhold.Skerrywar.UI;

/// <summary>
/// A question that its caller puts together on the spot. Several can be open, one over the other; closed ones are used again.
/// </summary>
/// <example><code>
/// var dialog = ModalOverlay.Get();
/// dialog.SetText("SETTINGS/RESTORE_WARNING/TITLE", "SETTINGS/RESTORE_WARNING/MESSAGE", withCancel: true);
/// dialog.AddOk(() => Restore());    // closes it if that gives true
/// </code></example>
public sealed class ModalOverlay : GeneratedMenu, IPoolable
{
    const float width = 1000, height = 480, inset = Panels.largeInset, gap = 24, secondsToVanish = 0.5f;

    /// <summary>Height of the line to write in, with the room above it. A dialog grows by that when it has one.</summary>
    const float lineHeight = 88, lineRoom = lineHeight + gap;

    static readonly Func<bool> alwaysTrue = static () => true;
    static readonly AudioEventReference defaultOpenSound = "UI/Popup", defaultCancelSound = UiSounds.error;

    public Label title = null!, message = null!;
    public InputField inputField = null!;
    public SceneObject inputLine = null!;
    public UIActionListener cancelListener = null!;

    ButtonWidget? okButton;
    IUINavigable? cancelButton, focusOverride;
    AudioEventReference openSound = defaultOpenSound, cancelSound = defaultCancelSound;
    bool openSoundPlayed;
    Action? onClose;
    ElementPool<ModalOverlay>? pool;

    public static SceneObject Build()
    {
        var menu = new ModalOverlay
        {
            _wantsBackButton = false, _androidBackButton = false, textButtonPrefab = Widgets.Button((width - 2 * inset - gap) / 2),
        };
        menu.widgetParent = Place.AtBottom(inset, inset, width - 2 * inset, 104);
        (menu.title, menu.message) = (Lettering.Name(default, Lettering.islandName), Lettering.Story(default));
        menu.cancelListener = new() { action = UIAction.Cancel };
        menu.inputLine = Controls.Field("Input", Place.AtBottom(inset, inset + 128, width - 2 * inset, lineHeight), default);
        menu.inputLine.Add(new UINavigable());
        menu.inputField = menu.inputLine.GetBelow<InputField>(inactive: true)!;
        var around = new UIClickable { allowHoverAudio = false, ignoresHaste = true };
        around.onClickEvent.Bind(menu, static m => m.HandleClickOff());
        var screen = Screens.Dialog("Overlay", menu, new(width, height), Panels.Heading(menu.title, menu.message), menu.inputLine,
            new("Buttons", menu.widgetParent) { new RowLayout { Spacing = gap, Alignment = new(0.5f, 0.5f) } });
        var card = screen.Child("Card")!;
        card.Add(menu.cancelListener);
        card.Add(new UIPointerReceiver());    // a press that misses a button on the card is not one beside the card
        var dim = screen.Child("Dim")!;
        dim.Add(new UIPointerReceiver());
        dim.Add(around);
        return screen;
    }

    /// <summary>Opens an empty dialog.</summary>
    public static ModalOverlay Get() => ModalOverlayPool.overlays.Get();

    // The parts that callers put in

    public ModalOverlay SetText(Words title, Words message, bool withCancel)
    {
        (this.title.words, this.message.words) = (title, message);
        return SetCancel(withCancel);
    }

    public ModalOverlay SetPlainText(string title, string message, bool withCancel) =>
        SetText(Words.Plain(title), Words.Plain(message), withCancel);

    /// <param name="onOk">Called by the button. It says whether the dialog may close.</param>
    public ButtonWidget AddOk(Func<bool>? onOk = null)
    {
        var button = AddButton("UI/COMMON/OK", onOk ?? alwaysTrue);
        button.Get<ControlLook>()!.leads = cancelButton is null;    // the lamp's colour is on the safe answer
        return okButton = button;
    }

    public override ButtonWidget AddButton(Words words, Func<bool> onClick, Transform? parent = null, ButtonWidget? template = null)
    {
        var button = base.AddButton(words, Press, parent, template);
        button.Get<UIClickable>()!.ignoresHaste = true;
        return button;

        bool Press()
        {
            if (!onClick()) return false;
            if (UIManager.Instance.ContainsMenu(this)) CloseMenu();
            return true;
        }
    }

    public ModalOverlay SetCancel(bool withCancel)
    {
        if (withCancel) AddCancelButton();
        else cancelListener.Enabled = false;
        return this;
    }

    public ButtonWidget AddCancelButton()
    {
        cancelListener.Enabled = true;
        var button = AddButton("UI/COMMON/CANCEL", alwaysTrue);
        button.WithConfirmSound(cancelSound);
        cancelButton = button.navigable;
        button.Get<ControlLook>()!.leads = true;
        return button;
    }

    public ModalOverlay Confirm(Words title, Words message, Func<bool> onOk)
    {
        SetText(title, message, withCancel: true).AddOk(onOk);
        return this;
    }

    public ModalOverlay Alert(Words title, Words message, Func<bool>? onOk = null)
    {
        SetText(title, message, withCancel: false).AddOk(onOk);
        return this;
    }

    /// <summary>Asks for a line of text.</summary>
    /// <param name="written">What stands in the line to begin with.</param>
    public ModalOverlay Prompt(Words title, Words message, Words placeholder, Func<string, bool> validate, bool withCancel,
        string written = "")
    {
        ShowLine(true);
        inputField.Value = written;
        if (inputField.Placeholder is Label hint) hint.words = placeholder;
        SetText(title, message, withCancel).AddOk(() =>
        {
            if (validate(inputField.Value)) return true;
            inputField.Focus();    // for another try
            return false;
        });
        // Nothing can be lost here, so the lamp's colour is on the answer that leads on
        if (cancelButton is UINavigable cancel) cancel.Get<ControlLook>()!.leads = false;
        okButton!.Get<ControlLook>()!.leads = true;
        inputField.Focus();
        return this;
    }

    void ShowLine(bool on)
    {
        inputLine.Active = on;
        ((RectTransform)inputLine.Parent!.Transform).SizeDelta = new(width, height + (on ? lineRoom : 0));
    }

    public ModalOverlay FocusOn(Widget widget) => FocusOn(widget.navigable);

    public ModalOverlay FocusOn(IUINavigable? control)
    {
        focusOverride = control;
        return this;
    }

    /// <summary>Lets keys and gamepads begin at the answer that loses nothing.</summary>
    public ModalOverlay FocusOnCancel() => FocusOn(cancelButton);

    public ModalOverlay SetOpenSound(AudioEventReference sound)
    {
        openSound = sound;
        return this;
    }

    public ModalOverlay SetOnClose(Action action)
    {
        onClose = action;
        return this;
    }

    /// <summary>Called when the player presses beside the card.</summary>
    public void HandleClickOff()
    {
        if (cancelListener.Enabled) OnBack();
    }

    // How the dialog leaves its pool and comes back

    /// <summary>Does nothing: the pool hides the dialog.</summary>
    public override void OnGameAwake() { }

    public void SetPool<T>(ElementPool<T> pool) where T : Component, IPoolable
    {
        this.pool = pool as ElementPool<ModalOverlay>;
        visibility.SetVisible(false, instant: true);
        cancelListener.fired += Cancelled;
        inputField.Submitted += _ => okButton!.OnButtonClickedHandler();
    }

    public void OnRemoved()
    {
        (openSoundPlayed, openSound, cancelSound, cancelButton, focusOverride) = (false, defaultOpenSound, defaultCancelSound, null, null);
        OpenMenu();
    }

    public void OnReturned()
    {
        ClearWidgets();
        ShowLine(false);
    }

    public override void CloseMenu()
    {
        if (!isOpen) return;
        var action = onClose;
        onClose = null;
        action?.Invoke();
        base.CloseMenu();
        StartRoutine(ReturnSoon(), whileOff: true);
    }

    IEnumerator ReturnSoon()
    {
        yield return Wait.RealSeconds(secondsToVanish);
        pool?.Return(this);
    }

    void Cancelled()
    {
        if (UIManager.Instance.ContainsMenu(this)) CloseMenu();
        UiSounds.Post(cancelSound);
    }

    /// <summary>Shows this dialog alone: those below it wait unseen.</summary>
    protected override void OnBecameTop()
    {
        base.OnBecameTop();
        visibility.SetVisible(true, instant: false);
    }

    protected override void OnLostTop()
    {
        base.OnLostTop();
        visibility.SetVisible(false, instant: false);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (openSoundPlayed) return;
        openSoundPlayed = true;
        UiSounds.Post(openSound);
    }

    /// <summary>The focus starts on anything rather than on the button that cancels.</summary>
    protected override IUINavigable? GetDefaultFocus()
    {
        if (focusOverride is not null) return focusOverride;
        if (cancelButton is null) return base.GetDefaultFocus();
        return AllBelow<IUINavigable>().Find(c => c != cancelButton && c.isNavigable) ?? cancelButton;
    }
}
