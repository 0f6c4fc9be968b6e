namespace Varnhold.Skerrywar;

/// <summary>An upgrade that changes the hero's soldiers and squad by itself.</summary>
public abstract class SquadUpgradeDefinition : HeroUpgradeDefinition
{
    public sealed override void ApplyToSquad(IHeroSquad squad, int level) => ApplyToSquad((EnglishSquad)squad, level);

    /// <summary>Changes the hero's squad as it comes into play.</summary>
    public virtual void ApplyToSquad(EnglishSquad squad, int level) => base.ApplyToSquad(squad, level);

    /// <summary>Changes the soldier from whom a hero's soldiers are copied, now and whenever another one takes his place.</summary>
    protected static void Follow(MonoHero figure, Action<Agent> change)
    {
        figure.AddAgentChangedListener(soldier => change((Agent)soldier));
        change((Agent)figure.agent);
    }
}
