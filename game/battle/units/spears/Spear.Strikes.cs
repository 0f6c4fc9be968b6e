namespace Varnhold.Skerrywar;

// How a spearman stabs, and keeps others away with the mere point.
public sealed partial class Spear
{
    /// <summary>Seconds that a stab takes; in the last fifth of them the point may hit.</summary>
    const float stabTime = 0.1f, hitShare = 0.2f;

    /// <summary>What is left of a stab if its target is the nearest enemy, and what hits that enemy if the target is another one.</summary>
    const float ownFoeShare = 2 / 3f, secondShare = 0.5f;

    /// <summary>How far beyond the point enemies still mind the spear.</summary>
    const float respect = 0.7f;

    /// <summary>How many spearmen raise their spears when one of them is hit.</summary>
    const int mostRaised = 3;

    /// <summary>Whether a point lies in the long space around a spear that its tip can reach.</summary>
    public bool InReach(Vector3 point, Transform from)
    {
        var place = Vector3.Transform(point - from.Position, Quaternion.Conjugate(from.Rotation)) / spearLength;
        return new Vector3(2 * place.X, 2 * place.Y, place.Z - 0.5f).LengthSquared() < 1;
    }

    void StabUpdate()
    {
        agent.speed = 0.3f;
        agent.enemyYield = 0.5f;
        agent.SetLook(spearVector, speed: 720, threshold: 20);
        var left = 1 - Math.Clamp(stabbingState.timeActive / stabTime, 0, 1);
        thrust = Maths.Lerp(1, -1, MathF.Pow(left, 5));
        if (left < hitShare && TryStab())
        {
            target = null;
            chargingState.Activate();
            thrust -= 0.2f;
        }
        else if (left == 0) chargingState.Activate();
    }

    /// <summary>Hits the enemy whom the soldier aims at, and the nearest enemy as well.</summary>
    public bool TryStab()
    {
        var foe = agent.FlowTarget;
        var share = target == foe ? ownFoeShare : 1;
        var hasHit = false;
        if (target.Alive() is { } aimedAt && InReach(aimedAt.GetCentre(), strikeOrigin))
        {
            aimedAt.DealDamage(MakeAttack(aimedAt, share));
            hasHit = true;
        }
        if (target != foe && foe.Alive() is { } next && InReach(next.GetCentre(), strikeOrigin))
        {
            next.DealDamage(MakeAttack(next, share * secondShare));
            hasHit = true;
        }
        if (hasHit) agent.CountAttack();
        return hasHit;
    }

    /// <param name="share">Share of a stab's full strength.</param>
    public Attack MakeAttack(Agent at, float share = 1)
    {
        var (ahead, origin, centre) = (spearPivot.Forward, strikeOrigin.Position, at.GetCentre());
        var point = Maths.Lerp(origin + ahead * (Vector3.Dot(ahead, centre - origin) - at.Radius), centre, 0.3f);
        return new(AttackSettings.Scaled(CurrentAttack, share), agent.damageMultiplier,
            ahead, point, this, agent.squad, hitSoundBank, PrefabManager.Instance.hitEffect);
    }

    /// <summary>Whether the stabs that are on their way kill the victim already.</summary>
    public bool IsOverkill(Agent victim)
    {
        var left = victim.health;
        foreach (var spear in coordinator.tracked)
        {
            if (spear.target != victim || !spear.stabbingState.isActive) continue;
            left -= spear.CurrentAttack.damage;
            if (left < 0) return true;
        }
        return false;
    }

    /// <summary>Raises the spear to walk, unless the soldier is just stabbing.</summary>
    public bool RaiseIfBracing() => (readyState.isActive || chargingState.isActive) && spearsUpState.Activate();

    /// <summary>Opens the line a little where somebody is hit.</summary>
    public void ModifyAttack(ref Attack attack)
    {
        if (attack.damage <= 0) return;
        var raised = RaiseIfBracing() ? 1 : 0;
        for (var i = 0; i < coordinator.tracked.Count && raised < mostRaised; i++)
            if (coordinator.tracked[i].RaiseIfBracing()) raised++;
    }

    /// <summary>Makes an enemy shrink from the spear, most of all if it points at him.</summary>
    public override void Threaten(Agent foe)
    {
        if (!spearsDownState.isActive) return;
        var way = foe.navPos.position - agent.navPos.position;
        var (distance, limit) = (way.Length(), spearLength + respect);
        if (distance > limit || distance == 0) return;
        way /= distance;
        var spear = spearVector;
        distance += VectorUtility.Remap(Vector3.Dot(way, spear), 1, -1, -0.2f, 0.4f);
        distance += VectorUtility.Remap(Vector3.Dot(-way, foe.flowDirection), 1, -1, -0.2f, 0.4f);
        if (distance > limit) return;

        // Spears that point away from the squad frighten more than those that point along its line.
        var toFriends = probe.isValid && agent.faction.FlowField is { } flow ? flow.GetDirection(probe) : Vector3.Zero;
        distance += VectorUtility.Remap(Vector3.Dot(spear, -toFriends), 1, -1, -0.2f, 0.3f);
        var fear = Maths.InverseLerp(limit, spearLength + foe.Radius, distance);
        if (fear > 0) foe.ReportThreat(fear * 0.2f, fear);
    }
}
