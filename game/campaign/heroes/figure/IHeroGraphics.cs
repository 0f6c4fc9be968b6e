namespace Varnhold.Skerrywar;

/// <summary>The pictures of a hero. Each is painted when it is first asked for.</summary>
public interface IHeroGraphics
{
    Sprite flag { get; }

    /// <summary>What makes a soldier one of this hero's: the colours of his clothes, for the shared picture of a figure.</summary>
    Sprite agentSpriteMinion { get; }

    /// <summary>The same for the hero himself, with his hair and skin.</summary>
    Sprite agentSpriteHero { get; }

    Sprite iconHead { get; }

    Sprite iconBackground { get; }
}
