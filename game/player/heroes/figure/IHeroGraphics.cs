namespace Varnhold.Skerrywar;

/// <summary>The pictures of a hero. Each is painted when it is first needed.</summary>
public interface IHeroGraphics
{
    Sprite flag { get; }

    /// <summary>The colours of the clothes of this hero's soldiers, for the picture that all figures share.</summary>
    Sprite agentSpriteMinion { get; }

    /// <summary>The same colours for the hero himself, with his hair and skin.</summary>
    Sprite agentSpriteHero { get; }

    Sprite iconHead { get; }

    Sprite iconBackground { get; }
}
