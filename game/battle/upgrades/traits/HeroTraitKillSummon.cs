namespace Varnhold.Skerrywar;

/// <summary>Calls somebody from the nearest house into the squad when it has felled enough raiders.</summary>
public sealed class HeroTraitKillSummon : HeroUpgradeSquadComponent<HeroTraitKillSummonComponent>
{
    /// <summary>Raiders to fell before the one that counts.</summary>
    public int summonNeedKill = 7;

    public int summonNum = 1;

    /// <summary>Shares by which all soldiers get stronger as well.</summary>
    public float attackAdd, hpAdd;

    protected override void ConfigureComponent(EnglishSquad squad, HeroTraitKillSummonComponent component)
    {
        if (!squad.killListeners.Contains(component)) squad.killListeners.Add(component);
        (component.killsNeeded, component.summonCount) = (summonNeedKill, summonNum);
        (component.attackBonus, component.healthBonus) = (attackAdd, hpAdd);
    }
}

public sealed class HeroTraitKillSummonComponent : SquadComponent, IKillListener
{
    public int killsNeeded = 7, summonCount = 2;
    public float attackBonus, healthBonus;

    int killCount;

    public void OnKill(Agent victim)
    {
        if (squad is not EnglishSquad own || ++killCount <= killsNeeded) return;
        killCount = 0;
        var count = Math.Min(own.SquadSize - own.activeAgents.Count, summonCount);
        if (count >= 1) NearestReplenishLocation(own)?.FillInstantly(own, count);
        foreach (var agent in own.activeAgents)
        {
            agent.damageMultiplier *= 1 + attackBonus;
            agent.AddMaxHealth(agent.maxHealth * healthBonus);
        }
    }

    /// <summary>The nearest house with people to spare. A squad that rests in one keeps it for itself.</summary>
    static SquadReplenishLocation? NearestReplenishLocation(EnglishSquad squad)
    {
        if (squad.HeroAgent is not { } hero || squad.faction.island is not { } island) return null;
        return island.village.houses.Select(static house => house.GetBelow<SquadReplenishLocation>())
            .OfType<SquadReplenishLocation>().Where(static location => location.IsAvailable)
            .MinBy(location => (location.Transform.Position - hero.worldPosition).Flatten().LengthSquared());
    }
}
