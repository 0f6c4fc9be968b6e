namespace Varnhold.Skerrywar;

// How swordsmen fight together with those beside them.
public sealed partial class Swordsman
{
    const float neighbourDistance = 1;

    /// <summary>Share of the difference in stamina that goes over from one neighbour to the other in each frame.</summary>
    const float staminaShared = 0.1f;

    /// <summary>Stamina that a friend's death takes from his neighbours, and that a second of charging costs.</summary>
    const float deathStaminaCost = 0.3f, chargeStaminaCost = 0.3f;

    const float longestCharge = 2;

    struct AdjecentSword
    {
        public Swordsman? swordsman;

        /// <summary>Square of the distance, as of the last scan.</summary>
        public float sqDist;
    }

    readonly Swordsman?[] neighbours = new Swordsman?[3];

    /// <summary>The nearest neighbours in order, and one more place for the one who was found last.</summary>
    readonly AdjecentSword[] adjacentSlots = new AdjecentSword[4];

    IEnumerator<Agent?>? nearbyCursor;

    public IReadOnlyList<Swordsman?> Neighbours => neighbours;

    IEnumerator<Agent?> NearbyCursor => nearbyCursor ??= AgentQueries.AgentsNear(agent, neighbourDistance, agent.faction);

    /// <summary>Looks at one friend in each call, to keep the list of neighbours up to date.</summary>
    void ScanNeighbours()
    {
        if (!agent.ticks.Tick8()) return;
        NearbyCursor.MoveNext();
        if (NearbyCursor.Current?.brain is Swordsman found && found != this && Array.IndexOf(neighbours, found) < 0)
            adjacentSlots[^1].swordsman = found;
        foreach (ref var slot in adjacentSlots.AsSpan())
        {
            if (slot.swordsman.Alive() is not { } friend) slot.swordsman = null;
            else if ((slot.sqDist = Vector3.DistanceSquared(agent.worldPosition, friend.agent.worldPosition))
                > neighbourDistance * neighbourDistance) slot.swordsman = null;
        }
        for (var i = 0; i < neighbours.Length; i++)
        {
            ref var near = ref adjacentSlots[i];
            ref var far = ref adjacentSlots[i + 1];
            if (far.swordsman is not null && (near.swordsman is null || near.sqDist > far.sqDist)) (near, far) = (far, near);
        }
        for (var i = 0; i < neighbours.Length; i++) neighbours[i] = adjacentSlots[i].swordsman;
    }

    void ShareStamina()
    {
        foreach (var neighbour in neighbours)
        {
            if (neighbour.Alive() is not { } friend) continue;
            var given = (stamina - friend.stamina) * staminaShared;
            friend.stamina += given;
            stamina -= given;
        }
    }

    void OnDeath()
    {
        foreach (var neighbour in neighbours)
            if (neighbour.Alive() is { } friend) friend.stamina -= deathStaminaCost;
    }

    /// <summary>Runs at the enemy and takes the neighbours along.</summary>
    public void StartCharge()
    {
        chargeState.Activate();
        ChargeNeighbours(agent.flowDirection);
        FightSounds.PlayCombatEvent(chargeSound, this);
    }

    /// <summary>Lets neighbours join a charge who are ready and look the same way. They take their own neighbours along.</summary>
    /// <returns>How many joined.</returns>
    public int ChargeNeighbours(Vector3 way)
    {
        var count = 0;
        foreach (var neighbour in neighbours)
        {
            if (neighbour.Alive() is not { readyState.isActive: true, stamina: >= 0 } friend) continue;
            var other = friend.agent;
            if (Vector3.Dot(way.Normalised(), other.flowDirection.Normalised()) < 0.1f) continue;
            if (other.orderDistance > 1 && Vector3.Dot(other.orderDirection, other.flowDirection) < 0) continue;
            friend.chargeState.Activate();
            count += friend.ChargeNeighbours(agent.flowDirection) + 1;
        }
        return count;
    }

    /// <summary>Runs towards an enemy who charges at this soldier instead of waiting for him.</summary>
    public void Counter(Agent charger)
    {
        if (stamina < 0.2f || !readyState.isActive || !agent.navPos.TriCast(charger.navPos)) return;
        if (agent.IsEnglish && (spearCoordinator is not null || Vector3.Dot(agent.orderDirection, agent.flowDirection) < 0)) return;
        ChargeNeighbours(agent.flowDirection);
        if (readyState.isActive && stamina > 0.3f) chargeState.Activate();
    }

    void ChargeUpdate()
    {
        stamina -= chargeStaminaCost * Time.Delta;
        if (stamina < 0 || agent.distanceWalked - markDistance > longestCharge)
        {
            readyState.Activate();
            return;
        }
        agent.heading = agent.flowDirection;
        LookAlong(agent.flowDirection);
        if (agent.FlowTarget is { } foe)
        {
            if (agent.IsEnglish) agent.heading += foe.brain.currentOrder.SampleDirection(agent.navPos) * 0.3f;
            if (foe.brain is Swordsman other && agent.flowDistance < agent.Radius + 0.2f + foe.Radius + reach) other.Counter(agent);
            TryStartAttack(foe);
        }
        else if (agent.flowDistance > stamina + 1) readyState.Activate();
    }

    /// <summary>Lets a soldier charge who has just landed among enemies.</summary>
    public bool TryChargeWhenClose()
    {
        if (agent.flowDistance >= 0.7f || !agent.aliveAndGrounded.isActive) return false;
        StartCharge();
        return true;
    }
}
