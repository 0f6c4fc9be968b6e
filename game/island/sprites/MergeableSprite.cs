namespace Varnhold.Skerrywar;

/// <summary>Marks a sprite that a <see cref="SpriteMerger"/> draws together with others.</summary>
public sealed class MergeableSprite : Component
{
    /// <summary>The ground that the sprite lies on; empty for one that stands upright.</summary>
    [NotCloned] public NavPos navPos;

    /// <summary>Whether half of the sprites are shown the other way round.</summary>
    public bool randomFlipX = true;

    public SpriteRenderer? spriteRenderer => Get<SpriteRenderer>();
}
