namespace Varnhold.Skerrywar;

/// <summary>
/// Plays an effect on one soldier of a squad after the other, so that it shows on all of them, for as long as the component is on.
/// </summary>
public sealed class SquadParticleDistributer : Component
{
    [NotCloned] public Squad? squad;
    public ReusableParticle? particle;

    /// <summary>How often the effect is played in a second: for each soldier, and at most for all together.</summary>
    public float frequencyPerAgent = 1, maxFrequency = 20;

    /// <summary>Where the effect is played on the way from the soldier's figure (0) to the place he is heading for (1).</summary>
    public float LeadMovementAmount = 0.75f;

    Agent? lastAgent;

    float NextInterval => 1 / Math.Min(frequencyPerAgent * Math.Max(1, squad!.agents.Count), maxFrequency);

    protected override void OnEnable() => Tick();

    protected override void OnDisable() => CancelCall(Tick);

    void Tick()
    {
        CancelCall(Tick);
        if (!squad.IsAlive() || !particle.IsAlive()) return;
        PlayOnce(squad, particle);
        CallAfter(Tick, NextInterval);
    }

    void PlayOnce(Squad squad, ReusableParticle particle)
    {
        lastAgent = Pick(squad.agents);
        if (lastAgent.Alive() is { alive.isActive: true } agent)
            particle.PlayAt(Maths.Lerp(agent.GetCentre(), agent.GetPositionCentre(), LeadMovementAmount));
    }

    /// <summary>Chooses any soldier but the last one, if there are others.</summary>
    Agent? Pick(List<Agent> agents)
    {
        if (agents.Count < 2) return agents.Count == 0 ? null : agents[0];
        var last = lastAgent is null ? -1 : agents.IndexOf(lastAgent);
        if (last < 0) return agents[Chance.Main.Int(agents.Count)];
        var choice = Chance.Main.Int(agents.Count - 1);
        return agents[choice < last ? choice : choice + 1];
    }
}
