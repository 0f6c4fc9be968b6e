namespace Varnhold.Skerrywar;

/// <summary>Lets some blows miss while the squad is on the move.</summary>
public sealed class HeroTraitMoveEvade : HeroUpgradeAgentComponent<HeroTraitMoveEvadeComponent>
{
    /// <summary>Share of the blows that miss, 0 to 1.</summary>
    public float evadeRate = 0.2f;

    protected override void ConfigureComponent(Agent agent, HeroTraitMoveEvadeComponent component) => component.evadeChance = evadeRate;
}

public sealed class HeroTraitMoveEvadeComponent : AgentComponent, IAttackResponder
{
    /// <summary>A soldier this near to his place has arrived.</summary>
    const float arrival = 0.3f;

    public float evadeChance;

    protected override void Setup()
    {
        if (GetAgent() is { } agent && !agent.attackResponders.Contains(this)) agent.attackResponders.Add(this);
    }

    bool IsOnTheMove => !GetSquad()!.GetCoordinator<NavSpotFormationSquad>().settled || GetAgent()!.orderDistance > arrival;

    public void ModifyAttack(ref Attack attack)
    {
        if (evadeChance > 0 && IsOnTheMove && Chance.Main.Float() < evadeChance) attack.damage = 0;
    }
}
