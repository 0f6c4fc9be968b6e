namespace Varnhold.Skerrywar;

/// <summary>Whom the squad knocks down stays there a moment longer, and is hit harder meanwhile.</summary>
public sealed class HeroTraitAttackStun : HeroUpgradeDefinition
{
    /// <summary>On the damage to those who are down.</summary>
    public float damageMultiply = 1.5f;

    /// <summary>In seconds.</summary>
    public float extraStunTime = 0.25f;

    public override void ApplyToSquad(EnglishSquad squad, int level)
    {
        base.ApplyToSquad(squad, level);
        squad.onAgentCreated += agent =>
        {
            agent.bonusStunTime += extraStunTime;
            agent.stunnedDamageMultiplier *= damageMultiply;
        };
    }
}
