namespace Varnhold.Skerrywar;

/// <summary>Never leaves an island before its time.</summary>
public sealed class HeroTraitNoFlee : HeroUpgradeDefinition
{
    public const string reasonTerm = "HERO_TRAITS/NO_FLEE/ABILITY_TOOLTIP";

    public override void ApplyToSquad(EnglishSquad squad, int level)
    {
        base.ApplyToSquad(squad, level);
        squad.upgradeManager.FindUpgrade<EvacuateAbility>()?.Block(reasonTerm);
    }
}
