namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Lets the player choose one upgrade out of a ring of them. The chosen one slides into the middle; its neighbours are seen only on their
/// way past. What a <see cref="UpgradeCarouselSlave"/> shows moves along.
/// </summary>
public sealed class UpgradeCarousel : Component
{
    /// <summary>A longer frame slows the ring down instead of making it jump.</summary>
    const float MaxFrameStep = 0.025f;

    /// <summary>How fast the ring turns: the share of the way, and the places, that it goes in a second.</summary>
    const float ease = 8, steady = 3;

    const float pulseDelay = 0.15f;

    static readonly AudioEventReference inventorySound = "UI/Menu/Inventory", stepSound = "UI/Menu/Toogle";

    // Set by the scene

    public Label label = null!;
    public UIClickable prevArrow = null!, nextArrow = null!;

    /// <summary>Whether the player may choose nothing. That place comes first.</summary>
    public bool alwaysShowEmpty = true;

    /// <summary>
    /// Asked when somebody chooses a closed upgrade, with the one before it and whether the ring jumps. It may open the upgrade, and says
    /// whether it did.
    /// </summary>
    public Func<HeroUpgradeDefinition?, bool, bool>? resolveUnavailable;

    readonly List<HeroUpgradeDefinition?> definitions = new(16), unavailable = new(4);
    readonly ElementPool<UpgradeCarouselItem> itemPool = new();
    UIInteractable? interactable;

    /// <summary>The place that is in the middle, which moves towards <see cref="selectedIndex"/>.</summary>
    float displayPosition;

    /// <summary>Heard in each frame in which the ring turns: where it is, where it will stop, and the two upgrades that are seen.</summary>
    public event Action<float, float, HeroUpgradeDefinition?, HeroUpgradeDefinition?>? Scrolled;

    /// <summary>Heard when the ring has stopped.</summary>
    public event Action<int, HeroUpgradeDefinition?>? Settled;

    public event Action<InteractableState>? InteractionStateChanged;

    /// <summary>Heard when the chosen upgrade flashes, with the seconds until then.</summary>
    public event Action<float>? Pulsed;

    /// <summary>Heard when another place is chosen, also one with the same upgrade.</summary>
    public event Action<int>? IndexChanged;

    public event Action<HeroUpgradeDefinition?>? SelectionChanged;

    /// <summary>The chosen place. The ring has no end, so this may be any number.</summary>
    public int selectedIndex
    {
        get;
        private set
        {
            var (place, before) = (field, CurrentDefinition);
            field = value;
            if (value != place) IndexChanged?.Invoke(value);
            if (CurrentDefinition != before) SelectionChanged?.Invoke(CurrentDefinition);
        }
    }

    public HeroUpgradeDefinition? CurrentDefinition => GetDefinition(selectedIndex);

    public InteractableState FocusState => interactable?.state ?? InteractableState.None;

    /// <summary>Whether there is anything to choose from.</summary>
    public bool canScroll => definitions.Count - unavailable.Count > 1;

    /// <param name="term">What is chosen here.</param>
    public UpgradeCarousel Setup(string term)
    {
        itemPool.Init(AllBelow<UpgradeCarouselItem>(inactive: true));
        itemPool.Reserve(2);
        var steps = new UITweakHandler();
        steps.horizontalStep += Step;
        Object.Add(steps);
        interactable = Get<UIInteractable>()!;
        interactable.stateChanged += OnInteractionStateChanged;
        label.words = term;
        return this;
    }

    // What there is

    /// <param name="reset">Whether the first place is chosen, and not what was chosen before.</param>
    public void SetDefinitions(IEnumerable<HeroUpgradeDefinition> all, bool reset)
    {
        var before = CurrentDefinition;
        definitions.Clear();
        if (alwaysShowEmpty) definitions.Add(null);
        definitions.AddRange(all);
        unavailable.Clear();
        SelectIndex(reset ? 0 : definitions.IndexOf(before), snap: true);
    }

    /// <summary>Closes these upgrades and no others. They are passed over.</summary>
    public void SetUnavailable(params ReadOnlySpan<HeroUpgradeDefinition?> closed)
    {
        unavailable.Clear();
        foreach (var definition in closed)
            if (definition is not null && definitions.Contains(definition)) unavailable.Add(definition);
        RefreshArrows();
    }

    public bool IsUnavailable(HeroUpgradeDefinition? definition) => unavailable.Contains(definition);

