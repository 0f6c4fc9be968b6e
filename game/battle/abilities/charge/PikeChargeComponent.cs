namespace Varnhold.Skerrywar;

/// <summary>Keeps one soldier at his place in a charging block. Nothing can stop him.</summary>
public sealed class PikeChargeComponent : AgentComponent, IAttackResponder
{
    PikeChargeAbility ability = null!;
    EnglishFormationAgent formationAgent = null!;
    Vector3 chargeDir, formationOffset;

    /// <summary>The soldier's spear; a hero has none.</summary>
    public Spear? spear { get; private set; }

    public AgentState pikeChargeState { get; private set; } = null!;

    /// <summary>Active while the soldier has lowered his spear and waits for the others.</summary>
    public AgentState anticipationState { get; private set; } = null!;

    public AgentState chargeState { get; private set; } = null!;

    Agent agent => GetAgent()!;

    protected override void Setup()
    {
        if (!agent.attackResponders.Contains(this)) agent.attackResponders.Add(this);
    }

    public PikeChargeComponent SetUpCharger(PikeChargeAbility ability)
    {
        this.ability = ability;
        (spear, formationAgent) = (Get<Spear>(), Get<EnglishFormationAgent>()!);
        pikeChargeState = new("PikeCharge", agent.exclusives, exclusive: true);
        anticipationState = new("Anticipation", pikeChargeState, exclusive: true);
        chargeState = new("Charge", pikeChargeState, exclusive: true);
        pikeChargeState.onActiveChanged += charges => spear?.isLevelled = charges;
        pikeChargeState.AddUpdate(() => spear?.SetAimDirection(chargeDir));
        chargeState.AddUpdate(UpdateChargeMove);
        return this;
    }

    public void BeginAnticipation(Vector3 direction)
    {
        formationOffset = formationAgent.slot.offset;
        if (!agent.aliveAndGrounded.isActive) return;
        chargeDir = direction;
        anticipationState.Activate();
    }

    public void BeginCharge()
    {
        if (anticipationState.isActive) chargeState.Activate();
    }

    public void EndCharge()
    {
        if (pikeChargeState.Deactivate()) spear?.spearsDownState.Activate();
    }

    /// <summary>Moves the soldier along with the block. His steps follow.</summary>
    void UpdateChargeMove()
    {
        var place = ability.frontNavPos;
        place.worldPosition += formationOffset;
        agent.navPos = place;
        agent.SetLook(chargeDir, speed: 720, threshold: 20);
        (agent.friendlyYield, agent.enemyYield) = (0.2f, 0.1f);
    }

    public void ModifyAttack(ref Attack attack) => attack.ignored |= pikeChargeState is { isActive: true };
}
