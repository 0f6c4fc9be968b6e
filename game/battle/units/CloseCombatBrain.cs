namespace Varnhold.Skerrywar;

/// <summary>The brain of a soldier who fights hand to hand.</summary>
public abstract class CloseCombatBrain : Brain
{
    protected const float turnSpeed = 720, turnThreshold = 20;

    /// <summary>How near an enemy has to be to feel threatened by a soldier who could turn on him.</summary>
    const float threatDistance = 1;

    protected static readonly int attackAnim = Animator.Id("Attack");

    public Agent? target { get; protected set; }

    /// <summary>How far the weapon reaches beyond the bodies of both.</summary>
    protected float reach => agent.Radius * 0.7f;

    public abstract Attack MakeAttack(Agent target);

    protected override void Setup()
    {
        base.Setup();
        agent.untargetable = true;
        brainState.onActiveChanged += agent.SetUntargetable;
    }

    protected void ClearTarget() => target = null;

    /// <summary>Distance between the middles of two fighters at which a blow just meets.</summary>
    float ReachOf(Agent other) => agent.Radius + other.Radius + reach;

    protected bool CanStartAt(Agent other) =>
        Vector3.DistanceSquared(other.navPos.position, agent.navPos.position) <= ReachOf(other) * ReachOf(other);

    protected bool CanHit(Agent other) => Vector3.Distance(other.Transform.Position, Transform.Position) < ReachOf(other);

    /// <summary>Called when a blow begins. The target's shield goes up.</summary>
    protected void BeginSwing(Agent at)
    {
        target = at;
        agent.PlayAnimation(attackAnim);
        if (at.brain is Swordsman { shield: { } shield }) shield.Parry(this);
    }

    /// <summary>Walks towards the target until the two touch.</summary>
    protected void FollowTarget()
    {
        if (target is not { aliveAndGrounded.isActive: true } prey)
        {
            agent.heading = Vector3.Zero;
            return;
        }
        var way = prey.navPos.position - agent.navPos.position;
        var distance = way.Length();
        agent.heading = distance > 0 ? way * (1 - (agent.Radius + prey.Radius) / distance) : Vector3.Zero;
        agent.FaceDirection(prey.Transform.Position - Transform.Position);
    }

    /// <param name="way">The direction, on the ground's own scale.</param>
    protected void LookAlong(Vector3 way) => agent.SetLook(agent.navPos.transform!.TransformDirection(way), turnSpeed, turnThreshold);

    /// <summary>A blow along the way to the target. Its effect is seen halfway.</summary>
    protected Attack Blow(Agent at, float damage, float knockback, string sounds, ReusableEffect? effect) =>
        new(damage, agent.damageMultiplier, knockback, launchImpulse: 0,
            (at.Transform.Position - Transform.Position).Normalised(),
            (agent.GetPositionCentre() + at.GetPositionCentre()) / 2, this, agent.squad, sounds, effect);

    /// <summary>Tells an enemy who is near that this soldier threatens him.</summary>
    public override void Threaten(Agent foe)
    {
        if (!agent.aliveAndGrounded.isActive) return;
        var distance = Vector3.Distance(foe.navPos.position, agent.navPos.position);
        if (distance <= threatDistance) foe.ReportThreat(VectorUtility.Remap(distance, ReachOf(foe), threatDistance, 1, 0), 0);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        target = null;
    }
}
