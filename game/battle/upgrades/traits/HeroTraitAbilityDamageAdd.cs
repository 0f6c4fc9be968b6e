namespace Varnhold.Skerrywar;

/// <summary>Lets the squad strike harder while one of its abilities lasts.</summary>
public sealed class HeroTraitAbilityDamageAdd : SquadUpgradeDefinition
{
    /// <summary>What is added, as a share of a soldier's own strength.</summary>
    public float addDamage = 0.1f;

    /// <summary>What a kill during the effect costs: so many seconds the ability cools down longer.</summary>
    public float cdReduce = 0.5f;

    public override void ApplyToSquad(EnglishSquad squad, int level)
    {
        base.ApplyToSquad(squad, level);
        List<(Agent agent, float bonus)> bonuses = [];
        var skillKill = false;
        squad.upgradeManager.onAbilityStarted += ApplyBonus;
        squad.upgradeManager.onAbilityEnded += ClearBonus;

        void ApplyBonus(ActiveAbility ability)
        {
            TakeBack();
            foreach (var agent in squad.activeAgents)
            {
                bonuses.Add((agent, agent.damageMultiplier * addDamage));
                agent.damageMultiplier += bonuses[^1].bonus;
            }
            squad.onEnemyKilled += MarkKill;
        }

        void ClearBonus(ActiveAbility ability)
        {
            TakeBack();
            if (skillKill && ability.IsCoolingDown) ability.cooldownState.changeTime += cdReduce;
            skillKill = false;
        }

        void TakeBack()
        {
            squad.onEnemyKilled -= MarkKill;
            foreach (var (agent, bonus) in bonuses) agent.damageMultiplier -= bonus;
            bonuses.Clear();
        }

        void MarkKill(Squad killers, Agent victim) => skillKill = true;
    }
}
