namespace Varnhold.Skerrywar;

/// <summary>Events that a scene wires and calls by their numbers, such as the steps of an animation.</summary>
public sealed class EventArray : Component
{
    public BoundEvent[] events = [];

    public void Invoke(int index)
    {
        if (index >= 0 && index < events.Length) events[index].Invoke();
        else Log.Error($"{Name} has {events.Length} events, and none with the number {index}");
    }
}
