namespace Varnhold.Skerrywar;

/// <summary>Finds agents by place and side. A squad whose box is too far away is passed over as a whole.</summary>
/// <remarks>Without a faction, all squads are searched.</remarks>
public static class AgentQueries
{
    /// <summary>The list that all queries answer with: copy it to keep it, or before hitting the agents in it.</summary>
    static readonly List<Agent> results = new(12);

    static List<Squad> SquadsOf(Faction? faction) => faction.Alive()?.activeSquads ?? Squad.activeSquads;

    /// <summary>Forgets the agents of a battle that is over.</summary>
    public static void ClearResults() => results.Clear();

    /// <summary>
    /// All agents nearer to a point than a radius, in the order of their squads. Nothing reaches those who are inside a house.
    /// </summary>
    /// <returns>A list that is good until the next query.</returns>
    public static List<Agent> AgentsInRadius(Vector3 point, float radius, Faction? faction)
    {
        results.Clear();
        foreach (var squad in SquadsOf(faction))
        {
            if (!squad.bounds.Grown(radius).Contains(point)) continue;
            foreach (var agent in squad.activeAgents)
                if (agent.Object.ActiveInScene && DistanceSquared(agent, point) <= radius * radius) results.Add(agent);
        }
        return results;
    }

    /// <summary>All agents nearer to a point than a radius, the nearest first.</summary>
    /// <returns>A list that is good until the next query.</returns>
    public static List<Agent> AgentsInRadiusSorted(Vector3 point, float radius, Faction? faction)
    {
        AgentsInRadius(point, radius, faction);
        for (var i = 1; i < results.Count; i++)
        {
            var agent = results[i];
            var distance = DistanceSquared(agent, point);
            var place = i;
            for (; place > 0 && DistanceSquared(results[place - 1], point) >= distance; place--) results[place] = results[place - 1];
            results[place] = agent;
        }
        return results;
    }

    static float DistanceSquared(Agent agent, Vector3 point) => Vector3.DistanceSquared(agent.GetCentre(), point);

    /// <summary>
    /// Goes round and round among the agents near another one, itself included, for somebody who takes one step now and then. It never
    /// ends.
    /// </summary>
    /// <returns>Null after each round in which there was nobody.</returns>
    public static IEnumerator<Agent?> AgentsNear(Agent centre, float radius, Faction? faction) => AgentsWhere(faction,
        squad => squad.bounds.Grown(radius).Contains(centre.worldPosition),
        agent => Vector3.DistanceSquared(agent.worldPosition, centre.worldPosition) < radius * radius);

    /// <summary>
    /// Goes round among the agents that pass a test and whose squads pass another. Squads move, so theirs is asked again before each of
    /// their agents.
    /// </summary>
    public static IEnumerator<Agent?> AgentsWhere(Faction? faction, Func<Squad, bool> squadTest, Func<Agent, bool> agentTest)
    {
        var squads = SquadsOf(faction);
        while (true)
        {
            var nothingFound = true;
            for (var i = 0; i < squads.Count; i++)
            {
                var squad = squads[i];
                for (var k = 0; k < squad.activeAgents.Count && squadTest(squad); k++)
                {
                    var agent = squad.activeAgents[k];
                    if (!agentTest(agent)) continue;
                    nothingFound = false;
                    yield return agent;
                }
            }
            if (nothingFound) yield return null;
        }
    }
}
