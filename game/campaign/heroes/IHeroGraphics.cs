namespace Varnhold.Skerrywar;

/// <summary>The pictures of a hero.</summary>
public interface IHeroGraphics
{
    Sprite flag { get; }

    /// <summary>What makes a soldier one of this hero's: cells of the shared picture of a figure.</summary>
    Sprite agentSpriteMinion { get; }

    Sprite agentSpriteHero { get; }
}
