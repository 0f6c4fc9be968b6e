namespace Varnhold.Skerrywar;

/// <summary>
/// A phase of the game as an object in the scene: title, map, battle and what is in them. The state is active when its
/// object is switched on, and all that belongs to it hangs below.
/// </summary>
/// <remarks>
/// An active state has active ancestors; one that goes out takes its descendants along. Exclusive siblings put each other
/// out. Soldiers, houses and widgets have the lighter <see cref="AgentState"/> instead.
/// </remarks>
public sealed class State : Component
{
    /// <summary>Whether activating this state puts out its exclusive siblings.</summary>
    public bool exclusive;

    /// <summary>What the scene has wired, which is called after the handlers that code has added.</summary>
    public BoundEvent onActivated = new(), onDeactivated = new();

    /// <summary>Called when the state becomes active, after its ancestors have told theirs.</summary>
    public event Action? Activated;

    /// <summary>Called when the state becomes inactive, after its descendants have told theirs.</summary>
    public event Action? Deactivated;

    /// <summary>Called after <see cref="Activated"/> and <see cref="Deactivated"/>, with the new value.</summary>
    public event Action<bool>? ActiveChanged;

    /// <summary>Called when the state was activated, and in each frame in which its object is on.</summary>
    public event Action? Updating;

    bool isClosed;

    /// <summary>Whether the object itself is on, whatever is above it.</summary>
    public bool IsActive => Object.Active;

    /// <summary>Switches the state with all that follows from it, and then tells the <see cref="Stack"/>.</summary>
    public void SetActive(bool value)
    {
        if (ApplyActive(value) && Stack.HasInstance) Stack.Instance.NotifyObservers();
    }

    public void Activate() => SetActive(true);

    public void Deactivate() => SetActive(false);

    /// <summary>Puts the state out for good: until <see cref="Open"/> nobody can activate it, nor any state below it.</summary>
    public void Close()
    {
        isClosed = true;
        Deactivate();
    }

    public void Open()
    {
        isClosed = false;
        Activate();
    }

    bool isWithinClosed => isClosed || Object.Parent?.Get<State>() is { isWithinClosed: true };

    public void Toggle() => SetActive(!IsActive);

    public void Restart()
    {
        Deactivate();
        Activate();
    }

    bool ApplyActive(bool value)
    {
        if (value == IsActive || value && isWithinClosed) return false;
        Object.Active = value;
        if (value)
        {
            if (exclusive) PutOutSiblings();
            Object.Parent?.Get<State>()?.ApplyActive(true);
            Activated?.Invoke();
            onActivated.Invoke();
            Updating?.Invoke();
        }
        else
        {
            foreach (var child in StatesBelow(Object)) child.ApplyActive(false);
            Deactivated?.Invoke();
            onDeactivated.Invoke();
        }
        ActiveChanged?.Invoke(IsActive);
        return true;
    }

    void PutOutSiblings()
    {
        if (Object.Parent is not { } parent) return;
        foreach (var sibling in StatesBelow(parent))
            if (sibling.exclusive && sibling != this) sibling.ApplyActive(false);
    }

    /// <summary>A copy of the list, since handlers may change the tree.</summary>
    static State[] StatesBelow(SceneObject parent) => [.. parent.Children.Select(c => c.Get<State>()).OfType<State>()];

    protected override void OnUpdate() => Updating?.Invoke();

    /// <summary>A condition over states. One that is missing counts as inactive.</summary>
    [ByValue]
    public sealed class Rule
    {
        public RuleType type;
        public State[] states = [];

        public bool valid => states.Any(s => s.Alive() is { IsActive: true }) == (type == RuleType.Needs);
    }

    public enum RuleType
    {
        /// <summary>One of the states at least has to be active.</summary>
        Needs = 0,

        /// <summary>None of the states may be active.</summary>
        CantHave = 1,
    }
}
