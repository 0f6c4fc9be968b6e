namespace Varnhold.Skerrywar;

/// <summary>An agent's place and weight at one moment.</summary>
public struct PhysicsAgent
{
    /// <summary>How fast two agents who stand on one point are driven apart, in units a second.</summary>
    const float strongest = 12;

    public readonly Agent agent;
    public NavPos navPos;

    /// <summary>The resulting push, away from all agents that are too near, on the ground's own scale.</summary>
    public Vector3 push;

    public readonly Vector3 worldPosition;

    /// <summary>Where the agent stands, on the ground's own scale.</summary>
    public readonly Vector3 localPosition;

    public readonly Vector3 heading;
    public readonly float mass, radius, friendlyYield, enemyYield;

    public PhysicsAgent(Agent agent)
    {
        this.agent = agent;
        navPos = agent.navPos;
        localPosition = navPos.position;
        worldPosition = navPos.transform!.TransformPoint(localPosition);
        (mass, radius) = (agent.Mass, agent.Radius);
        (friendlyYield, enemyYield) = (agent.friendlyYield, agent.enemyYield);
        heading = agent.heading;
    }

    /// <summary>Pushes two agents apart who stand too near, the lighter one further.</summary>
    /// <param name="mayPass">Whether the two let each other through where it is too narrow for both.</param>
    public static void Separate(ref PhysicsAgent p, ref PhysicsAgent q, bool areEnemies, bool mayPass)
    {
        var apart = q.localPosition - p.localPosition;
        var room = p.radius + q.radius;
        var squared = apart.LengthSquared();
        if (squared >= room * room || p.navPos.mesh != q.navPos.mesh) return;
        float ownWeight = p.Weight(areEnemies), otherWeight = q.Weight(areEnemies);
        var share = ownWeight / (ownWeight + otherWeight);
        if (float.IsNaN(share)) return;
        if (squared == 0)
        {
            p.push -= Vector3.UnitX * (room * (1 - share));
            q.push += Vector3.UnitX * (room * share);
            return;
        }
        var distance = MathF.Sqrt(squared);
        var overlap = 1 - distance / room;
        var away = apart * (strongest * overlap * overlap * (3 - 2 * overlap) / distance);
        Vector3 own = -away * (1 - share), other = away * share;
        if (mayPass && Vector3.Dot(p.heading, q.heading) < 0)
        {
            var tightness = 1 - (p.navPos.edgeDistance + q.navPos.edgeDistance) / room;
            if (tightness > 0)
            {
                own = p.LetThrough(own, tightness);
                other = q.LetThrough(other, tightness);
            }
        }
        p.push += own;
        q.push += other;
    }

    readonly float Weight(bool againstEnemy) => mass / (againstEnemy ? enemyYield : friendlyYield);

    /// <summary>Leaves out the part of a push along the agent's way, the more the narrower it is.</summary>
    readonly Vector3 LetThrough(Vector3 pushed, float tightness)
    {
        var way = heading.Normalised();
        return pushed - way * (Vector3.Dot(way, pushed) * tightness * tightness);
    }
}
