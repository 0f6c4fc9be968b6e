namespace Varnhold.Skerrywar;

/// <summary>Something that an agent was told to do, and that says where to go. One at a time has the say.</summary>
public interface IAgentOrder
{
    /// <summary>Walks as <see cref="ApplyWalk"/> does, and sees to pace and look as well.</summary>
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
