namespace Varnhold.Skerrywar.Upgrades;

/// <summary>
/// Turns the squad into one of another kind. For upgrades that come into a squad which is there already; those who have learnt a class
/// begin as the right kind.
/// </summary>
public sealed class TemplateUpgrade : UpgradeComponent
{
    public SquadTemplate template = null!;

    protected override void Initialise() => squad.SetTemplate(template);
}
