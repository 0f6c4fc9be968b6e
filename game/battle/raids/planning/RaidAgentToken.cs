namespace Varnhold.Skerrywar.RaidPlanning;

/// <summary>Raiders of one kind on a ship of the board.</summary>
public sealed class RaidAgentToken : Component
{
    public Agent? agent;
    public int count = 1;

    public int raidCost => agent.Alive()?.Get<VikingAgent>()?.raidCost ?? 0;

    public float radius => agent.Alive()?.Radius ?? Agent.usualRadius;

    public string agentName => agent.Alive()?.Name ?? "No Agent";

    /// <summary>Area of the raiders, who stand in rows, twice as deep as wide.</summary>
    public Box footprint
    {
        get
        {
            var columns = MathF.Ceiling(MathF.Sqrt(count) * 0.5f);
            return new(Transform.Position, new Vector3(columns, 0, MathF.Ceiling(count / columns)) * radius);
        }
    }

    public ShipLoadDef ToLoad() => new() { squadPrefab = GetAbove<RaidSquadDef>()?.squad, agentPrefab = agent, numAgents = count };

    public void Validate() => Get<RaidShipToken>()?.Validate();
}
