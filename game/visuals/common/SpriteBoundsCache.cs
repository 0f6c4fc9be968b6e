using System.Runtime.CompilerServices;

namespace Varnhold.Skerrywar;

/// <summary>Remembers the rectangles of sprites, so that builders of large meshes needn't go through a sprite's corners again.</summary>
public static class SpriteBoundsCache
{
    /// <summary>Sprites go with the heroes and islands that they were drawn for, and their pictures are large.</summary>
    static readonly ConditionalWeakTable<Sprite, StrongBox<SpriteBounds>> known = [];

    public static SpriteBounds GetSpriteBounds(Sprite sprite) => known.GetValue(sprite, static s => new(new(s))).Value;
}
