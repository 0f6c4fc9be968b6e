namespace Varnhold.Skerrywar;

/// <summary>An upgrade that gives the hero's squad a component.</summary>
public abstract class HeroUpgradeSquadComponent<T> : SquadUpgradeDefinition where T : SquadComponent, new()
{
    public override void ApplyToSquad(EnglishSquad squad, int level)
    {
        base.ApplyToSquad(squad, level);
        Attach(squad);
    }

    protected T Attach(EnglishSquad squad)
    {
        var component = squad.Get<T>() ?? squad.Object.Add<T>();
        ConfigureComponent(squad, component);
        return component;
    }

    protected virtual void ConfigureComponent(EnglishSquad squad, T component) { }
}
