namespace Varnhold.Skerrywar;

/// <summary>
/// Lets all squads and soldiers look who is near them, and draws what they find: red lines between squads that are near each other, and
/// for each soldier short lines at his nearest friend and enemy, which point to him.
/// </summary>
public sealed class ProximityDebugger : Component
{
    const float pointer = 0.2f;

    static readonly Colour enemies = Colour.Hex("ff4030"), friends = Colour.Hex("60e070");

    protected override void OnUpdate()
    {
        foreach (var squad in Squad.activeSquads)
        {
            var near = squad.GetBelow<SquadProximity>(inactive: true) ?? Added(squad);
            foreach (var other in near.nearbySquads)
                if (other.IsAlive()) DebugLines.Draw(squad.bounds.Centre, other.bounds.Centre, enemies);
            foreach (var agent in squad.agents)
            {
                var proximity = agent.GetOrAddComponent<Proximity>();
                Draw(agent, proximity.nearestEnemy, enemies);
                Draw(agent, proximity.nearestFriend, friends);
            }
        }
    }

    static SquadProximity Added(Squad squad)
    {
        var proximity = new SquadProximity();
        squad.Object.Add(proximity);
        return proximity;
    }

    static void Draw(Agent agent, Agent? other, Colour colour)
    {
        if (other.Alive() is null) return;
        var (from, to) = (other!.GetCentre(), agent.GetCentre());
        DebugLines.Draw(from, Maths.Lerp(from, to, pointer), colour);
        DebugLines.Draw(from, to, colour.WithAlpha(0.2f));
    }
}
