namespace Varnhold.Skerrywar.Upgrades;

/// <summary>Gives a squad room for more soldiers.</summary>
public sealed class SquadSizeUpgrade : SquadUpgradeDefinition, MonoHero.IRankModifier
{
    public int[] sizeAtLevel = [1, 3, 5];

    public override void ApplyToSquad(EnglishSquad squad, int level)
    {
        base.ApplyToSquad(squad, level);
        squad.baseSize += sizeAtLevel[level];
    }

    public override void ApplyToFigure(MonoHero figure, int level) => figure.UpdateRank();

    public void ModifyRank(ref int rank, SerializableHeroUpgrade upgrade) => rank += 2 * upgrade.level + 2;
}
