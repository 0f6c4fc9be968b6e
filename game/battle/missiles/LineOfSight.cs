namespace Varnhold.Skerrywar;

/// <summary>Knows which enemies a soldier can hit with his missiles, the best targets first, and warns them.</summary>
/// <remarks>It looks at one enemy every third frame, and different soldiers do so in different frames.</remarks>
public sealed class LineOfSight : AgentComponent
{
    /// <summary>An enemy who can be hit.</summary>
    /// <param name="mask0">Layers that may stop the missile on its way up.</param>
    /// <param name="mask1">Layers that may stop it on its way down.</param>
    public record struct Sight(Agent? agent, int mask0, int mask1, float score) : IComparable<Sight>
    {
        public readonly int CompareTo(Sight other) => other.score.CompareTo(score);
    }

    const int phases = 3, mostSights = 15;

    /// <summary>Enemies this near to our own people are busy with them.</summary>
    const float busyDistance = 1;

    const float busyBias = 1;

    static int nextPhase;

    /// <summary>How much earlier enemies with a shield are shot at, and stunned ones.</summary>
    public float shieldBias = -2, stunBias = 2.5f;

    TrajectoryUtility utility = null!;
    IThreat? threat;
    IEnumerator<Agent?>? candidates;
    float rangeSquared;
    int phase;

    /// <summary>Enemies in sight as of the last look.</summary>
    public List<Sight> sights { get; } = new(mostSights + 1);

    Agent agent => GetAgent()!;

    /// <param name="state">The soldier looks out while this state is active.</param>
    /// <param name="threat">The threat that is told to enemies in sight.</param>
    public void Setup(TrajectoryUtility utility, AgentState state, IThreat threat)
    {
        (this.utility, this.threat) = (utility, threat);
        state.AddUpdate(UpdateSights);
        state.onExit += sights.Clear;
        rangeSquared = utility.maxRange * utility.maxRange;
        candidates = AgentQueries.AgentsWhere(agent.faction.enemy, SquadInRange, IsCandidate);
        phase = nextPhase = (nextPhase + 1) % phases;
    }

    bool SquadInRange(Squad squad) =>
        (squad.bounds.ClosestPoint(agent.worldPosition) - agent.worldPosition).ToGround2D().LengthSquared() < rangeSquared;

    bool IsCandidate(Agent other) =>
        (other.worldPosition - agent.worldPosition).ToGround2D().LengthSquared() < rangeSquared && other.grounded.isActive
            && other.Object.ActiveInScene;

    public Sight Best
    {
        get
        {
            foreach (var sight in sights)
                if (sight.agent.IsAlive()) return sight;
            return default;
        }
    }

    public bool Sees(Agent other)
    {
        foreach (var sight in sights)
            if (sight.agent == other) return true;
        return false;
    }

    void UpdateSights()
    {
        phase = (phase + 1) % phases;
        if (phase != 0) return;
        candidates!.MoveNext();
        if (candidates.Current is { } candidate) Refresh(candidate);
        for (var i = sights.Count - 1; i >= 0; i--)
        {
            if (sights[i].agent is not { IsDestroyed: false, aliveAndGrounded.isActive: true, excluded: false } seen)
            {
                sights.RemoveAt(i);
                continue;
            }
            seen.worry.Consider(threat!);
            sights[i] = sights[i] with { score = Score(seen) };
        }
        sights.Sort();
        if (sights.Count > mostSights) sights.RemoveRange(mostSights, sights.Count - mostSights);
    }

    float Score(Agent seen)
    {
        var bias = seen.stun is { stunState.isActive: true } ? stunBias : seen.shielded ? shieldBias : 0;
        if (seen.flowDistance < busyDistance) bias += busyBias;
        return bias - Vector3.DistanceSquared(seen.GetPositionCentre(), agent.GetPositionCentre());
    }

    /// <summary>Looks at one enemy at once.</summary>
    public Sight Refresh(Agent? target)
    {
        var sight = CheckSight(target);
        var known = -1;
        for (var i = sights.Count - 1; i >= 0; i--)
        {
            if (sights[i].agent != target) continue;
            if (sight.agent is null) sights.RemoveAt(i);
            else known = i;
        }
        if (known >= 0) sights[known] = sight;
        else if (sight.agent is not null) sights.Add(sight);
        return sight;
    }

    /// <summary>Checks whether a missile gets to an enemy.</summary>
    /// <remarks>
    /// A house, a rock or a bush in which or behind which a soldier or his target stands doesn't stop the shot: there only the ground
    /// counts.
    /// </remarks>
    public Sight CheckSight(Agent? target)
    {
        if (target.Alive() is not { Object.ActiveInScene: true }) return default;
        Vector3 from = agent.GetPositionCentre(), to = target!.GetPositionCentre();
        var way = to - from;
        if (way.LengthSquared() > rangeSquared) return default;
        var shot = utility.Sample(way, Transform.Forward);
        if (!shot.valid) return default;

        var (all, ground) = (GameLayers.sightBlockersMask, GameLayers.moduleSurfacesMask);
        bool fromInside = Physics.IsInside(from, all), toInside = Physics.IsInside(to, all);
        if (way.GroundLength() < shot.highPoint.GroundLength())
        {
            var mask = fromInside || toInside ? ground : all;
            return IsBlocked(from, to, mask) ? default : new(target, mask, all, 0);
        }
        var (apex, rising, falling) = (from + shot.highPoint, fromInside ? ground : all, toInside ? ground : all);
        return IsBlocked(from, apex, rising) || IsBlocked(to, apex, falling) ? default : new(target, rising, falling, 0);
    }

    static bool IsBlocked(Vector3 from, Vector3 to, int mask) => Physics.Raycast(from, to - from, out _, Vector3.Distance(from, to), mask);

    protected override void OnDestroy()
    {
        (threat, candidates) = (null, null);
        sights.Clear();
    }
}
