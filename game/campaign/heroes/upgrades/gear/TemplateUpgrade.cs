namespace Varnhold.Skerrywar.Upgrades;

/// <summary>Makes the squad one of another kind.</summary>
public sealed class TemplateUpgrade : UpgradeComponent
{
    public SquadTemplate template = null!;

    protected override void Initialise() => squad.SetTemplate(template);
}
