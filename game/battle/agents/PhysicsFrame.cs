using System.Runtime.InteropServices;

namespace Varnhold.Skerrywar;

/// <summary>All agents on their feet, as they were at the end of a frame, and how they push each other apart.</summary>
/// <remarks>This is worked out beside the frame, on copies: no agent is touched here.</remarks>
public sealed class PhysicsFrame : SideWork
{
    public readonly List<PhysicsSquad> squads = new(24);
    public readonly List<PhysicsAgent> agents = new(96);

    public void Clear()
    {
        squads.Clear();
        agents.Clear();
    }

    /// <summary>Copies all agents as they are now.</summary>
    public void Prepare()
    {
        Clear();
        foreach (var squad in Squad.activeSquads)
        {
            var first = agents.Count;
            foreach (var agent in squad.agents)
                if (agent.aliveAndGrounded.isActive && agent.navPos is { isValid: true, isInfinity: false }) agents.Add(new(agent));
            squads.Add(new(squad, first, agents.Count - first));
        }
        squads.Sort(static (a, b) => b.agentCount.CompareTo(a.agentCount));
    }

    protected override void Run() => SolveSeparation();

    public void SolveSeparation()
    {
        var all = CollectionsMarshal.AsSpan(agents);
        for (var i = 0; i < squads.Count; i++)
        {
            var squad = squads[i];
            var own = all.Slice(squad.firstAgent, squad.agentCount);
            for (var j = i + 1; j < squads.Count; j++)
            {
                var other = squads[j];
                if (!squad.bounds.Intersects(other.bounds)) continue;
                var areEnemies = squad.faction != other.faction;
                var others = all.Slice(other.firstAgent, other.agentCount);
                foreach (ref var agent in own)
                {
                    if (!other.bounds.Contains(agent.worldPosition)) continue;
                    foreach (ref var near in others) PhysicsAgent.Separate(ref agent, ref near, areEnemies, mayPass: !areEnemies);
                }
            }
            for (var k = 0; k < own.Length; k++)
                for (var l = k + 1; l < own.Length; l++)
                    PhysicsAgent.Separate(ref own[k], ref own[l], areEnemies: false, mayPass: squad.isEnglish && k == 0);
        }
    }
}

/// <summary>A squad in a <see cref="PhysicsFrame"/>, whose agents stand there one after the other.</summary>
public readonly struct PhysicsSquad(Squad squad, int firstAgent, int agentCount)
{
    public readonly Faction faction = squad.faction;
    public readonly Box bounds = squad.bounds;
    public readonly bool isEnglish = squad.faction.side == Faction.Side.English;
    public readonly int firstAgent = firstAgent, agentCount = agentCount;
}
