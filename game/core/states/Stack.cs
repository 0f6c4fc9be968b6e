namespace Varnhold.Skerrywar;

/// <summary>The root of all <see cref="State"/>s, with the ones that lead from screen to screen.</summary>
[Order(-100)]
public sealed class Stack : Singleton<Stack>
{
    /// <summary>The states that are switched on in the first frame, the device's before the game's.</summary>
    public State? deviceStartState, startState;

    public State menuState = null!, campaignState = null!, islandState = null!;

    /// <summary>Active while no campaign is open.</summary>
    public State noCampaignState = null!;

    List<IStackObserver> observers = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        observers = Object.Root.AllBelow<IStackObserver>(inactive: true);
    }

    protected override void OnStart()
    {
        deviceStartState?.Activate();
        startState?.Activate();
    }

    internal void NotifyObservers()
    {
        foreach (var observer in observers)
            if (observer.IsAlive()) observer.OnStackChanged(this);
    }
}

/// <summary>Stands in the same tree as the <see cref="Stack"/> and is told once after every switch, however many states moved.</summary>
public interface IStackObserver
{
    void OnStackChanged(Stack stack);
}
