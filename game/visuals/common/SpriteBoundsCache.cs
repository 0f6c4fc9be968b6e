namespace Varnhold.Skerrywar;

/// <summary>Remembers the rectangles of sprites, so that builders of large meshes needn't go through a sprite's corners again.</summary>
public static class SpriteBoundsCache
{
    static readonly Dictionary<Sprite, SpriteBounds> known = [];

    public static SpriteBounds GetSpriteBounds(Sprite sprite)
    {
        if (known.TryGetValue(sprite, out var bounds)) return bounds;
        return known[sprite] = new(sprite);
    }
}
