namespace Varnhold.Skerrywar;

/// <summary>Lets the hero fight once more before he needs a rest.</summary>
public sealed class CornucopiaUpgradeDefinition : HeroUpgradeDefinition
{
    public override void ApplyToRecord(HeroDefinition hero, int level)
    {
        base.ApplyToRecord(hero, level);
        hero.sortiesAllowed++;
    }
}
