namespace Varnhold.Skerrywar.HeroGeneration;

/// <summary>How a hero looks, and whom he leads.</summary>
public sealed class MonoHero : Component, IHeroGraphics
{
    /// <summary>Changes how many soldiers are drawn beside the hero.</summary>
    public interface IRankModifier
    {
        void ModifyRank(ref int rank, SerializableHeroUpgrade upgrade);
    }

    /// <summary>What his soldiers are copied from.</summary>
    public Agent agent = null!;

    public Sprite flag { get; set; } = null!;

    public Sprite agentSpriteMinion { get; set; } = null!;

    public Sprite agentSpriteHero { get; set; } = null!;

    Action<Agent>? onAgentChanged;

    /// <summary>Called whenever his soldiers are copied from somebody else than before.</summary>
    public void AddAgentChangedListener(Action<Agent> listener) => onAgentChanged += listener;

    public void SetMinionTemplate(Agent template)
    {
        agent = template;
        onAgentChanged?.Invoke(agent);
    }
}
