namespace Varnhold.Skerrywar.HeroGeneration;

/// <summary>How a hero looks, and whom he leads.</summary>
public sealed class MonoHero : Component, IHeroGraphics
{
    /// <summary>What his soldiers are copied from.</summary>
    public Agent agent = null!;

    public Sprite flag { get; set; } = null!;

    public Sprite agentSpriteMinion { get; set; } = null!;

    public Sprite agentSpriteHero { get; set; } = null!;
}
