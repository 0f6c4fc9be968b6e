namespace Varnhold.Skerrywar;

/// <summary>Remembers the rectangles of sprites, so that those who build meshes out of many needn't go through their corners again.</summary>
public static class SpriteBoundsCache
{
    static readonly Dictionary<Sprite, SpriteBounds> known = [];

    public static SpriteBounds GetSpriteBounds(Sprite sprite)
    {
        if (known.TryGetValue(sprite, out var bounds)) return bounds;
        return known[sprite] = new(sprite);
    }
}
