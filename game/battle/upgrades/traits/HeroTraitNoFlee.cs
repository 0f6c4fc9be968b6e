namespace Varnhold.Skerrywar;

/// <summary>Keeps the hero from leaving an island before the end of the battle.</summary>
public sealed class HeroTraitNoFlee : SquadUpgradeDefinition
{
    public const string reasonTerm = "HERO_TRAITS/NO_FLEE/ABILITY_TOOLTIP";

    public override void ApplyToSquad(EnglishSquad squad, int level)
    {
        base.ApplyToSquad(squad, level);
        squad.upgradeManager.FindUpgrade<EvacuateAbility>()?.Block(reasonTerm);
    }
}
