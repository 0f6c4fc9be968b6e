namespace Varnhold.Skerrywar;

/// <summary>Something that an agent was told to do, and that says where to go. Only one order at a time leads an agent.</summary>
public interface IAgentOrder
{
    /// <summary>Walks as <see cref="ApplyWalk"/> does, and also sets the agent's pace and where it looks.</summary>
    void ApplyOrder();

    /// <summary>Asks the agent to walk on.</summary>
    void ApplyWalk();

    /// <summary>Which way leads on from a place, and how far it is, on the ground's own scale.</summary>
    void SampleOrder(NavPos place, out Vector3 direction, out float distance);

    bool WantsControl { get; }
}

public static class AgentOrderExtensions
{
    public static Vector3 SampleDirection(this IAgentOrder order, NavPos place)
    {
        order.SampleOrder(place, out var direction, out _);
        return direction;
    }

    public static float SampleDistance(this IAgentOrder order, NavPos place)
    {
        order.SampleOrder(place, out _, out var distance);
        return distance;
    }
}
