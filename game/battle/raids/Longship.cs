namespace Varnhold.Skerrywar;

/// <summary>Carries raiders to an island.</summary>
public sealed class Longship : Component
{
    readonly List<Agent> passengers = [];

    /// <summary>Where it lands, on the island's ground.</summary>
    [NotCloned] public NavPos spot;

    /// <summary>From there out to sea.</summary>
    [NotCloned] public Vector3 seaward = Vector3.UnitZ;

    /// <summary>It lies on the beach.</summary>
    [NotCloned] public bool landed;

    public bool HasPassengers => passengers.Count > 0;

    public void AddPassenger(Agent agent) => passengers.Add(agent);

    /// <summary>An empty ship on the beach has nothing left to do.</summary>
    public void RemovePassenger(Agent agent)
    {
        if (passengers.Remove(agent) && passengers.Count == 0 && landed) Enabled = false;
    }
}
