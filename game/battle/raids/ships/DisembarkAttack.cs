namespace Varnhold.Skerrywar;

/// <summary>Lets a raider leap from the bow of a ship that has just landed onto a defender who stands close to it.</summary>
public sealed class DisembarkAttack : AgentComponent, IBrainAction
{
    /// <summary>How near the raider has to be to the bow, and the defender to where it lies.</summary>
    const float fromBow = 0.2f, longestLeap = 0.7f;

    /// <summary>When the raider's feet leave the deck, he aims anew at a defender no further away than this.</summary>
    const float sight = 1;

    /// <summary>How far the raider's blow reaches when he lands.</summary>
    const float reach = 0.4f;

    public AudioEventReference fabricLaunchID = "Sfx/English/Jump", fabricLandID = "Sfx/English/Land";
    public string attackAnim = "Plunge_Attack", jumpAnim = "Plunge_Jump";

    NavPos jumpTarget;
    Vector3 jumpFacing;
    SkillLeap leap = null!;
    CloseCombatBrain fighter = null!;

    public AgentState plungeState { get; private set; } = null!;
    public AgentState prepareState { get; private set; } = null!;
    public AgentState attackState { get; private set; } = null!;

    Agent agent => GetAgent()!;

    protected override void Setup()
    {
        fighter = Get<CloseCombatBrain>()!;
        plungeState = new("DisembarkPlunge", fighter.actingState, exclusive: true);
        prepareState = new("Prepare", plungeState, exclusive: true);
        attackState = new("Attack", plungeState, exclusive: true);
        plungeState.onActiveChanged += agent.SuspendMoveAnimate;
        attackState.AddUpdate(() => { if (agent.AnimationFinished) fighter.brainState.Activate(); });
        leap = new(agent, OnLanded);
        if (Get<Pirate>() is { } pirate) pirate.Disembarked += () => fighter.RemoveAction(this);
    }

    public bool MaybeAct(Brain brain)
    {
        if (Get<Pirate>()?.longship.Alive() is not { } ship)
        {
            brain.RemoveAction(this);
            return false;
        }
        if (!ship.landed || agent.orderDistance > fromBow || ship.nearestDefenderDistance > longestLeap) return false;
        if (Get<Arsonist>() is { isTorchbearer: true }) return false;    // he runs past the defenders
        var landing = ship.GetLanding()!;
        jumpTarget = landing.spot;
        jumpTarget.worldPosition = agent.worldPosition + ship.nearestDefenderDirection - 0.3f * EdgeVector - 0.1f * landing.seaward;
        jumpFacing = -landing.seaward;
        prepareState.Activate();
        agent.PlayAnimation(jumpAnim);
        agent.FaceDirection(jumpTarget.worldPosition - agent.worldPosition);
        brain.RemoveAction(this);
        return true;
    }

    /// <summary>The direction away from the rail, in the world.</summary>
    Vector3 EdgeVector => agent.navPos.transform!.TransformDirection(agent.navPos.edgeVector);

    /// <summary>Called by the clip when the raider's feet leave the deck.</summary>
    public void PlungeJump()
    {
        if (!prepareState.isActive || !agent.navPos.isValid) return;
        AimAnew();
        jumpFacing = (jumpFacing + (jumpTarget.worldPosition - agent.worldPosition).Normalised()).Normalised();
        leap.Begin(jumpTarget, PrefabManager.Instance.disembarkProjectileSolver, fabricLaunchID);
        agent.FaceDirection(jumpFacing);
    }

    /// <summary>Aims just before the defender who stands there by now.</summary>
    void AimAnew()
    {
        var (distance, direction, data) = (0f, Vector3.Zero, TriFlow.Data.empty);
        agent.faction.enemy.FlowField?.Sample(jumpTarget, ref distance, ref direction, ref data);
        if (!data.navPos.isValid || Vector3.Distance(data.navPos.worldPosition, agent.worldPosition) > sight) return;
        jumpTarget = data.navPos;
        jumpTarget.worldPosition = Maths.MoveTowards(jumpTarget.worldPosition, agent.worldPosition, 0.1f) - 0.2f * EdgeVector;
        agent.FaceDirection(jumpTarget.worldPosition - agent.worldPosition);
    }

    void OnLanded()
    {
        attackState.Activate();
        agent.PlayAnimation(attackAnim);
        agent.animator.Advance(0);
        FightSounds.PlayCombatEvent(fabricLandID, agent);
        Strike();
        CameraShaker.AddShake(agent.SizeFactor * 0.02f);
    }

    /// <summary>
    /// Hits all defenders around the raider. The first is hit hardest and thrown down; those beside him feel little more than the shock.
    /// </summary>
    void Strike()
    {
        var victims = ListPool<Agent>.Get();
        // Copied, because others may ask for agents meanwhile
        victims.AddRange(AgentQueries.AgentsInRadius(agent.worldPosition, reach, agent.faction.enemy));
        if (victims.Count > 0)
        {
            var blow = fighter.MakeAttack(victims[0]);
            blow.stun *= 3;
            blow.knockback *= 1.2f;
            foreach (var victim in victims)
            {
                victim.DealDamage(blow);
                blow.knockback *= 0.8f;
                blow.stun *= 0.6f;
                blow.damage *= 0.1f;
            }
        }
        ListPool<Agent>.Release(victims);
    }
}
