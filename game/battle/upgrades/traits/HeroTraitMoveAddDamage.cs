namespace Varnhold.Skerrywar;

/// <summary>Lets the first blow after a run hit harder.</summary>
public sealed class HeroTraitMoveAddDamage : SquadUpgradeDefinition
{
    /// <summary>The most that is added to a soldier's strength, and what each unit that he walks adds.</summary>
    public float maxDamageAdd = 0.1f, damageAddSpeed = 0.1f;

    public override void ApplyToSquad(EnglishSquad squad, int level)
    {
        base.ApplyToSquad(squad, level);
        squad.onAgentCreated += agent => agent.StartRoutine(RunUp(agent), whileOff: true);    // he may rest in a house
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
