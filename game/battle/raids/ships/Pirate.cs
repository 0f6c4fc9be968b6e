namespace Varnhold.Skerrywar;

/// <summary>Keeps a raider on the deck of his ship, and sends him ashore from its bow once the ship has landed.</summary>
public sealed class Pirate : AgentComponent, IAgentOrder, IBrainAction, IAttackResponder
{
    /// <summary>What a missile still does to somebody who sits behind the shields along the rail.</summary>
    const float behindShields = 0.08f;

    /// <summary>How far from the bow the raider waits, and how far he steps from there.</summary>
    const float fromBow = 0.2f, stepAshore = 0.3f;

    /// <summary>A raider nearer to his place than this has arrived.</summary>
    const float arrival = 0.01f;

    static readonly AudioEventReference shieldSound = "Sfx/Juice/ImpactArrowShieldStick";

    [NotCloned] public Longship? longship;

    public event Action? Disembarked;

    Agent agent => GetAgent()!;

    public bool WantsControl => longship.IsAlive();

    public void Board(Longship ship)
    {
        longship = ship;
        ship.AddPassenger(agent);
        agent.body.hopState.AddUpdate(CheckOnIsland);
        agent.grounded.onExit += Disembark;
        agent.brain.ChooseOrder(anew: true);    // enemies who are there already have made him choose another order
    }

    public void ApplyWalk() => agent.heading += agent.orderDirection;

    /// <summary>Turns the raider towards the land, and away from the rail.</summary>
    public void ApplyOrder()
    {
        ApplyWalk();
        var inwards = agent.navPos.transform!.TransformDirection(agent.navPos.edgeVector).Normalised();
        agent.SetLook(longship!.InlandDirection - 0.3f * inwards, speed: 720, threshold: 20);
    }

    public void SampleOrder(NavPos place, out Vector3 direction, out float distance)
    {
        if (longship is { landed: true })
        {
            direction = Vector3.UnitZ - 0.4f * place.edgeVector;
            distance = Math.Max(0, place.mesh!.bounds.Max.Z - place.position.Z - fromBow);
        }
        else (direction, distance) = (agent.navPos.edgeVector * 0.01f, 0);
    }

    public bool MaybeAct(Brain brain)
    {
        if (longship.Alive() is not { landed: true } ship || agent.orderDistance >= arrival) return false;
        var ashore = ship.GetLanding()!.spot;
        var overTheRail = agent.navPos.position - stepAshore * agent.navPos.edgeVector.Normalised();
        ashore.worldPosition = agent.navPos.transform!.TransformPoint(overTheRail);
        agent.navPos = ashore;
        Disembark();
        return true;
    }

    void CheckOnIsland()
    {
        if (agent.navPos.hasIsland) Disembark();
    }

    void Disembark()
    {
        if (longship is not { } ship) return;
        longship = null;
        ship.RemovePassenger(agent);
        agent.grounded.onExit -= Disembark;
        agent.body.hopState.RemoveUpdate(CheckOnIsland);
        agent.brain.RemoveAction(this);
        agent.brain.ChooseOrder();
        Disembarked?.Invoke();
    }

    /// <summary>Lets the shields along the rail stop most missiles until the raider goes ashore.</summary>
    public void ModifyAttack(ref Attack attack)
    {
        if (attack.source is not Shootable || !longship.IsAlive()) return;
        attack.damage *= behindShields;
        attack.knockback *= behindShields;
        attack.stun *= behindShields;
        attack.soundEvent = "";
        IslandGameplayManager.PlayCombatEvent(shieldSound, this);
        if (attack.source is not Arrow { Object.Active: true } arrow) return;    // the raider's own shield may have stopped it
        attack.effect = null;
        longship!.StopArrow(arrow, agent.worldPosition);
    }

    protected override void OnDestroy()
    {
        longship.Alive()?.RemovePassenger(agent);
        Disembarked = null;
    }
}
