namespace Varnhold.Skerrywar;

/// <summary>
/// The shield of a swordsman. It goes up towards enemies who aim at him, turns blows and missiles from the front, and parries a blow that
/// he sees coming.
/// </summary>
public sealed class Shield : SwordsmanComponent, IAttackResponder
{
    /// <summary>An enemy this near leaves no time to hide from archers.</summary>
    const float handToHand = 1;

    const float raiseSpeed = 4, turnSpeed = 900, turnThreshold = 10;

    /// <summary>How much slower the soldier walks behind his shield: under fire, and before spears.</summary>
    const float rangePace = 0.7f, spearPace = 0.8f;

    /// <summary>Radius of the shield's board, and how much higher it is held while it is up.</summary>
    const float radius = 0.1f, lift = 0.07f;

    static readonly int shieldAnim = Animator.Id("Shield"), shieldUpAnim = Animator.Id("ShieldUp"), parryAnim = Animator.Id("Parry");

    /// <summary>The shield's own place. Its forward axis is the direction that it faces.</summary>
    public Transform shield = null!;

    /// <summary>Seen where a blow is stopped.</summary>
    public ReusableEffect? blockEffect;

    /// <summary>Holds the arrows that stick in the shield.</summary>
    public SpriteStamperRoot? stamperRoot;

    /// <summary>Set by the clip while the shield turns blows from the front.</summary>
    [NotCloned] public bool parryActive;

    public AudioEventReference deflectSound = "Sfx/English/SwordShield/Deflect", shieldUpSound = "Sfx/English/SwordShield/ShieldUp",
        shieldDownSound = "Sfx/English/SwordShield/ShieldDown", deflectArrowSound = "Sfx/English/SwordShield/DeflectArrow",
        arrowStickSound = "Sfx/English/SwordShield/ArrowStick", arrowSmashSound = "Sfx/English/SwordShield/ArrowSmash";

    CloseCombatBrain? parriedBrain;
    Vector3 shieldDirection = Vector3.UnitZ;

    /// <summary>How far the shield is up, 0 to 1.</summary>
    float shieldWeight;

    Vector3 restPlace;

    public AgentState shieldCheckState { get; private set; } = null!;
    public AgentState noShieldState { get; private set; } = null!;
    public AgentState shieldingState { get; private set; } = null!;
    public AgentState spearShieldState { get; private set; } = null!;
    public AgentState rangeShieldState { get; private set; } = null!;
    public AgentState parryState { get; private set; } = null!;

    Agent agent => GetAgent()!;

    protected override void Setup()
    {
        agent.shielded = true;
        restPlace = shield.LocalPosition;
        shieldCheckState = new("ShieldCheck", agent.rootState);
        noShieldState = new("NoShield", shieldCheckState, exclusive: true);
        shieldingState = new("Shielding", shieldCheckState, exclusive: true);
        spearShieldState = new("SpearShield", shieldingState, exclusive: true);
        rangeShieldState = new("RangeShield", shieldingState, exclusive: true);
        parryState = new("Parry", SwordsmanOf.brainState, exclusive: true);

        shieldingState.AddUpdate(ShieldingUpdate);
        shieldCheckState.onEnter += ChooseShieldState;
        shieldCheckState.AddUpdate(() => { if (agent.ticks.Tick4()) ChooseShieldState(); });
        rangeShieldState.AddUpdate(() => Cover(agent.worry.dir, rangePace));
        rangeShieldState.onActiveChanged += isUp => FightSounds.PlayCombatEvent(isUp ? shieldUpSound : shieldDownSound, this);
        spearShieldState.AddUpdate(() =>
            Cover(agent.navPos.transform?.TransformDirection(agent.flowDirection) ?? shieldDirection, spearPace));
        parryState.AddUpdate(ParryUpdate);
        parryState.onActiveChanged += agent.SuspendMoveAnimate;
        parryState.onExit += () => (parriedBrain, parryActive) = (null, false);    // also when something else cuts the parry short
        agent.grounded.AddUpdate(RaiseShield);
        agent.aliveAndGrounded.onExit += () => ShowRaised(0);    // who falls or flies has his shield down
        agent.Despawning += () => stamperRoot?.Release();
        var swordsman = SwordsmanOf;
        foreach (var state in (AgentState[])[swordsman.idleState, swordsman.readyState, swordsman.huntingState, swordsman.chargeState])
            state.onActiveChanged += _ => UpdateShieldCheck();
        UpdateShieldCheck();
    }

    void UpdateShieldCheck()
    {
        var swordsman = SwordsmanOf;
        shieldCheckState.SetActive(swordsman.idleState.isActive || swordsman.readyState.isActive
            || swordsman.huntingState.isActive || swordsman.chargeState.isActive);
    }

    void ChooseShieldState()
    {
        if (agent.IsThreatened && agent.FlowTargetBrain is Spear) spearShieldState.Activate();
        else if (agent.flowDistance < handToHand && agent.flowData.dangerous || !agent.worry.valid) noShieldState.Activate();
        else rangeShieldState.Activate();
    }

    void Cover(Vector3 direction, float pace)
    {
        shieldDirection = direction;
        agent.speed *= pace;
    }

    void ShieldingUpdate()
    {
        agent.animator.Set(shieldUpAnim, shieldDirection.Y);
        agent.SetLook(shieldDirection, turnSpeed, turnThreshold);
    }

