namespace Varnhold.Skerrywar;

/// <summary>An upgrade that gives the hero a component, and one like it to each of his soldiers.</summary>
public abstract class HeroUpgradeAgentComponent<T> : SquadUpgradeDefinition where T : AgentComponent, new()
{
    public override void ApplyToSquad(EnglishSquad squad, int level)
    {
        base.ApplyToSquad(squad, level);
        Attach(squad.HeroAgent!);
    }

    public override void ApplyToFigure(MonoHero figure, int level)
    {
        base.ApplyToFigure(figure, level);
        Follow(figure, agent => Attach(agent));
    }

    protected T Attach(Agent agent)
    {
        var component = agent.GetOrAddComponent<T>();
        ConfigureComponent(agent, component);
        return component;
    }

    protected virtual void ConfigureComponent(Agent agent, T component) { }
}
