using System.Globalization;

namespace SpriteComposing;

/// <summary>Exchanges a sprite for the variant whose number stands at the end of its name.</summary>
public sealed class SpriteBank : Component
{
    public List<Sprite> variants = [];

    readonly Dictionary<Sprite, Sprite> lookup = [];

    /// <summary>The variant for a sprite; the sprite itself if there is none. The answer stays the same.</summary>
    public Sprite GetVariant(Sprite source)
    {
        if (lookup.TryGetValue(source, out var known)) return known;
        var digits = source.Name.AsSpan(source.Name.AsSpan().TrimEnd("0123456789").Length);
        var found = int.TryParse(digits, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number < variants.Count
            ? variants[number] : source;
        return lookup[source] = found;
    }
}
