namespace Varnhold.Skerrywar;

/// <summary>
/// Knows the nearest friend and the nearest enemy to whom the agent can walk straight. In each frame it considers one more of each.
/// </summary>
/// <remarks>The squad needs a <see cref="SquadProximity"/>, which finds the enemies.</remarks>
public sealed class Proximity : AgentComponent
{
    static readonly (Agent?, Vector3, float) nobody = (null, Vector3.Zero, float.MaxValue);

    SquadProximity? squadProximity;
    int friendIndex, enemySquadIndex, enemyAgentIndex;

    public Agent? nearestFriend { get; private set; }
    public Agent? nearestEnemy { get; private set; }

    /// <summary>Distance to the nearest friend; the largest number if there is none.</summary>
    public float friendDistance { get; private set; } = float.MaxValue;
    public float enemyDistance { get; private set; } = float.MaxValue;

    /// <summary>The way to the nearest friend: of length 1, or zero if there is none. By chance if both stand on the same point.</summary>
    public Vector3 friendDirection { get; private set; }
    public Vector3 enemyDirection { get; private set; }

    Agent agent => GetAgent()!;

    protected override void Setup()
    {
        squadProximity = GetSquad()?.GetBelow<SquadProximity>(inactive: true);
        agent.aliveAndGrounded.AddUpdate(Look);
    }

    void Look()
    {
        (nearestEnemy, enemyDirection, enemyDistance) = NextEnemy(out var enemy) ? Nearer(nearestEnemy, enemy) : nobody;
        (nearestFriend, friendDirection, friendDistance) = NextFriend(out var friend) ? Nearer(nearestFriend, friend) : nobody;
    }

    bool NextEnemy(out Agent? candidate)
    {
        candidate = nearestEnemy;
        if (squadProximity is not { nearbySquads: { Count: > 0 } squads }) return false;
        if (enemySquadIndex >= squads.Count) enemySquadIndex = 0;
        if (++enemyAgentIndex >= squads[enemySquadIndex].agents.Count)
            (enemySquadIndex, enemyAgentIndex) = ((enemySquadIndex + 1) % squads.Count, 0);
        if (squads[enemySquadIndex].agents is { Count: > 0 } agents) candidate = agents[enemyAgentIndex];
        return true;
    }

    bool NextFriend(out Agent? candidate)
    {
        candidate = null;
        var agents = agent.squad.agents;
        if (agents.Count < 2) return false;
        friendIndex = (friendIndex + 1) % agents.Count;
        if (agents[friendIndex] == agent) friendIndex = (friendIndex + 1) % agents.Count;
        candidate = agents[friendIndex];
        return true;
    }

    /// <summary>The nearer of the known agent and a candidate; nobody if both are out of reach.</summary>
    (Agent? Agent, Vector3 Direction, float Distance) Nearer(Agent? current, Agent? candidate)
    {
        var known = Towards(current);
        if (candidate == current) return known;
        var other = Towards(candidate);
        return other.Distance < known.Distance ? other : known;
    }

    (Agent? Agent, Vector3 Direction, float Distance) Towards(Agent? other)
    {
        if (other.Alive() is not { navPos.isValid: true } || !agent.navPos.TriCast(other!.navPos)) return nobody;
        var way = other.navPos.worldPosition - agent.navPos.worldPosition;
        var distance = way.Length();
        return (other, distance > 0 ? way / distance : Chance.Main.InUnitSphere(), distance);
    }
}
