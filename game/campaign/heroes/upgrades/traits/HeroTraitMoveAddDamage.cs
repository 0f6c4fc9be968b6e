namespace Varnhold.Skerrywar;

/// <summary>The first blow after a run lands harder.</summary>
public sealed class HeroTraitMoveAddDamage : HeroUpgradeDefinition
{
    /// <summary>Added to a soldier's strength at most, and for each unit that he walks.</summary>
    public float maxDamageAdd = 0.1f, damageAddSpeed = 0.1f;

    public override void ApplyToSquad(EnglishSquad squad, int level)
    {
        base.ApplyToSquad(squad, level);
        squad.onAgentCreated += agent => agent.StartRoutine(RunUp(agent));
    }

    IEnumerator RunUp(Agent agent)
    {
        var (bonus, hasHit) = (0f, false);
        agent.DamageDealt += (_, _, _) => hasHit = true;
        while (agent.alive.isActive)
        {
            agent.damageMultiplier -= bonus;
            bonus = hasHit ? 0 : Math.Min(bonus + Time.Delta * agent.body.velocity.Length() * damageAddSpeed, maxDamageAdd);
            agent.damageMultiplier += bonus;
            hasHit = false;
            yield return null;
        }
    }
}
