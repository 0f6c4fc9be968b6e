namespace Varnhold.Skerrywar.Upgrades;

/// <summary>Turns the squad into one of another kind.</summary>
public sealed class TemplateUpgrade : UpgradeComponent
{
    public SquadTemplate template = null!;

    protected override void Initialise() => squad.SetTemplate(template);
}
