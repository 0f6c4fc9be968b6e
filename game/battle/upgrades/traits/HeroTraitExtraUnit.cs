namespace Varnhold.Skerrywar.Upgrades;

/// <summary>Gives the squad more soldiers than others have.</summary>
public sealed class HeroTraitExtraUnit : SquadUpgradeDefinition, MonoHero.IRankModifier
{
    public int addUnitCount = 2;

    public override void ApplyToFigure(MonoHero figure, int level) => figure.UpdateRank();

    public override void ApplyToSquad(EnglishSquad squad, int level)
    {
        base.ApplyToSquad(squad, level);
        squad.baseSize += addUnitCount;
    }

    public void ModifyRank(ref int rank, SerializableHeroUpgrade upgrade) => rank++;
}
