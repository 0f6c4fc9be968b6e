namespace Varnhold.Skerrywar;

/// <summary>Lets enemies whom the squad knocks down lie a moment longer, and be hit harder meanwhile.</summary>
public sealed class HeroTraitAttackStun : SquadUpgradeDefinition
{
    /// <summary>Factor on the damage to enemies who are down.</summary>
    public float damageMultiply = 1.5f;

    /// <summary>Seconds that are added to each stun.</summary>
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
