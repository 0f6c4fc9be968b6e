namespace Varnhold.Skerrywar.UI;

/// <summary>Lets keys and gamepads choose among the buttons of the squad whose banner is seen.</summary>
public sealed class ActiveAbilityUIController : Component
{
    /// <summary>Units by which the sign of the cross moves with a press, and that it comes back in a second.</summary>
    const float nudge = 3, slideBack = 20;

    static readonly InputActionReference navigateAction = "NavigateAbilities", confirmAction = "UISubmit";

    static readonly InputActionReference[] abilityActions =
        ["ActiveAbility1", "ActiveAbility2", "ActiveAbility3", "ActiveAbility4", "ActiveAbility5", "ActiveAbility6"];

    /// <summary>Shows that the cross of a gamepad moves through the buttons.</summary>
    public SceneObject dpadPrompt = null!;
    public Transform dpadPromptAnim = null!;
    public Image dpadPromptImage = null!;

    ActiveAbilityButtonContainer container = null!;
    InputPlayer player = null!;

    /// <summary>Not while it fades away: then the squad is no longer the chosen one.</summary>
    bool isBannerShown;

    public static ActiveAbilityUIController Build(out SceneObject prompt)
    {
        const float size = 68;
        var image = new Picture { Colour = Palette.paper };
        var moved = new SceneObject("Sign", Place.All())
        {
            Panels.Badge(),
            new SceneObject("Picture", Place.All(12)) { image },
        };
        prompt = new("DpadPrompt", Place.At(-30, -60, size, size)) { moved };
        return new() { dpadPrompt = prompt, dpadPromptAnim = moved.Transform, dpadPromptImage = image };
    }

    /// <summary>Begins for a banner that is shown, and lasts as long as it is.</summary>
    public void Init(SquadSelectedBanner banner, ActiveAbilityButtonContainer container)
    {
        this.container = container;
        player = InputPlayer.Get(0);
        banner.Selected += OnBannerSelected;
        banner.Deselected += () => isBannerShown = false;
        UserSettings.onUpdated += OnSettingsChanged;
        InputHelpers.AddInputTypeChangedListener(OnControllerChanged);
        RefreshPrompt();
    }

    protected override void OnDestroy()
    {
        UserSettings.onUpdated -= OnSettingsChanged;
        InputHelpers.RemoveInputTypeChangedListener(OnControllerChanged);
    }

    void OnBannerSelected()
    {
        isBannerShown = true;
        OnControllerChanged(InputHelpers.GetCurrentControllerType());
        dpadPromptAnim.LocalPosition = Vector3.Zero;
    }

    void OnSettingsChanged(UserSettings settings) => RefreshPrompt();

    void OnControllerChanged(ControllerKind kind)
    {
        if (!IsRunning || !isBannerShown) return;
        if (kind == ControllerKind.Joystick && container.SelectedButton is null) container.SelectDefault();
        RefreshPrompt();
    }

    void RefreshPrompt()
    {
        dpadPrompt.Active = InputHelpers.IsControllerType(ControllerKind.Joystick)
            && Profile.settings.gamepadLayout == UserSettings.GamepadLayout.Classic;
        if (UIManager.HasInstance) dpadPromptImage.Sprite = UIManager.Instance.activeIcons?.dPadLeftRight;
    }

    protected override void OnUpdate()
    {
        if (isBannerShown && !UIManager.takesInput) FollowKeys();
        // Without a chosen button, the stick of a gamepad would do nothing
        if (isBannerShown && ConfirmButton.Current is null && InputHelpers.IsControllerType(ControllerKind.Joystick))
            container.SelectDefault();
        dpadPromptAnim.LocalPosition = Maths.MoveTowards(dpadPromptAnim.LocalPosition, Vector3.Zero, slideBack * Time.RealDelta);
    }

    void FollowKeys()
    {
        var steps = player[navigateAction];
        if (steps.Positive.Pressed) OnNavigate(1);
        else if (steps.Negative.Pressed) OnNavigate(-1);
        for (var i = 0; i < abilityActions.Length; i++)
            if (player[abilityActions[i]].Pressed) container.ToggleShownButton(i);
        // Else the same press goes to the cursor.
        if (InputHelpers.IsControllerType(ControllerKind.Keyboard) && player[confirmAction].Pressed
            && container.SelectedButton is { Ability: { NeedsTarget: false } or { IsCancelable: true } } button) button.Press();
    }

    void OnNavigate(int direction)
    {
        if (Mirror.IsTurned(Transform)) direction = -direction;    // then the next button lies to the left
        container.Cycle(direction);
        dpadPromptAnim.LocalPosition = new(nudge * direction, 0, 0);
    }
}
