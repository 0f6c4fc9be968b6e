namespace Varnhold.Skerrywar;

/// <summary>Lets a raider leap at an enemy who is near but not yet within reach, and strike all around where he comes down.</summary>
public sealed class JumpAttack : SwordsmanComponent, IBrainAction, IThreat
{
    const float shortestLeap = 0.32f, longestLeap = 1.6f;

    /// <summary>Seconds between two leaps.</summary>
    const float pause = 2;

    /// <summary>Two raiders of a squad who set off within so many seconds don't leap at the same enemy.</summary>
    const float sameMoment = 0.1f;

    /// <summary>How far the raider's blow reaches when he lands.</summary>
    const float reach = 0.4f;

    public AudioEventReference launchSound = "Sfx/English/Jump";
    public AudioEventReference landHitSound = "Sfx/English/Land", landMissSound = "Sfx/English/Land", landShieldSound = "Sfx/English/Land";
    public AttackSettings attackSettings = new(damage: 3, knockback: 2.5f, launchImpulse: 0, stun: 2.5f);
    public string attackAnim = "Plunge_Attack", jumpAnim = "Plunge_Jump";

    /// <summary>Set by a shield that stops the blow.</summary>
    [NotCloned] public bool blockedByShield;

    NavPos jumpTarget;
    Vector3 jumpDirection;
    SkillLeap leap = null!;

    /// <summary>The enemy at whom the raider leaps.</summary>
    public Agent? target { get; private set; }

    public AgentState plungeState { get; private set; } = null!;
    public AgentState prepareState { get; private set; } = null!;
    public AgentState attackState { get; private set; } = null!;

    Agent agent => GetAgent()!;

    protected override void Setup()
    {
        plungeState = new("Plunge", agent.exclusives, exclusive: true);
        prepareState = new("Prepare", plungeState, exclusive: true);
        attackState = new("Attack", plungeState, exclusive: true);
        plungeState.onActiveChanged += agent.SuspendMoveAnimate;
        plungeState.onActiveChanged += SetEnabled;
        plungeState.AddUpdate(() => agent.enemyYield = 0.1f);
        plungeState.onExit += () => target = null;
        prepareState.AddUpdate(PrepareStep);
        attackState.AddUpdate(AttackStep);
        leap = new(agent, OnLanded);
        SwordsmanOf.chargeState.onEnter += OnStrikeReady;
    }

    public bool MaybeAct(Brain brain) => TryJumpAt(agent.FlowTarget);

    public bool TryJumpAt(Agent? enemy)
    {
        if (!CanJumpAt(enemy)) return false;
        StartJump(enemy!);
        return true;
    }

    public bool CanJumpAt(Agent? enemy) => enemy.Alive() is { navPos.isValid: true } present
        && Vector3.Distance(Transform.Position, present.Transform.Position) >= shortestLeap
        && !plungeState.isActive && plungeState.timeInactive >= pause && agent.flowDistance <= longestLeap;

    /// <summary>Leaps in place of a charge. If a friend has just set off for the same enemy, the raider leaves him to the friend.</summary>
    void OnStrikeReady()
    {
        var enemy = SwordsmanOf.target.Alive() ?? agent.FlowTarget;
        if (!CanJumpAt(enemy)) return;
        foreach (var friend in agent.squad.agents)
            if (friend.Get<JumpAttack>() is { } other && other != this && other.target == enemy
                && other.prepareState.timeActive < sameMoment) return;
        StartJump(enemy!);
    }

    void StartJump(Agent enemy)
    {
        (target, jumpTarget) = (enemy, enemy.navPos);
        enemy.worry.Consider(this);
        prepareState.Activate();
        agent.PlayAnimation(jumpAnim);
        agent.FaceDirection(jumpTarget.worldPosition - Transform.Position);
    }

    /// <summary>Keeps the raider turned to his target until he takes off.</summary>
    void PrepareStep()
    {
        if (agent.FlowTarget is { } nearest && agent.flowDistance < longestLeap) target = nearest;
        if (target.Alive() is not { navPos.isValid: true } enemy) return;
        if (Vector3.DistanceSquared(enemy.worldPosition, agent.worldPosition) >= longestLeap * longestLeap) return;
        jumpTarget = enemy.navPos;
        enemy.worry.Consider(this);
    }

    /// <summary>Called by the clip when the raider's feet leave the ground.</summary>
    public void PlungeJump()
    {
        if (!prepareState.isActive || !agent.navPos.isValid) return;
        jumpDirection = (jumpDirection + (jumpTarget.worldPosition - Transform.Position).Normalised()).Normalised();
        // He lands just before the enemy, not on top of him
        jumpTarget.worldPosition = Maths.MoveTowards(jumpTarget.worldPosition, agent.navPos.worldPosition, agent.Radius);
        leap.Begin(jumpTarget, PrefabManager.Instance.disembarkProjectileSolver, launchSound);
    }

    void OnLanded()
    {
        attackState.Activate();
        agent.PlayAnimation(attackAnim);
        agent.animator.Advance(0);
        var struck = Strike(agent.GetCentre() + Transform.Forward * 0.1f);
        FightSounds.PlayCombatEvent(blockedByShield ? landShieldSound : struck ? landHitSound : landMissSound, agent);
        (target, blockedByShield) = (null, false);
        CameraShaker.AddShake(agent.Mass * 0.02f);
    }

    /// <summary>Hits all enemies around a place, the nearest one hardest.</summary>
    /// <returns>Whether anybody was there.</returns>
    bool Strike(Vector3 at)
    {
        var victims = ListPool<Agent>.Get();
        // copied, because others may ask for agents meanwhile
        victims.AddRange(AgentQueries.AgentsInRadiusSorted(at, reach, agent.faction.enemy));
        var any = victims.Count > 0;
        if (any)
        {
            blockedByShield = false;
            var blow = SwordsmanOf.MakeAttack(victims[0]);
            (blow.settings, blow.soundGroup, blow.source) = (attackSettings, "", this);
            blow.damage *= agent.damageMultiplier;
            foreach (var victim in victims)
            {
                blow.position = (victim.GetCentre() + agent.GetCentre()) / 2;
                blow.direction = jumpDirection + (victim.Transform.Position - Transform.Position).Normalised() * 0.3f;
                victim.DealDamage(blow);
                blow.knockback *= 0.65f;
                blow.stun *= 0.8f;
                blow.damage *= 0.25f;
            }
        }
        ListPool<Agent>.Release(victims);
        return any;
    }

    void AttackStep()
    {
        if (agent.AnimationFinished && !SwordsmanOf.TryChargeWhenClose()) SwordsmanOf.brainState.Activate();
    }

    public Vector3 GetPos(Agent threatened) => agent.worldPosition;

    public Vector3 GetThreatDir(Agent threatened) => (agent.worldPosition - threatened.worldPosition).Normalised();

    public float GetThreatDistance(Agent threatened) => Vector3.DistanceSquared(agent.worldPosition, threatened.worldPosition);

    public bool GetTreatValid(Agent threatened) => plungeState.isActive || leap.isFlying;
}
