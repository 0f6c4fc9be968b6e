namespace Varnhold.Skerrywar.UI;

/// <summary>Shows something else of what a carousel shows, such as names below its pictures, and moves along with it.</summary>
public sealed class UpgradeCarouselSlave : Component
{
    /// <summary>Set by the scene.</summary>
    public UpgradeCarousel driver = null!;

    readonly ElementPool<UpgradeCarouselItem> itemPool = new();

    protected override void OnCreate()
    {
        itemPool.Init(AllBelow<UpgradeCarouselItem>(inactive: true));
        itemPool.Reserve(2);
        driver.Scrolled += OnScrolled;
        driver.Settled += OnSettled;
        driver.InteractionStateChanged += OnInteractionStateChanged;
        driver.Pulsed += OnPulse;
        OnSettled(driver.selectedIndex, driver.CurrentDefinition);
    }

    void OnSettled(int index, HeroUpgradeDefinition? definition)
    {
        itemPool.ReturnAll();
        Show(definition, index, isAvailable: true).UpdatePosition(index, index, snap: false);
    }

    void OnScrolled(float position, float target, HeroUpgradeDefinition? lower, HeroUpgradeDefinition? upper)
    {
        var (first, second) = ((int)MathF.Floor(position), (int)MathF.Ceiling(position));
        foreach (var item in itemPool.inUse.ToArray())
            if (item.Index != first && item.Index != second) itemPool.Return(item);
        Place(first, lower);
        Place(second, upper);

        void Place(int index, HeroUpgradeDefinition? definition) =>
            (itemPool.inUse.Find(item => item.Index == index) ?? Show(definition, index, !driver.IsUnavailable(definition)))
                .UpdatePosition(position, target, snap: false);
    }

    UpgradeCarouselItem Show(HeroUpgradeDefinition? definition, int index, bool isAvailable)
    {
        var item = itemPool.Get();
        item.Assign(definition, index, driver.FocusState, isAvailable);
        return item;
    }

    void OnInteractionStateChanged(InteractableState state)
    {
        foreach (var item in itemPool.inUse) item.SetInteractState(state);
    }

    void OnPulse(float delay)
    {
        foreach (var item in itemPool.inUse) item.Flash(delay);
    }
}