    HeroUpgradeDefinition? GetDefinition(int index) =>
        definitions.Count == 0 ? null : definitions[(index % definitions.Count + definitions.Count) % definitions.Count];

    void RefreshArrows() => prevArrow.disabled = nextArrow.disabled = !canScroll;

    // Choosing

    void SelectIndex(int index, bool snap)
    {
        selectedIndex = Math.Clamp(index, 0, Math.Max(definitions.Count - 1, 0));
        RefreshArrows();
        if (snap) Settle(isAvailable: !IsUnavailable(CurrentDefinition));
    }

    /// <summary>Chooses an upgrade; a closed one leads back to the first place, unless it is opened for this.</summary>
    /// <returns>Whether the upgrade can be chosen.</returns>
    public bool Select(HeroUpgradeDefinition? definition, bool snap)
    {
        if (IsUnavailable(definition))
        {
            var before = CurrentDefinition;
            SelectIndex(0, snap);
            if (resolveUnavailable?.Invoke(before, snap) != true || IsUnavailable(definition)) return false;
        }
        if (definitions.IndexOf(definition) is not (>= 0 and var index)) return false;
        SelectIndex(index, snap);
        return true;
    }

    /// <summary>Leaves the choice to chance, which never chooses nothing.</summary>
    public void SelectRandom(bool snap)
    {
        if (!canScroll) return;
        var open = definitions.FindAll(one => one is not null && !IsUnavailable(one));
        Select(open[Chance.Main.Int(open.Count)], snap);
    }

    public void Previous() => Step(-1);

    public void Next() => Step(1);

    void Step(int direction)
    {
        if (!canScroll)
        {
            UiSounds.Post(UiSounds.error);
            return;
        }
        var index = selectedIndex + direction;
        while (IsUnavailable(GetDefinition(index))) index += direction;
        selectedIndex = index;
        AudioEventWrapper.PostEvent(stepSound);
    }

    /// <summary>Shows the chosen upgrade among all that there are, where the player can choose as well.</summary>
    public void OpenInventory()
    {
        if (CurrentDefinition is not { } chosen)
        {
            UiSounds.Post(UiSounds.error);
            return;
        }
        MetaInventoryMenu.instance.OpenFor(chosen, unavailable, OnInventoryPick);
        AudioEventWrapper.PostEvent(inventorySound);
    }

    void OnInventoryPick(HeroUpgradeDefinition? definition)
    {
        if (Select(definition, snap: true)) Pulse(pulseDelay);
    }

    public void Pulse(float delay)
    {
        foreach (var item in itemPool.inUse)
            if (item.Index == selectedIndex) item.Flash(delay);
        Pulsed?.Invoke(delay);
    }

    // What is seen

    void OnInteractionStateChanged(InteractableState state)
    {
        foreach (var item in itemPool.inUse) item.SetInteractState(state);
        InteractionStateChanged?.Invoke(state);
    }

    protected override void OnLateUpdate()
    {
        float target = selectedIndex;
        if (displayPosition == target) return;
        var step = Math.Min(Time.RealDelta, MaxFrameStep);
        displayPosition = Maths.MoveTowards(Maths.Lerp(displayPosition, target, step * ease), target, step * steady);
        if (displayPosition == target)
        {
            Settle(isAvailable: true);
            return;
        }
        var (lower, upper) = ((int)MathF.Floor(displayPosition), (int)MathF.Ceiling(displayPosition));
        foreach (var item in itemPool.inUse.ToArray())
            if (item.Index != lower && item.Index != upper) itemPool.Return(item);
        foreach (var place in (ReadOnlySpan<int>)[lower, upper])
        {
            var item = itemPool.inUse.Find(one => one.Index == place) ?? Show(place, !IsUnavailable(GetDefinition(place)));
            item.UpdatePosition(displayPosition, target, snap: false);
        }
        Scrolled?.Invoke(displayPosition, target, GetDefinition(lower), GetDefinition(upper));
    }

    /// <summary>Shows the chosen upgrade alone.</summary>
    void Settle(bool isAvailable)
    {
        displayPosition = selectedIndex;
        itemPool.ReturnAll();
        Show(selectedIndex, isAvailable).UpdatePosition(displayPosition, displayPosition, snap: true);
        Settled?.Invoke(selectedIndex, CurrentDefinition);
    }

    UpgradeCarouselItem Show(int index, bool isAvailable)
    {
        var item = itemPool.Get();
        item.Assign(GetDefinition(index), index, FocusState, isAvailable);
        return item;
    }
}