    void RaiseShield()
    {
        var goal = shieldingState.isActive ? 1 : 0;
        if (shieldWeight != goal) ShowRaised(Maths.MoveTowards(shieldWeight, goal, raiseSpeed * Time.Delta));
    }

    void ShowRaised(float weight)
    {
        shieldWeight = weight;
        agent.animator.Set(shieldAnim, weight);
        shield.LocalPosition = restPlace + Vector3.UnitY * (lift * weight);
    }

    /// <summary>Called when an enemy begins a blow at this soldier, and he is ready for it.</summary>
    public void Parry(CloseCombatBrain attacker)
    {
        if (!SwordsmanOf.readyState.isActive && !SwordsmanOf.chargeState.isActive) return;
        parryState.Activate();
        agent.PlayAnimation(parryAnim);
        parriedBrain = attacker;
    }

    void ParryUpdate()
    {
        if (!agent.AnimationFinished)
        {
            if (parriedBrain.Alive()?.GetAgent() is { } attacker) agent.LookAt(attacker.worldPosition, speed: 720, threshold: 20);
            return;
        }
        var isStillThere = parriedBrain.Alive()?.GetAgent() is { } foe && foe == agent.FlowTarget;
        if (!isStillThere || !SwordsmanOf.TryStartAttack(agent.FlowTarget)) SwordsmanOf.readyState.Activate();
    }

    /// <summary>How much of a hit comes from the direction that the shield faces, −1 to 1.</summary>
    float FacingOf(in Attack attack) => -Vector3.Dot(shield.Forward, attack.direction.Normalised());

    public void ModifyAttack(ref Attack attack)
    {
        if (attack.source is CloseCombatBrain && parryActive && Vector3.Dot(agent.SurfaceForward, attack.direction) < 0)
        {
            FightSounds.PlayCombatEvent(deflectSound, this);
            (attack.soundEvent, attack.effect, attack.damage) = ("Shield", blockEffect, 0);
        }
        if (shieldingState.isActive && attack.source is Shootable missile && FacingOf(attack) > (rangeShieldState.isActive ? 0 : 0.5f))
            Stop(missile, ref attack);
        if (attack.source is Spear && spearShieldState.isActive && FacingOf(attack) > 0)
        {
            (attack.soundEvent, attack.effect) = ("Shield", blockEffect);
            attack.damage *= 0.2f;
            attack.stun *= 0.4f;
        }
        if (attack.source is JumpAttack leap && rangeShieldState.isActive && FacingOf(attack) > 0) ThrowBack(leap, ref attack);
    }

    void Stop(Shootable missile, ref Attack attack)
    {
        attack.damage *= agent.IsViking ? 0.05f : 0;
        attack.stun *= 0.2f;
        switch (missile)
        {
            case Arrow arrow:
                attack.effect = null;
                if (Chance.Main.Float() < 0.5f)
                {
                    FightSounds.PlayCombatEvent(arrowStickSound, this);
                    attack.soundEvent = "ShieldStick";
                    StickArrow(arrow);
                }
                else if (Chance.Main.Float() < 0.5f)
                {
                    FightSounds.PlayCombatEvent(arrowSmashSound, this);
                    attack.soundEvent = "ShieldSmash";
                    arrow.Smash(shield.Position, shield.Forward);
                }
                else
                {
                    FightSounds.PlayCombatEvent(deflectArrowSound, this);
                    attack.soundEvent = "ShieldBounce";
                    arrow.Bounce(shield.Forward + Vector3.UnitY);
                }
                break;
            case TankArcherArrow:
                attack.soundEvent = "Shield";
                break;
            case ThrowingAxe axe:
                (attack.damage, attack.stun, attack.soundEvent) = (0, attack.stun * 0.2f, "ShieldBounce");
                FightSounds.PlayCombatEvent(deflectArrowSound, this);
                axe.Bounce(Vector3.UnitY, Vector3.UnitY * 7);
                break;
        }
    }

    /// <summary>Leaves an arrow somewhere on the board, sticking out of it.</summary>
    void StickArrow(Arrow arrow)
    {
        FightSounds.PlayCombatEvent(arrow.shieldStickSound, arrow);
        var outwards = (Vector3.UnitZ + Chance.Main.OnUnitSphere() * 0.4f).Normalised();
        var point = shield.TransformPoint(new(outwards.X * radius, outwards.Y * radius, 0));
        if (stamperRoot is not null) arrow.LeaveIn(stamperRoot, point, shield.TransformDirection(-outwards), isAfloat: false);
        arrow.ReturnToPool();
    }

    /// <summary>Throws a raider back who leaps onto the shield.</summary>
    void ThrowBack(JumpAttack leap, ref Attack attack)
    {
        var back = attack with
        {
            direction = -attack.direction,
            damage = 0,
            knockback = attack.knockback * 0.8f,
            stun = attack.stun * 0.6f,
            soundGroup = "",
            soundEvent = "",
            source = this,
            squad = agent.squad,
        };
        (attack.damage, attack.knockback, attack.stun) = (0, attack.knockback * 0.6f, attack.stun * 0.3f);
        leap.blockedByShield = true;
        leap.GetAgent()!.DealDamage(back);
    }
}
