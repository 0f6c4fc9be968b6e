namespace Varnhold.Skerrywar.UI;

/// <summary>The buttons of all abilities of a squad, in a row.</summary>
public sealed class ActiveAbilityButtonContainer : Component
{
    /// <summary>Distance between the middles of two neighbouring buttons.</summary>
    const float step = 200;

    /// <summary>Seconds for which a player who was about to choose a ship reads that the last one has cast off.</summary>
    const float goneSeconds = 2;

    readonly ElementPool<ActiveAbilityButton> pool = new();

    /// <summary>Holds the buttons.</summary>
    public RectTransform wrapper = null!;

    /// <summary>The button that a gamepad begins with: sending the squad somewhere.</summary>
    ActiveAbilityButton? defaultButton;

    /// <summary>The buttons in use, in the order of the row.</summary>
    public List<ActiveAbilityButton> ActiveButtons => pool.inUse;

    public int SelectedIndex => ActiveButtons.FindIndex(static button => button.IsCurrent);

    public ActiveAbilityButton? SelectedButton => ActiveButtons.Find(static button => button.IsCurrent);

    public int ShownCount => ActiveButtons.Count(static button => button.IsShown);

    /// <summary>How large the buttons are drawn: smaller where the row would be too long, as on phones that stand.</summary>
    public float Size => Transform.LocalScale.X;

    public static SceneObject Build(RectTransform place)
    {
        const float between = step - ActiveAbilityButtonVisual.size;
        var container = new ActiveAbilityButtonContainer { wrapper = Place.All() };
        var controller = ActiveAbilityUIController.Build(out var prompt);
        return new("AbilityButtons", place)
        {
            container, controller,
            new SceneObject("ButtonWrapper", container.wrapper)
            {
                new RowLayout { Spacing = between, Alignment = new(0, 0.5f) }, ActiveAbilityButtonVisual.Build(),
            },
            prompt,
        };
    }

    public void Init() => pool.Init(AllBelow<ActiveAbilityButton>(inactive: true), wrapper.Object);

    public void Build(IslandUIManager manager, EnglishSquad squad)
    {
        // The way off the island comes and goes with the ships. It is the last, so that the others keep their keys
        foreach (var ability in squad.upgradeManager.OfType<ActiveAbility>().OrderBy(static ability => ability is EvacuateAbility))
        {
            if (!ability.IsAlive()) continue;
            var button = pool.Get();
            button.SetupButton(manager, ability);
            button.Object.SiblingIndex = int.MaxValue;
            if (ability is JoystickMoveAbility) defaultButton = button;
        }
        RefreshVisibility();
    }

    public void Clear()
    {
        pool.ReturnAll();
        defaultButton = null;
    }

    protected override void OnEnable() => RefreshVisibility();

    protected override void OnUpdate() => RefreshVisibility();

    void RefreshVisibility()
    {
        const float edge = 24;
        foreach (var button in ActiveButtons)
        {
            if (button is { IsCurrent: true, IsShown: false, Ability: EvacuateAbility })
                IslandUIManager.Current.NotificationManager.Show(
                    EvacuateAbility.noShips, IslandUINotification.NotificationKind.ActiveAbility, goneSeconds);
            button.Object.Active = button.IsShown;
        }
        var (length, room) = (step * ShownCount, ((RectTransform)Transform).Rect.Width - edge);
        var size = length > room && room > 0 ? room / length : 1;
        if (Transform.LocalScale.X != size) Transform.LocalScale = new(size, size, 1);
    }

    /// <summary>Chooses the button of the move order, or the first one that is seen.</summary>
    public void SelectDefault()
    {
        var button = defaultButton is { IsShown: true } ? defaultButton : ActiveButtons.Find(static b => b.IsShown);
        if (button is not null) ConfirmButton.SetCurrent(button);
    }

    /// <param name="direction">Above 0 goes to the right.</param>
    public void Cycle(float direction)
    {
        var (count, selected) = (ActiveButtons.Count, SelectedIndex);
        if (selected < 0)
        {
            SelectDefault();
            return;
        }
        for (var i = 1; i < count; i++)
        {
            var button = ActiveButtons[(selected + (direction > 0 ? i : count - i)) % count];
            if (!button.IsShown) continue;
            ConfirmButton.SetCurrent(button);
            return;
        }
    }

    /// <summary>Chooses a button or lets go of it.</summary>
    /// <param name="number">The button's number; 0 is the first one that is seen.</param>
    public void ToggleShownButton(int number)
    {
        var button = ActiveButtons.Where(static button => button.IsShown).ElementAtOrDefault(number);
        if (button is null) UiSounds.Post(UiSounds.error);
        else ConfirmButton.SetCurrent(button.IsCurrent ? null : button);
    }
}
